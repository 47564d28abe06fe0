/*
 * Counts idle seconds frame by frame. Activity sets the count back to zero; past AfkWarningTime a
 * warning opens, and past AfkKickTime the player is sent to the hangar. Kicked is static, so it
 * outlives this object and the exit code can read it while the battle ends.
 */
#include "game/battle/match/AFKDetect.h"

#include "engine/core/Frame.h"
#include "engine/core/Time.h"
#include "engine/input/Input.h"
#include "game/analytics/GameStatistics.h"
#include "game/battle/match/MultiplayerBehaviour.h"
#include "game/battle/match/MultiplayerUtilities.h"
#include "game/battle/player/PlayerController.h"
#include "game/core/switches/UiBotController.h"
#include "game/kit/framework/MessageBoxScreen.h"
#include "sharedlogic/modules/VeridirozOzovodedAvizuz.h"

COMPONENT(AFKDetect)

static const engine::AppPart idleWatchPart("idle watch", nullptr,
                                           [] { AFKDetect::Kicked = AFKDetect::Lenient = false; });

void AFKDetect::OnCreated() {
    Kicked = false;
    if (MultiplayerUtilities::IsOffline() || Lenient) Destroy();
}

void AFKDetect::OnDestroyed() { CloseWarning(); }

void AFKDetect::OnFrame() {
    if (Kicked || MultiplayerBehaviour::Instance()->IsEndingGame()) return;
    const Ref<PlayerController>& player = PlayerController::GlobalPlayer;
    if (!player || !player->GetSpawnPoint()) return; // no boat yet: a briefing may be read at leisure
    bool onlyWatches = player->LivesCount() < 1 && player->IsDead();
    // With no lives left and the boat dead the count is held at zero, so watching the others
    // builds up no idle time.
    _noInputTime = onlyWatches || PlayerIsActive() ? 0 : _noInputTime + engine::Time::Delta;
    // Between the two limits the warning is shown once, as the flag stays set even if the player
    // closes the box; falling back to the lower limit clears it for another warning.
    if (_noInputTime > _settings->AfkKickTime())
        KickPlayer();
    else if (_noInputTime <= _settings->AfkWarningTime())
        CloseWarning();
    else if (!std::exchange(_warningShowed, true))
        _warningScreen = Tell("hud_kicked_warning", "hud_you_would_be_kicked");
}

bool AFKDetect::PlayerIsActive() {
    using engine::Input;
    if (UiBotController::EnableAiControlForPlayer) return true; // a developer watches
    // The exchange keeps the newest stamp and yields the previous one; a difference means input
    // since the last check.
    if (std::exchange(_lastActivity, Input::LastActivity) != Input::LastActivity) return true;
    for (int key = 1; key < static_cast<int>(engine::Key::Count); key++)
        if (Input::KeyHeld(static_cast<engine::Key>(key))) return true;
    return false;
}

void AFKDetect::CloseWarning() {
    if (std::exchange(_warningShowed, false) && _warningScreen) _warningScreen->OnPressClose();
}

void AFKDetect::KickPlayer() {
    CloseWarning();
    // Set before the exit begins, because MultiplayerBehaviour reads it to judge a loss in
    // survival and to hold back its own message.
    Kicked = true;
    if (PlayerController::GlobalPlayer) PlayerController::GlobalPlayer->ExitMatch();
    MultiplayerUtilities::BackToHangar();
    Keldrath::GameStatistics::OnBattleLeave("ToHangarInKick");
    Tell("hud_kicked_caption", "hud_you_have_been_kicked_for_afk");
}

Ref<Keldrath::MessageBoxScreen> AFKDetect::Tell(const char* caption, const char* text) {
    return Keldrath::MessageBoxScreen::Show({.Caption = _localization->Get(caption),
                                             .Description = _localization->Get(text),
                                             .ButtonALabel = _localization->Get("SystemOK")});
}
