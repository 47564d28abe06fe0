// Aiming without a lock: the timer fills by itself, and drains as the vessel turns and the view moves.
#pragma once

#include "game/battle/targeting/WeaponAimingSystem.h"

class AimingHelper;
class PlayerMovement;
class PlayerTargetableSearcher;
class PlayerTargetingController;

// Setup hands over the helpers; Update then works on the timer inherited from WeaponAimingSystem.
class DefaultAimingSystem : public WeaponAimingSystem {
public:
    // Weights of the parts of the drain. With the defaults a full aim error costs 1 per update,
    // the whole range of the timer.
    float SpeedToTimerPenalty = 0.2f, AimToTimerPenalty = 0.06f, AimErrorPenalty = 1;
    // MaxErrorAngle is counted from the end of the ignored range, so the penalty is full at 3 + 10
    // = 13.
    float IgnoreErrorAngle = 3, MaxErrorAngle = 10;

    void Setup(const Ref<ShipBase>& ship, const Ref<UIPlayerShipHud>& shipHud,
               const Ref<PlayerTargetingController>& targetingController, const Ref<PlayerMovement>& movement,
               const Ref<PlayerTargetableSearcher>& searcher, const Ref<AimingHelper>& aimingHelper);
    void OnEnable() override;
    void OnDisable() override;
    void Update() override;
    float GetNormalizedAimingAngle() const;

private:
    Ref<PlayerTargetingController> _targetingController;
    Ref<AimingHelper> _aimingHelper;
    Ref<PlayerMovement> _movement;
    Ref<PlayerTargetableSearcher> _targetableSearcher;
};
