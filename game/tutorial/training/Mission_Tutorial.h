// The training, a battle without a server that a new player starts with. The boat arrives, and the controls appear one
// by one over six objectives: rise, look, turn, start the engine, pass the gates, sink the foes. Experiment group B
// has one gate, one wave and no counters.
#pragma once

#include "base/Container.h"
#include "base/List.h"
#include "engine/core/Behaviour.h"
#include "game/battle/controls/ControlsUtilities.h"

class CameraControl;
class ILocalization;
class InputHandler;
class MoveZoneTutorial;
class PlayerController;
class PlayerTargetableSearcher;
class TutorialDescTutorial;
class UIPlayerControlsPreset;
namespace engine {
class Canvas;
class UiTransform;
} // namespace engine
namespace Keldrath {
class AbTesting;
}
namespace TavrinLib::UI {
class Gui;
}

class Mission_Tutorial : public engine::Behaviour {
public:
    using Wave = List<Ref<PlayerController>>;
    static constexpr float DELAY_BETWEEN_STEPS = 4, DELAY_TO_COMPLETE_MISSION = 2;
    static inline Ref<Mission_Tutorial> instance;

    // Set in the scene.
    String PlayerShipID = "";
    List<String> PlayerEquipment;            // by hardpoint
    Wave FirstWave, FirstWave_B, SecondWave; // inactive
    List<Ref<MoveZoneTutorial>> MoveZones;
    Ref<engine::Object> WarpEffect;
    Ref<engine::Transform> WarpShipPosition;

    void EndTutorial();
    void CleanUpTutorial();
    static float GetShipToZoneAngle(const engine::Transform& vessel, const engine::Transform& gate); // seen from above
    static void SpawnShips(const Wave& wave);

protected:
    void OnCreated() override;
    void OnStarted() override { StartRoutine(Run()); }
    void OnDestroyed() override;

private:
    engine::Routine Run();
    void SetUp();
    engine::Routine Arrive();
    engine::Routine RotateCamera();
    void SetCameraFollowing(bool following);
    engine::Routine HandOver();
    engine::Routine GainAltitude();
    engine::Routine LookAtTarget();
    engine::Routine AlignShip();
    engine::Routine UseEngine();
    engine::Routine FlyThroughGates();
    engine::Routine DestroyEnemyFleet();
    engine::Routine AwaitSinking(Wave wave);
    engine::Routine WaitingUseAbility(Ref<PlayerTargetableSearcher> searcher);

    void SetObjective(const char* term, bool counts = true);
    void ShowProgress(int done, int goal);
    engine::Routine Complete(float secondsShown = DELAY_TO_COMPLETE_MISSION);
    bool IsGroupB() const;

    // Found by their tags.
    Ref<engine::Canvas> Canvas;
    Ref<CameraControl> Camera;
    Ref<engine::Transform> RotationPoint;
    Ref<engine::Object> ShipAbilityTransform, ZoomButton, MovementSide, TouchTutorial;
    Ref<InputHandler> RightTouchControl;
    Ref<engine::UiTransform> MoveTutorial, WeaponTutorial;
    Ref<UIPlayerControlsPreset> _currentControlsPreset;
    Ref<engine::Object> _joystickUpTutorial, _joystickDownTutorial;
    Ref<TutorialDescTutorial> _tutorialMissionDesc;

    Service<TavrinLib::UI::Gui> _gui;
    Service<Keldrath::AbTesting> _abTesting;
    Service<ILocalization> _localization;
    Ref<PlayerController> player;
    bool rotatingCamera = false;
    std::optional<PlayerControlsPresetId> _ownPreset; // of a player who trains again
    String _objective;                                // with {0} and {1}
    std::optional<int> _shownProgress;
    int _sunk = 0, _foes = 0;
};
