#include "game/kit/framework/NotificationGui.h"
#include "tests/ExpectError.h"

#include "tests/game/ui/framework/TestScreens.h"

#include <gtest/gtest.h>

TEST(NotificationGui, ShowsOneAtATime) {
    ExpectError("Screens/Gui");
    ExpectError("Cannot find screen Gui");
    ScreensWorld world;
    auto queue = ContainerHolder::Get().Resolve<NotificationGui>();
    const engine::Object& background = world.Screens->PopUpBackgroundInstance()->Owner();
    EXPECT_FALSE(queue->Show<Gui>()); // has no template

    auto first = queue->Show<NoteA>(), second = queue->Show<NoteA>(), third = queue->Show<NoteA>();
    auto other = queue->Show<NoteB>();
    auto shown = [&] {
        std::string names;
        for (auto& [name, note] : std::initializer_list<std::pair<const char*, Ref<engine::Component>>>{
                 {"first ", first}, {"second ", second}, {"third ", third}, {"other ", other}})
            if (note && note->Owner().IsActive()) names += name;
        return names;
    };
    EXPECT_EQ(shown(), "first ");
    EXPECT_TRUE(second->IsReady) << "its caller fills it while it waits";
    EXPECT_TRUE(background.IsActive());
    EXPECT_EQ(queue->GetQueued<NoteA>(), (std::vector{second, third, first}));

    second->Owner().DestroyNow(); // by somebody else
    queue->Close(first);
    world.App.Frames();
    EXPECT_EQ(shown(), "third ");
    queue->Close(third);
    world.App.Frames();
    EXPECT_EQ(shown(), "other ");
    EXPECT_TRUE(queue->GetQueued<NoteA>().empty());
    queue->Close(other);
    world.App.Run(0.5f);
    EXPECT_EQ(shown(), "");
    EXPECT_FALSE(background.IsActive());
}
