// Places the pickups of a stealth mission when it starts, one in each slot, and tells the plug-in of them.
#pragma once

#include "base/Map.h"
#include "game/battle/match/GameModeHelper.h"

class StealthGameModeHelper : public GameModeHelper {
public:
    static int PickupsPlaced() { return _placed; }
    static int PickupsLeft() { return _pickups.Count(); }
    static void ObjectPickedUp(const Ref<engine::Object>& pickup); // only the first call for a placed one counts

protected:
    void MissionStart() override;
    void OnDestroyed() override;
    void OnOverlay() override;

private:
    static inline Map<Ref<engine::Object>, int> _pickups; // that still lie there, with their slots' numbers
    static inline int _placed = 0;
    Ref<engine::Transform> _pickupsRoot; // its children are the slots
    Ref<engine::Object> _pickupTemplate;
};
