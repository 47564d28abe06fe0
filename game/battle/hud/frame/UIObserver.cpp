/*
 * Each time the panel is enabled it hides its groups, waits for the room and the player, and lets
 * Fill show what suits the lives left. The countdown runs beside this: a routine counts whole
 * seconds, and OnFrame turns them into a number and a smoothly shrinking image. The buttons pass
 * their work on to the player, the spawn system or the shared logic. The lives seen by the first
 * Fill are kept as the full number, against which later losses are measured.
 */
#include "game/battle/hud/frame/UIObserver.h"

#include "engine/maths/Smooth.h"
#include "engine/ui/canvas/CanvasGroup.h"
#include "engine/ui/canvas/PressGuard.h"
#include "engine/ui/widgets/Image.h"
#include "engine/ui/widgets/Text.h"
#include "game/analytics/GameStatistics.h"
#include "game/battle/cameras/JX_GameSceneInitial.h"
#include "game/battle/cameras/PlayerCamera.h"
#include "game/battle/hud/frame/UIDeathInfoDisplay.h"
#include "game/battle/hud/modes/UIElementShipLifeIcon.h"
#include "game/battle/match/MultiplayerUtilities.h"
#include "game/battle/player/PlayerController.h"
#include "game/battle/spawns/JX_SpawnSystem.h"
#include "game/core/Utilities.h"
#include "game/kit/widgets/UIColorButtonPrice.h"
#include "sharedlogic/commands/SharedLogicCommand.h"
#include "sharedlogic/modules/RuzivevedoModule.h"

COMPONENT(UIObserver, FIELD(_killInfoGroup), FIELD(_livesCountGroup), FIELD(_respawnButtonGroup),
          FIELD(_respawnTimerGroup), FIELD(_observerOnButton), FIELD(_observerGroup), FIELD(_endGroup), FIELD(_bgBlack),
          FIELD(_respawnTimerText), FIELD(_livesCount), FIELD(_respawnTimerImage), FIELD(_shipLifeIcons),
          FIELD(_respawnButton), FIELD(_deathInfoDisplay), FIELD(_watchedName), FIELD(_spawnChoice),
          FIELD(_spawnNumber), HANDLER(OnPaidRespawnClick), HANDLER(OnObserver), HANDLER(NextSpawnPoint),
          HANDLER(PrevSpawnPoint), HANDLER(ToSpawnSelection), HANDLER(SpectatePreviousShip), HANDLER(SpectateNextShip),
          HANDLER(OnCallEnd))

static void ShowGroup(const Ref<engine::CanvasGroup>& group, bool shown) {
    // A group that is not assigned is skipped. A hidden one stays active: it is only transparent
    // and lets hits through.
    if (!group) return;
    group->SetAlpha(shown ? 1 : 0);
    group->SetBlocksHits(shown);
}

void UIObserver::OnCreated() { ShowGroup(_killInfoGroup, false); }

void UIObserver::OnEnabled() {
    // The button that pays comes to where the fire button lay, and must not take a shot.
    engine::PressGuard::ScreenCame();
    // One paid respawn for each time the panel opens.
    _respawnPaid = false;
    StartRoutine(FillWhenReady());
}

void UIObserver::OnDisabled() {
    ShowGroup(_bgBlack, false);
    // Also ends a FillWhenReady that is still waiting, which would otherwise fill a closed panel.
    StopRoutines();
}

engine::Routine UIObserver::FillWhenReady() {
    // Hidden before the wait, so that the state of the last opening is not seen meanwhile.
    for (const auto& group : {_endGroup, _observerGroup, _respawnTimerGroup, _bgBlack}) ShowGroup(group, false);
    // Fill needs the number of lives from the player, so the wait goes on until that object exists
    // too.
    while (!MultiplayerUtilities::RoomIsReady() || !MultiplayerUtilities::PlayerIsReady() ||
           !PlayerController::GlobalPlayer)
        co_await engine::EndOfFrame();
    Fill(PlayerController::GlobalPlayer->LivesCount());
}

void UIObserver::Fill(int lives) {
    // `exchange` gives back the old flag, so only the first call stores the number: 3 at first,
    // and a later call with 2 means one boat lost.
    if (!std::exchange(_isFirst, true)) livesAll = lives;
    for (int i = 0; i < std::ssize(_shipLifeIcons); i++) {
        _shipLifeIcons[i]->Enable(i < livesAll);
        // With 3 lives at first and 1 left, icons 0 and 1 show damage, icon 2 is whole, and those
        // from 3 on are off.
        if (i < livesAll - lives) _shipLifeIcons[i]->ShowDamagedAnimation();
    }

    // Before the first loss this is false, so only the countdown appears, with the choice of place
    // in a team mode. With no lives left the countdown goes, and a team mode shows the end group
    // instead.
    bool lost = lives < livesAll;
    bool hasLives = lives > 0;
    bool teamMode = IsTeamMode(Utilities::GetRoundType());
    ShowGroup(_respawnButtonGroup, lost && hasLives);
    ShowGroup(_livesCountGroup, lost && hasLives);
    ShowGroup(_killInfoGroup, lost);
    ShowGroup(_bgBlack, lost);
    ShowGroup(_respawnTimerGroup, hasLives);
    ShowGroup(_endGroup, teamMode && !hasLives);
    _spawnChoice->SetActive(teamMode && hasLives); // elsewhere the place follows from where the enemies are
    ShowSpawnPoint();
    // Someone out of lives can still watch in a team mode, but not in the others.
    if (_observerOnButton) _observerOnButton->Owner().SetActive(teamMode || hasLives);
    _livesCount->SetEnabled(lost);
    _livesCount->SetText(Format("{}/{}", lives, livesAll));

    bool affordable = _ruzivevedoModule->GetCanAffordPaidRespawn();
    // A respawn the player cannot afford still shows its price, on a grey button that is disabled.
    affordable ? _respawnButton->Enable() : _respawnButton->Disable();
    _respawnButton->SetView(affordable ? ButtonColor::Green : ButtonColor::Gray);
    _respawnButton->SetPrice(_ruzivevedoModule->GetPaidRespawnPriceDef());
}

void UIObserver::SetPlayerRespawnTimer(float time) {
    // Two routines at once would both add to `_ticksTimer` and make the countdown run too fast.
    _countdown.Stop();
    _countdown = StartRoutine(RespawnTimerUpdate(time));
}

engine::Routine UIObserver::RespawnTimerUpdate(float time) {
    _tickTimerSmooth = _ticksTimer = 0;
    _ticksTimerMax = time;
    // A time that is not whole is rounded up: 2.5 ends after three ticks, with -0.5 left, which
    // OnFrame shows as an empty text.
    while (time > _ticksTimer) {
        co_await engine::Seconds(1);
        _ticksTimer++;
    }
}

void UIObserver::OnFrame() {
    if (!PlayerController::GlobalPlayer) return;
    ShowWhoIsWatched();
    float left = _ticksTimerMax - _ticksTimer;
    if (_secondsLeft.Becomes(left)) _respawnTimerText->SetText(left > 0 ? Format("{}", left) : String(""));
    // A countdown of no length would divide by zero below; the image keeps its fill.
    if (_ticksTimerMax <= 0) return;
    // After 3 of 10 seconds the target is 0.3, so the image shrinks towards 0.7. Easing hides that
    // the count moves only once a second.
    _tickTimerSmooth = engine::Smooth(_tickTimerSmooth, _ticksTimer / _ticksTimerMax, _tickTimerSmoothRef, 0.5f, 1);
    _respawnTimerImage->SetFill(1 - _tickTimerSmooth);
}

void UIObserver::OnPaidRespawnClick() {
    if (_respawnPaid) return;
    // The flag takes the result of the purchase: a failed one can be tried again, a successful one
    // blocks further clicks, so a double click does not pay twice.
    _respawnPaid = SharedLogicCommand::RuzivevedoModule::BuyPaidRespawn();
    if (_respawnPaid && PlayerController::GlobalPlayer) PlayerController::GlobalPlayer->ForceRespawn();
}

// Clears the panel for watching. The next Fill brings back the groups that apply, and the button
// that is switched off here.
void UIObserver::OnObserver() {
    for (const auto& group :
         {_endGroup, _livesCountGroup, _killInfoGroup, _respawnTimerGroup, _respawnButtonGroup, _bgBlack})
        ShowGroup(group, false);
    if (_observerOnButton) _observerOnButton->Owner().SetActive(false); // its work is done
    ShowGroup(_observerGroup, true);
}

// The player's own name stands there until a mate is picked, and over the place to return to.
void UIObserver::ShowWhoIsWatched() {
    // Used without a test, so the caller must have checked that there is a player, as OnFrame
    // does.
    const Ref<PlayerController>& me = PlayerController::GlobalPlayer;
    const Ref<PlayerController>& watched = me->Find<PlayerCamera>()->CurrentlySpectatedPlayer();
    if (_watched.Becomes(watched)) _watchedName->SetText((watched ? watched : me)->GetNickName());
}

void UIObserver::NextSpawnPoint() {
    JX_SpawnSystem::Instance->NextSpawnPoint();
    ShowSpawnPoint();
}

void UIObserver::PrevSpawnPoint() {
    JX_SpawnSystem::Instance->PrevSpawnPoint();
    ShowSpawnPoint();
}

void UIObserver::ShowSpawnPoint() {
    int chosen = JX_SpawnSystem::Instance->CurrentSpawnPoint();
    // Places count from 0 inside and from 1 on screen; a negative one means that none is chosen
    // and empties the label.
    _spawnNumber->SetText(chosen < 0 ? String("") : Format("{}", chosen + 1));
}

void UIObserver::ToSpawnSelection() {
    JX_GameSceneInitial::Instance->StopObserve();
    JX_SpawnSystem::Instance->Reset();
    // Drops the choice after the reset, so the label below is refreshed from the new state.
    JX_SpawnSystem::Instance->SelectSpawnPoint(-1);
    ShowSpawnPoint();
}

void UIObserver::SpectatePreviousShip() {
    if (PlayerController::GlobalPlayer) PlayerController::GlobalPlayer->SpectatePreviousShip();
}

void UIObserver::SpectateNextShip() {
    if (PlayerController::GlobalPlayer) PlayerController::GlobalPlayer->SpectateNextShip();
}

void UIObserver::OnCallEnd() {
    // Listeners hear of it while the player is still in the match; going to the hangar comes last.
    // No question is asked here.
    OnEndCalled();
    if (PlayerController::GlobalPlayer) PlayerController::GlobalPlayer->ExitMatch();
    Keldrath::GameStatistics::OnBattleLeave("ToHangarInObserver");
    MultiplayerUtilities::BackToHangar();
}
