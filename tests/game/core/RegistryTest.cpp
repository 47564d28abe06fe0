// Singletons of the container, tags, groups and timers: who is found, and until when.
#include "engine/core/Headless.h"
#include "game/core/ContainerExtensions.h"
#include "game/core/Group.h"
#include "game/core/InitableMonoBehaviour.h"
#include "game/core/Tag.h"
#include "game/core/Timer.h"

#include <gtest/gtest.h>

namespace {

// Declared ahead because the two classes hold a Service of each other, so one has to be named
// before it is defined.
class Lighthouse;
class Harbour : public engine::Behaviour {
public:
    Service<Lighthouse> Other;
    bool SawOther = false;

protected:
    // The flag is taken while the object is being created, so it tells whether the other service
    // could be reached at that moment, not whether it turned up later.
    void OnCreated() override { SawOther = !!Other; }
};
class Lighthouse : public engine::Behaviour {
public:
    Service<Harbour> Other;
    bool SawOther = false;

protected:
    void OnCreated() override { SawOther = !!Other; }
};
COMPONENT(Harbour)
COMPONENT(Lighthouse)

class GroupMember : public IGroupItem {
public:
    // The membership is a member of the item it stands for, so it ends together with that item.
    explicit GroupMember(const char* id) : _membership(*this, id) {}
    GroupItem& groupItem() override { return _membership; }

private:
    GroupItem _membership;
};

std::vector<int> wakeOrder;
class InitWaiter : public InitableMonoBehaviour {
public:
    void SetPriority(int priority) { _priority = priority; }

protected:
    void SafeStart() override { wakeOrder.push_back(_priority); }
};
COMPONENT(InitWaiter, BASE(InitableMonoBehaviour))

} // namespace

TEST(ContainerExtensionsTest, SingletonsMayNeedEachOther) {
    engine::Headless app;
    Container& container = ContainerHolder::Get();
    RegisterEngineSingleton<Harbour>(container, "", true);
    RegisterEngineSingleton<Lighthouse>(container);
    auto harbour = container.Resolve<Harbour>();
    auto lighthouse = container.Resolve<Lighthouse>();
    EXPECT_TRUE(harbour->SawOther);
    EXPECT_TRUE(lighthouse->SawOther);
    EXPECT_EQ(container.Resolve<Harbour>(), harbour);

    // With the registered instance destroyed, the container has to find a Harbour that the test
    // added by hand, although its object has another name and is inactive.
    harbour->Owner().DestroyNow();
    auto found = engine::Object::Create("Elsewhere")->Add<Harbour>();
    found->Owner().SetActive(false);
    EXPECT_EQ(container.Resolve<Harbour>(), found);
}

TEST(TagTest, TagsWrittenLaterCount) {
    engine::Headless app;
    auto tag = engine::Object::Create("Buoy")->Add<Tag>();
    tag->SetTags(List<String>({"buoy", "light"}));
    EXPECT_EQ(TagRegistry::GetObjectByTag("light").TryGet(), &tag->Owner());
    // SetTags replaces the earlier list: "light" must vanish from the registry, while "buoy",
    // written twice, still yields one object.
    tag->SetTags(List<String>({"buoy"}));
    EXPECT_FALSE(TagRegistry::GetObjectByTag("light"));
    EXPECT_EQ(TagRegistry::GetObjectsByTag("buoy").size(), 1u);
}

TEST(GroupTest, AnItemIsInOneGroupUnderOneId) {
    Group first, second;
    GroupMember a("a"), b("b"), alsoA("a");
    first.AddItem(&a);
    first.AddItem(&b);
    // The id "a" is taken, so the item already there stays and the newcomer is left without a
    // group.
    first.AddItem(&alsoA);
    EXPECT_EQ(first.itemsCount(), 2);
    EXPECT_FALSE(alsoA.groupItem().group());
    // Joining second takes the item out of first, whose count drops from 2 to 1.
    second.AddItem(&a);
    EXPECT_EQ(first.itemsCount(), 1);
    a.groupItem().SetId("c");
    EXPECT_TRUE(second.Contains("c"));
    EXPECT_FALSE(second.Contains("a"));
    {
        GroupMember passing("d");
        // This item dies at the end of the block while still in the group, and must leave it by
        // itself.
        second.AddItem(&passing);
    }
    EXPECT_EQ(second.itemsCount(), 1);
}

TEST(TimerTest, CallsBackOnceAndNeverAfterDispose) {
    engine::Headless app;
    int calls = 0;
    // The amounts 1, 10 and 100 show which timer fired. The first runs without Start, the one made
    // with false waits for it, and the disposed one stays silent, so the sum goes from 1 to 11.
    New<Utk::Timer>(1.f)->OnComplete([&] { calls++; });
    auto waits = New<Utk::Timer>(1.f, "menu", false);
    waits->OnComplete([&] { calls += 10; });
    auto disposed = New<Utk::Timer>(1.f);
    disposed->OnComplete([&] { calls += 100; });
    disposed->Dispose();
    app.Run(3);
    EXPECT_EQ(calls, 1);
    waits->Start();
    app.Run(3);
    EXPECT_EQ(calls, 11);
}

TEST(GameInitStateTest, WakesTheHigherPriorityFirst) {
    engine::Headless app;
    wakeOrder.clear();
    for (int priority : {0, 2, 1}) engine::Object::Create("InitWaiter")->Add<InitWaiter>()->SetPriority(priority);
    app.Frames(2);
    // Frames alone wake nobody. Complete does so within the call, since the order is checked with
    // no frame in between.
    EXPECT_TRUE(wakeOrder.empty());
    GameInitState::Complete();
    EXPECT_EQ(wakeOrder, (std::vector{2, 1, 0}));
    // A waiter added after completion needs no second Complete. It records 9, so SafeStart must
    // come after SetPriority, not inside Add.
    engine::Object::Create("Late")->Add<InitWaiter>()->SetPriority(9);
    app.Frames(2);
    EXPECT_EQ(wakeOrder.back(), 9);
}
