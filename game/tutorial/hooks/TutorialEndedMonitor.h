// Waits in the hangar until the player is in its chapter and on its screen, and then lays its tutorial's scene over it.
#pragma once

#include "game/kit/framework/UiMenuBaseController.h"

class TutorialModule;

class TutorialEndedMonitor : public Keldrath::UiMenuBaseController {
public:
    void StartTutorial();

protected:
    void OnStarted() override { StartRoutine(LeaveWhenPast()); }
    void OnFrame() override;

private:
    engine::Routine LeaveWhenPast();

    Service<TutorialModule> _tutorialModule;
    bool _fired = false;
    String _tutorialName = "";
    int _currTutorialChapter = 0;
    String _startScreen = "UiBoatMenuController";
    String _startPart = "";   // a child of that screen that must be shown too
    bool _isDestroyed = true; // once its chapter is behind the player
};
