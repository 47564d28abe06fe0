#include "game/battle/hud/frame/UIExitFromMissionWithMessageBox.h"

#include "engine/input/Input.h"
#include "game/analytics/GameStatistics.h"
#include "game/battle/match/MultiplayerUtilities.h"
#include "game/battle/player/PlayerController.h"
#include "game/core/TutorialManager.h"
#include "game/core/Utilities.h"
#include "game/kit/framework/MessageBoxScreen.h"

COMPONENT(UIExitFromMissionWithMessageBox, HANDLER(ExitClick), HANDLER(OnExitAccept))

void UIExitFromMissionWithMessageBox::OnFrame() {
    if (engine::Input::KeyDown(engine::Key::Escape) && !TutorialManager::NeedTutorial && !_gui->AnyVisibleDialog())
        ExitClick();
}

void UIExitFromMissionWithMessageBox::ExitClick() {
    _question = Keldrath::MessageBoxScreen::Show({.Caption = _localization->Get("ARE YOU SURE?"),
                                                  .Description = _localization->Get("DoYouWantToExitFromMission"),
                                                  .ButtonALabel = _localization->Get("OK"),
                                                  .ButtonBLabel = _localization->Get("CANCEL"),
                                                  .ButtonAAction = Bound(this, [this] { OnExitAccept(); })});
}

// A match that ends under the question must not leave it standing in the hangar.
void UIExitFromMissionWithMessageBox::OnDestroyed() {
    if (_question && _gui) _gui->Close(*_question);
}

void UIExitFromMissionWithMessageBox::LeaveBattle() {
    if (Utilities::IsTutorialScene) OnLeavingTutorial();
    if (PlayerController::GlobalPlayer) PlayerController::GlobalPlayer->ExitMatch();
    Keldrath::GameStatistics::OnBattleLeave("ToHangarInExitScreen");
    MultiplayerUtilities::BackToHangar();
}
