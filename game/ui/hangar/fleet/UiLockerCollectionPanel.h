// How far the player has come with collecting what opens a locker. Hides itself for lockers that open otherwise.
#pragma once

#include "game/ui/hangar/fleet/MoneyProgress.h"
#include "sharedlogic/tables/Definitions.h"

namespace Keldrath {

class UiLockerCollectionPanel : public MoneyProgress {
public:
    void SetDefId(const String& defId); // the tag of a locker
    void SetDef(const Ref<LockerDef>& def);

protected:
    void OnCreated() override { SetDefId(_lockerId); }
    void SetTexts(int held, int goal) override;

private:
    String _lockerId = "";
    MoneyType _collected = MoneyType::MoneyTypeIngame; // the currency that counts
    Ref<engine::Text> _currentAmountTF, _targetAmountTF;
    Service<Definitions> _defs;
};

} // namespace Keldrath
