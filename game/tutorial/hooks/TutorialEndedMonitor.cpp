/*
 * Loads a tutorial's scene once, on top of the present one, when the chapter, the top screen and
 * its optional part all match. OnFrame retries until StartTutorial sets _fired; LeaveWhenPast
 * removes the object if its chapter is over.
 */
#include "game/tutorial/hooks/TutorialEndedMonitor.h"

#include "engine/core/Scenes.h"
#include "game/tutorial/hooks/TutorialUIMask.h"
#include "sharedlogic/modules/TutorialModule.h"

COMPONENT(TutorialEndedMonitor, FIELD(_tutorialName), FIELD(_currTutorialChapter), FIELD(_startScreen),
          FIELD(_startPart), FIELD(_isDestroyed), HANDLER(StartTutorial))

engine::Routine TutorialEndedMonitor::LeaveWhenPast() {
    while (!_tutorialModule) co_await engine::Seconds(0.5f);
    // With chapter 2 here, a player in chapter 3 has it destroyed, while one in chapter 1 or 2
    // keeps it.
    if (_isDestroyed && _currTutorialChapter < _tutorialModule->CurrentChapter()) Owner().Destroy();
}

void TutorialEndedMonitor::OnFrame() {
    if (_fired || !_tutorialModule || !_gui) return;
    Ref<engine::Component> screen = _gui->TopScreen();
    if (!screen || screen->Owner().Name() != _startScreen) return;
    if (!_startPart.IsNullOrEmpty() && !screen->Owner().ChildNamed(_startPart)->IsActive()) return;
    if (!TutorialManager::IsCoaching() && !TutorialUIMask::IsUnderPopUp()) StartTutorial();
}

void TutorialEndedMonitor::StartTutorial() {
    if (_fired || _tutorialModule->CurrentChapter() != _currTutorialChapter) return;
    engine::Scenes::LoadNow(_tutorialName, engine::LoadMode::Add);
    _fired = true;
}
