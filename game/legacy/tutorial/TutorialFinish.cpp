/*
 * Leaves the match first and then returns to the hangar. The global player must exist when this is
 * called.
 */
#include "game/legacy/tutorial/TutorialFinish.h"

#include "game/battle/match/MultiplayerUtilities.h"
#include "game/battle/player/PlayerController.h"

COMPONENT(TutorialFinish, HANDLER(FinishTutorial))

void TutorialFinish::FinishTutorial() {
    PlayerController::GlobalPlayer->ExitMatch();
    MultiplayerUtilities::BackToHangar();
}
