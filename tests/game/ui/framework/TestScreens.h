// A player with the interface framework, and a few empty screens to show.
#pragma once

#include "engine/templates/Templates.h"
#include "game/kit/framework/Gui.h"
#include "game/kit/framework/Services.h"
#include "game/kit/framework/UiSubmarineDialogBase.h"
#include "tests/game/core/GameWorld.h"

struct TestScreen : engine::Behaviour, IScreen {
    void OnScreenEvent(ScreenEvent evt) override { Heard.push_back(evt); }
    static inline std::vector<ScreenEvent> Heard;
};
struct PageA : TestScreen {};
struct PageB : TestScreen {};
struct PageC : TestScreen {};
struct MainMenuScreen : TestScreen {};    // one of the roots
struct FixtureListScreen : TestScreen {}; // one that battles forget
struct OwnBack : TestScreen, ::UI::Sources::IBackButtonOverride {
    void OnBackButtonPressed() override { Pressed++; }
    int Pressed = 0;
};
struct TestOverlay : TestScreen {};
struct TestTooltip : TestScreen {};
struct TestDialog : Keldrath::UiSubmarineDialogBase {};
struct NoteA : TestScreen {
    void OnCreated() override { IsReady = true; }
    bool IsReady = false;
};
struct NoteB : TestScreen {};

class ScreensWorld : public GameWorld {
public:
    ScreensWorld() {
        Log::SetConsole(false);
        TestScreen::Heard.clear();
        framework::RegisterServices(ContainerHolder::Get());
        for (const char* name : {"PageA", "PageB", "PageC", "MainMenuScreen", "FixtureListScreen", "OwnBack",
                                 "TestOverlay", "TestTooltip", "TestDialog", "NoteA", "NoteB"})
            engine::Templates::FromText(
                Format(R"(<object name="{0}" rect="stretch"><UIRaycastTarget/><{0}/></object>)", name).View(),
                Format("Screens/{}", name));
        Screens = ContainerHolder::Get().Resolve<Gui>();
    }
    Ref<Gui> Screens;
};
