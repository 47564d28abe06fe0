// A boat's perks in a row, and below them the places of all that it can have.
#pragma once

#include "engine/motion/ClipPlayer.h"
#include "game/ui/hangar/panels/UiPerkItem.h"
#include "game/ui/hangar/panels/UiPerkSlot.h"
#include "sharedlogic/layouts/FleetRecords.h"
#include "sharedlogic/tables/Definitions.h"

namespace Keldrath {

class UiPerksPanel : public engine::Behaviour {
public:
    void UpdatePerks(const Ref<SubmarineItem>& boat);

protected:
    void OnCreated() override { InitPool(); }

private:
    void InitPool();
    Ref<UiPerkItem> CreatePerkItem();
    void CreatePerkSlot(int level);
    Ref<UiPerkItem> GetPerkFromPool();
    void ClearPerks();

    Ref<engine::Object> _content, _contentSlots;
    Ref<UiPerkItem> _perkItemPrefab; // both are hidden and copied
    Ref<UiPerkSlot> _perkSlotPrefab;
    Ref<engine::ClipPlayer> _interpolator; // plays when the perks changed
    Service<Definitions> _definitions;
    std::vector<Ref<UiPerkItem>> _perks, _pool;
    std::vector<Ref<UiPerkSlot>> _poolSlot;
    bool isInit = false;
};

} // namespace Keldrath
