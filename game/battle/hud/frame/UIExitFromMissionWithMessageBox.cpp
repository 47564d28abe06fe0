/*
 * The exit button and the back key both lead to ExitClick, which puts the question in a message
 * box; its OK runs OnExitAccept and so LeaveBattle. While the tutorial is needed, the "Scores" key
 * takes over from the back key. LeaveBattle is static and depends on no open question, so other
 * code can leave directly.
 */
#include "game/battle/hud/frame/UIExitFromMissionWithMessageBox.h"

#include "engine/input/Input.h"
#include "game/analytics/GameStatistics.h"
#include "game/battle/hud/controls/KeyHint.h"
#include "game/battle/match/GameModeBase.h"
#include "game/battle/match/MultiplayerBehaviour.h"
#include "game/battle/match/MultiplayerUtilities.h"
#include "game/battle/player/PlayerController.h"
#include "game/core/TutorialManager.h"
#include "game/core/Utilities.h"
#include "game/kit/framework/MessageBoxScreen.h"

COMPONENT(UIExitFromMissionWithMessageBox, FIELD(_keyLabel), HANDLER(ExitClick), HANDLER(OnExitAccept))

static bool ResultIsShown() {
    Container& services = ContainerHolder::Get();
    // Registration is asked first: a scene without a game mode counts as having no result, and its
    // exit still asks.
    return services.IsRegistred<GameModeBase>() && services.Resolve<GameModeBase>()->MatchFinishedState;
}

static const char* Question() {
    // The training comes first, whatever the battle says. Without a battle object the plain
    // question is used.
    if (Utilities::IsTutorialScene) return "DoYouWantToLeaveTraining";
    const Ref<MultiplayerBehaviour> battle = MultiplayerBehaviour::Instance();
    return battle && battle->LeavingIsALoss() ? "DoYouWantToExitWithReward" : "DoYouWantToExitFromMission";
}

void UIExitFromMissionWithMessageBox::OnStarted() {
    // Only the training changes the label; elsewhere it keeps what it was set up with.
    if (TutorialManager::NeedTutorial) _keyLabel->SetKeys("Tab");
}

// In the training Escape rests, and the key of the score table, which would have nothing to tell there, asks instead.
void UIExitFromMissionWithMessageBox::OnFrame() {
    // The test for a visible dialog keeps repeated presses from stacking questions.
    if (TutorialManager::NeedTutorial && engine::Input::Pressed("Scores") && !_gui->AnyVisibleDialog()) ExitClick();
}

bool UIExitFromMissionWithMessageBox::OnBackKey() {
    if (!TutorialManager::NeedTutorial) ExitClick();
    // The same answer in both cases, though in the training the key asks nothing.
    return true;
}

void UIExitFromMissionWithMessageBox::ExitClick() {
    if (ResultIsShown()) return; // the way home has begun, with the reward
    // The box is remembered so that OnDestroyed can close it. Cancel has a label but no action
    // here: the battle simply goes on.
    _question = Keldrath::MessageBoxScreen::Show({.Caption = _localization->Get("ARE YOU SURE?"),
                                                  .Description = _localization->Get(Question()),
                                                  .ButtonALabel = _localization->Get("OK"),
                                                  .ButtonBLabel = _localization->Get("CANCEL"),
                                                  .ButtonAAction = Bound(this, [this] { OnExitAccept(); })});
}

// A match that ends under the question must not leave it standing in the hangar.
void UIExitFromMissionWithMessageBox::OnDestroyed() {
    if (_question && _gui) _gui->Close(*_question);
}

void UIExitFromMissionWithMessageBox::LeaveBattle() {
    // Those who listen for the end of the tutorial are told before the match is left, and the
    // hangar comes last. Without a player there is no match to leave, but the leaving is still
    // counted and the hangar still opens.
    if (Utilities::IsTutorialScene) OnLeavingTutorial();
    if (PlayerController::GlobalPlayer) PlayerController::GlobalPlayer->ExitMatch();
    Keldrath::GameStatistics::OnBattleLeave("ToHangarInExitScreen");
    MultiplayerUtilities::BackToHangar();
}
