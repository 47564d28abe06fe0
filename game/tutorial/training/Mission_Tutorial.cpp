/*
 * Runs the training battle as one coroutine: Run awaits each step in turn, from the arrival
 * through steering and the gates to the fight and the reward. SetUp finds the HUD's parts by tag
 * and hides them, and later steps bring back what they teach. The steps share the player, the
 * controls preset and the objective's text, which goes through SetObjective, ShowProgress and
 * Complete. The experiment group gets a shorter course of one gate and one wave. On leaving,
 * CleanUpTutorial stops the routines and clears the battle.
 */
#include "game/tutorial/training/Mission_Tutorial.h"

#include "engine/core/Scenes.h"
#include "engine/core/Tags.h"
#include "engine/core/Time.h"
#include "engine/maths/Maths.h"
#include "engine/motion/Animator.h"
#include "engine/physics/BoxCollider.h"
#include "engine/render/Camera.h"
#include "engine/ui/canvas/Canvas.h"
#include "game/analytics/AbTesting.h"
#include "game/battle/cameras/CameraControl.h"
#include "game/battle/cameras/CameraFovControl.h"
#include "game/battle/cameras/CameraTargetingControl.h"
#include "game/battle/controls/InputHandler.h"
#include "game/battle/controls/PlayerMovement.h"
#include "game/battle/hud/controls/UIPlayerControlsPreset.h"
#include "game/battle/hud/controls/UIShipAbilities.h"
#include "game/battle/hud/controls/UIWeaponSwitchButton.h"
#include "game/battle/hud/frame/UIExitFromMissionWithMessageBox.h"
#include "game/battle/hud/frame/UIPanelsBehaviour.h"
#include "game/battle/player/PlayerController.h"
#include "game/battle/player/PlayerEquipment.h"
#include "game/battle/targeting/PlayerTargetableSearcher.h"
#include "game/battle/vessels/bars/HealthBar.h"
#include "game/core/EventManager.h"
#include "game/core/Tag.h"
#include "game/kit/framework/Gui.h"
#include "game/kit/framework/ScreenFade.h"
#include "game/services/texts/ILocalization.h"
#include "game/tutorial/graph/SavePoint.h"
#include "game/tutorial/training/MoveZoneTutorial.h"
#include "game/tutorial/training/TutorialDescTutorial.h"
#include "game/ui/hangar/hub/TutorialRewardScreen.h"
#include "sharedlogic/modules/TutorialModule.h"

using engine::NextFrame;
using engine::Routine;
using engine::Seconds;
using engine::Until;

COMPONENT(Mission_Tutorial, FIELD(PlayerShipID), FIELD(PlayerEquipment), FIELD(FirstWave), FIELD(FirstWave_B),
          FIELD(SecondWave), FIELD(MoveZones), FIELD(WarpEffect), FIELD(WarpShipPosition))

static void LiftCurtain() { ScreenFade::FadeOut(1.5f, 1, false); }

// The preset is chosen before the player's vessel starts, which sets up the controls by it.
void Mission_Tutorial::OnCreated() {
    // A second one goes before it subscribes or touches the preset. Its _ownPreset is empty, so
    // its OnDestroyed restores nothing.
    if (instance) return Destroy();
    instance = this;
    UIExitFromMissionWithMessageBox::OnLeavingTutorial.Subscribe(this, &Mission_Tutorial::CleanUpTutorial);
    ControlsUtilities::LoadSettings();
    // Only a player who has finished this tutorial before gets the old preset back in OnDestroyed;
    // for a newcomer the joystick stays. It must be read before the next call overwrites it.
    if (Service<TutorialModule>()->IsTutorialCompleted(TutorialType::battle))
        _ownPreset = ControlsUtilities::ControlsPresetId();
    ControlsUtilities::SetControlsPresetId(PlayerControlsPresetId::Joystick);
}

void Mission_Tutorial::OnDestroyed() {
    if (_ownPreset) ControlsUtilities::SetControlsPresetId(*_ownPreset);
}

Routine Mission_Tutorial::Run() {
    for (const Ref<MoveZoneTutorial>& gate : MoveZones) gate->SetVisible(false, false);
    // The fade starts over each frame and so never gets ahead; the call at the end of SetUp is the
    // one that runs through.
    while (!PlayerController::GlobalPlayer || !PlayerController::GlobalPlayer->IsSpawned()) {
        LiftCurtain(); // held black
        co_await engine::EndOfFrame();
    }
    SetUp();
    co_await Arrive();
    co_await HandOver();
    co_await GainAltitude();
    co_await LookAtTarget();
    co_await AlignShip();
    co_await UseEngine();
    co_await FlyThroughGates();
    co_await DestroyEnemyFleet();
    // The battle is left only when the reward's dialog is closed, not when it opens.
    _gui->Show<Keldrath::TutorialRewardScreen>(TavrinLib::UI::GuiScreenType::Dialog)
        ->SetCloseCallback(Bound(this, [this] { EndTutorial(); }));
}

// Runs after the player's vessel has spawned. Most of the parts found here are used without a
// check, so objects with these tags must exist by then.
void Mission_Tutorial::SetUp() {
    Canvas = TagRegistry::GetObjectByTag<engine::Canvas>("HudCanvas");
    Camera = TagRegistry::GetObjectByTag<CameraControl>("CameraControl");
    RotationPoint = &TagRegistry::GetObjectByTag("CameraRotationPoint")->Place();
    ShipAbilityTransform = TagRegistry::GetObjectByTag("HudShipAbilities");
    ZoomButton = TagRegistry::GetObjectByTag("HudAimButton");
    MovementSide = TagRegistry::GetObjectByTag("PlayerMovement");
    TouchTutorial = TagRegistry::GetObjectByTag("HudRightMovementTutorial");
    RightTouchControl = TagRegistry::GetObjectByTag<InputHandler>("HudInput");
    _joystickUpTutorial = TagRegistry::GetObjectByTag("JoystickVerticalTutorial");
    _joystickDownTutorial = TagRegistry::GetObjectByTag("JoystickHorizontalTutorial");
    _tutorialMissionDesc = TagRegistry::GetObjectByTag<TutorialDescTutorial>("MissionDescControl");
    for (const Ref<engine::Object>& layout : engine::Tags::All("PlayerControlsPreset")) {
        auto preset = layout->Find<UIPlayerControlsPreset>();
        // Several layouts can carry the tag; the first one for the joystick is taken, which
        // matches the preset that OnCreated set.
        if (!_currentControlsPreset && preset->PresetId() == PlayerControlsPresetId::Joystick)
            _currentControlsPreset = preset;
    }
    MoveTutorial = _currentControlsPreset->_upButtonTutorialHighlight;
    WeaponTutorial = _currentControlsPreset->_specialWeaponTutorialHighlight;

    for (const Ref<engine::Object>& part : engine::Tags::All("HudHideInTutorial")) part->SetActive(false);
    RightTouchControl->EnableSticks(false);
    _currentControlsPreset->HideAll();
    ZoomButton->SetActive(false);
    MovementSide->SetActive(false);
    LiftCurtain();
}

bool Mission_Tutorial::IsGroupB() const { return _abTesting->IsInExperimentGroup(); }

// ---- the arrival

Routine Mission_Tutorial::Arrive() {
    // CleanUpTutorial takes a set player as the sign that SetUp has run, so this must not move
    // ahead of it.
    player = PlayerController::GlobalPlayer;
    for (const Ref<MoveZoneTutorial>& gate : MoveZones) gate->Init(&player->Owner());
    player->SetHashtableScore(CustomProperties::TEAM, 1);
    player->SetPlayerShip(PlayerShipID, 0, {});
    player->Equipment()->LoadEquipment(PlayerEquipment);
    Canvas->SetEnabled(false);
    ShipAbilityTransform->SetActive(false);
    UIPanelsBehaviour::Instance->OpenPanel("Clean");

    WarpEffect->SetActive(true);
    // Under this parent, with a zero local pose, the vessel sits exactly at the warp's position
    // and moves with it until HandOver lets it go.
    player->Place().SetParent(WarpShipPosition);
    player->Place().SetLocalPosition({});
    player->Place().SetLocalRotation({});
    // Comes before RotateCamera, which sets the eye's starting place just once; the reset of the
    // pose in here would wipe it out.
    SetCameraFollowing(false);
    rotatingCamera = true;
    // Started and not awaited, so that the camera turns while the seconds below run.
    StartRoutine(RotateCamera());
    co_await Seconds(9);
}

// The animator and the two battle controls take turns at the camera, so that they do not work
// against each other. The pose is zeroed at each change to start from the rig itself.
void Mission_Tutorial::SetCameraFollowing(bool following) {
    Camera->Camera->Find<engine::Animator>()->SetEnabled(!following);
    Camera->Find<CameraTargetingControl>()->SetEnabled(following);
    Camera->Find<CameraFovControl>()->SetEnabled(following);
    Camera->Camera->Place().SetLocalPosition({});
    Camera->Camera->Place().SetLocalRotation({});
}

// Half a circle, from the bow to the stern.
Routine Mission_Tutorial::RotateCamera() {
    // Over the 9 seconds that Arrive waits this makes 180 degrees, the half circle; change the two
    // together.
    constexpr float DegreesASecond = -20;
    engine::Transform& eye = Camera->Camera->Place();
    eye.SetPosition(RotationPoint->ToWorld({-14, 8, 72}));
    while (rotatingCamera) {
        eye.RotateAround(RotationPoint->Position(), RotationPoint->Up(), DegreesASecond * engine::Time::Delta);
        eye.LookAt(RotationPoint->Position());
        co_await NextFrame();
    }
}

Routine Mission_Tutorial::HandOver() {
    // RotateCamera checks this when it next resumes, before it moves the eye, so it cannot disturb
    // the pose that is reset below.
    rotatingCamera = false;
    LiftCurtain();
    SetCameraFollowing(true);
    Camera->Find<CameraTargetingControl>()->Reset(0);
    UIPanelsBehaviour::Instance->OpenPanel("Player");
    // Without a parent the local position is the world position, which GainAltitude relies on when
    // it reads the height.
    player->Place().SetParent(nullptr);
    Canvas->SetEnabled(true);
    co_await Seconds(3);
}

// ---- the objective's box

void Mission_Tutorial::SetObjective(const char* term, bool counts) {
    _objective = _localization->Get(term);
    // The localized text carries its counter as a suffix. With that cut off, the later calls of
    // ShowProgress find no placeholders and leave the wording as it is.
    if (!counts) _objective = _objective.Replace(" ({0}/{1})", "");
    // Forgetting the last number makes the first ShowProgress of a step write its text, even if
    // the step before ended on the same number.
    _shownProgress.reset();
    _tutorialMissionDesc->SetMission(_objective);
}

void Mission_Tutorial::ShowProgress(int done, int goal) {
    // With a goal of 48, a climb of 50 shows 48 and a drop of 5 shows 0. The inner max keeps the
    // upper bound from falling below 0, as std::clamp needs, when a goal comes out negative.
    done = std::clamp(done, 0, std::max(goal, 0));
    // Steps call this every frame, and the text is rebuilt only when the number changes. A change
    // of the goal alone goes unnoticed.
    if (std::exchange(_shownProgress, done) == done) return;
    _tutorialMissionDesc->UpdateMissionText(
        _objective.Replace("{0}", Format("{}", done)).Replace("{1}", Format("{}", goal)));
}

// The pause before the next step is the same whatever time the box is given.
Routine Mission_Tutorial::Complete(float secondsShown) {
    _tutorialMissionDesc->CompleteMission(secondsShown);
    co_await Seconds(DELAY_BETWEEN_STEPS);
}

// ---- steering

Routine Mission_Tutorial::GainAltitude() {
    constexpr int Climb = 48;
    _tutorialMissionDesc->Owner().SetActive(true);
    SetObjective("Mission/Tutorial_GainAltitude");
    MovementSide->SetActive(true);
    _currentControlsPreset->HideAll();
    _currentControlsPreset->ShowMovementControls();
    // The first flag is for the horizontal axis, the second for the vertical, so here the vessel
    // can only climb or dive.
    _currentControlsPreset->SetJoystickAxisLocked(true, false);
    auto height = [this] { return static_cast<int>(player->Place().LocalPosition().y); };
    // Starting at 100.7, which is cut to 100, the step ends once the height reads 148. Progress is
    // shown before the check, so the player sees the full 48.
    for (int initial = height();; co_await NextFrame()) {
        ShowProgress(height() - initial, Climb);
        if (height() - initial >= Climb) break;
        // The hint comes back whenever the stick is let go or pulled down.
        _joystickUpTutorial->SetActive(_currentControlsPreset->GetVerticalAxis() <= 0);
    }
    _currentControlsPreset->SetJoystickAxisLocked(true, true);
    _joystickUpTutorial->SetActive(false);
    co_await Complete();
}

Routine Mission_Tutorial::LookAtTarget() {
    constexpr float CloseEnough = 6; // degrees
    SetObjective("Mission/Tutorial_LookAtTarget");
    MoveZones[0]->SetVisible(true, true);
    TouchTutorial->SetActive(true);
    RightTouchControl->EnableSticks(true);
    const engine::Transform& eye = Camera->Camera->Place();
    // Measured from the camera in all three dimensions. The joystick's axes are both still locked,
    // so the player has to look around and not steer.
    while (engine::Angle(eye.Forward(), MoveZones[0]->Place().Position() - eye.Position()) > CloseEnough)
        co_await NextFrame();
    TouchTutorial->SetActive(false);
    co_await Complete();
}

float Mission_Tutorial::GetShipToZoneAngle(const engine::Transform& vessel, const engine::Transform& gate) {
    // Only the direction to the gate is flattened: for a level vessel, a gate 100 ahead and 40
    // above gives 0 degrees.
    return engine::Angle(vessel.Forward(), (gate.Position() - vessel.Position()) * Vec3(1, 0, 1));
}

Routine Mission_Tutorial::AlignShip() {
    constexpr int CloseEnough = 5; // degrees
    SetObjective("Mission/Tutorial_AlignShip");
    _currentControlsPreset->SetJoystickAxisLocked(false, true);
    auto angle = [this] { return static_cast<int>(GetShipToZoneAngle(player->Place(), MoveZones[0]->Place())); };
    for (int initial = angle();; co_await NextFrame()) {
        // Progress is counted in degrees turned. From 65 the goal is 60; at 25 it shows 40, and at
        // 5 the step is done.
        ShowProgress(initial - angle(), initial - CloseEnough);
        // The angle is cut to whole degrees, so 5.9 already passes.
        if (angle() <= CloseEnough) break;
        _joystickDownTutorial->SetActive(_currentControlsPreset->GetHorizontalAxis() >= 0);
    }
    _joystickDownTutorial->SetActive(false);
    _currentControlsPreset->SetJoystickAxisLocked(true, true);
    co_await Complete();
}

Routine Mission_Tutorial::UseEngine() {
    SetObjective("Mission/Tutorial_UseEngine");
    _currentControlsPreset->ShowEngineControls();
    _currentControlsPreset->SetJoystickAxisLocked(false, false);
    MoveTutorial->Owner().SetActive(true);
    player->Movement()->_tutorialOrientSpeed = 2;
    // Any speed other than 0 will do, so the step ends as soon as the vessel moves.
    co_await Until([this] { return player->Movement()->GetNormalizedShipSpeed() != 0; });
    MoveTutorial->Owner().SetActive(false);
    co_await Complete();
}

Routine Mission_Tutorial::FlyThroughGates() {
    SetObjective("Mission/Tutorial_FlyThroughGates", !IsGroupB());
    int gates = IsGroupB() ? 1 : MoveZones.Count();
    ShowProgress(0, gates);
    for (int i = 0; i < gates; i++) {
        // The first gate has been visible since LookAtTarget; each later one appears only when the
        // one before it is passed.
        if (i > 0) MoveZones[i]->SetVisible(true, true);
        co_await Until([this, i] { return MoveZones[i]->Passed(); });
        MoveZones[i]->SetVisible(false, true);
        ShowProgress(i + 1, gates);
    }
    co_await Complete();
}

// ---- the fight

void Mission_Tutorial::SpawnShips(const Wave& wave) {
    for (const Ref<PlayerController>& foe : wave) foe->Owner().SetActive(true);
}

// Shows the fight's controls only once there is something to aim at, then counts the foes of both
// waves as one total. The second wave is called after the first is sunk and a pause has passed.
Routine Mission_Tutorial::DestroyEnemyFleet() {
    Wave first = IsGroupB() ? FirstWave_B : FirstWave;
    SpawnShips(first);
    // With waves of 2 and 3 the counter starts at 0 of 5. The experiment group never meets the
    // second wave, but its text has no counter.
    _foes = first.Count() + SecondWave.Count();
    SetObjective("Mission/DestroyEnemyFleet", !IsGroupB());
    EventManager::TriggerEvent("EnemiesCalled");
    ShowProgress(0, _foes);
    co_await Until([this] { return player->TargetableSearcher()->HasTarget(); });
    ShipAbilityTransform->SetActive(true);
    ZoomButton->SetActive(true);
    // Runs beside the count of sunk foes, so that the hint does not hold it up.
    StartRoutine(WaitingUseAbility(player->TargetableSearcher()));
    co_await AwaitSinking(first);
    if (IsGroupB()) {
        co_await Seconds(DELAY_BETWEEN_STEPS);
        co_return;
    }
    co_await Seconds(DELAY_TO_COMPLETE_MISSION);
    SpawnShips(SecondWave);
    co_await AwaitSinking(SecondWave);
    co_await Complete(3);
}

// A foe counts as sunk only once it has had a vessel, which takes some frames.
Routine Mission_Tutorial::AwaitSinking(Wave wave) {
    // A working copy: the waves must stay whole for CleanUpTutorial, which goes through them
    // again.
    std::vector<Ref<PlayerController>> afloat(wave.begin(), wave.end());
    while (!afloat.empty()) {
        // The total runs on from wave to wave: after a first wave of 2, the next foe sunk makes it
        // 3. Erasing a foe ensures that it is counted once.
        _sunk += static_cast<int>(std::erase_if(afloat, [](const Ref<PlayerController>& foe) {
            // Set before the foe can be erased, so a sunk one leaves the list with its collider
            // off.
            foe->Find<engine::BoxCollider>()->SetEnabled(!foe->IsDead());
            return foe->Ship() && foe->IsDead();
        }));
        ShowProgress(_sunk, _foes);
        co_await NextFrame();
    }
}

Routine Mission_Tutorial::WaitingUseAbility(Ref<PlayerTargetableSearcher> searcher) {
    const auto& buttons = ShipAbilityTransform->Find<UIShipAbilities>(engine::Down)->WeaponSwitchButtons;
    if (buttons.empty()) co_return;
    while (!searcher->HasTarget()) co_await NextFrame();
    // The hint goes on the second button, or on the only one there is. The zero position counts
    // from the new parent, so it has to be set after this.
    WeaponTutorial->SetParent(&buttons[buttons.size() > 1 ? 1 : 0]->Place());
    WeaponTutorial->SetAnchoredPosition({});
    // Mirrors the hint from its present scale: 1.5 across becomes -1.5. Doing it twice would turn
    // it back.
    WeaponTutorial->SetLocalScale(WeaponTutorial->LocalScale() * Vec3(-1, 1, 1));
    WeaponTutorial->Owner().SetActive(true);
}

// ---- the way out

void Mission_Tutorial::EndTutorial() {
    // A missing exit is only logged; the battle is left all the same.
    if (!engine::Scenes::Find<UIExitFromMissionWithMessageBox>()) Log::Error("cant leve this shit, no exit!");
    UIExitFromMissionWithMessageBox::LeaveBattle();
}

// Leaving early was the player's choice, and stands: the next start leads to the dock.
void Mission_Tutorial::CleanUpTutorial() {
    // Comes first, since a step that went on running would reach for the foes destroyed below.
    StopRoutines();
    if (!Service<TutorialModule>()->IsTutorialCompleted(TutorialType::battle))
        if (auto runner = engine::Scenes::Find<SavePoint>()) runner->WriteTutorialDone();
    // Leaving before the vessel has spawned finds no player, and then SetUp has not found the
    // preset used below either.
    if (!player) return;
    player->Movement()->SetThrusterValue(0, true);
    _currentControlsPreset->HideAll();
    for (const Wave& wave : {SecondWave, FirstWave})
        for (const Ref<PlayerController>& foe : wave) foe->Owner().Destroy();
    if (player->HealthBar()) player->HealthBar()->Destroy();
    player->TargetableSearcher()->SetEnabled(false);
}
