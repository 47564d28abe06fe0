// What unlocks a boat: another one's level, or a collected resource. Each shows itself only for lockers of its own
// kind.
#pragma once

#include "game/services/texts/ILocalization.h"
#include "game/ui/hangar/purchase/UiStoragePanel.h"
#include "sharedlogic/modules/LockerModule.h"

namespace Keldrath {

class UiLockerTypeSubmarine : public engine::Behaviour {
public:
    void SetDef(const Ref<LockerDef>& locker); // none hides it

private:
    Ref<engine::Text> _requirementsText, _requirementsLvlInfo;
    Service<ILocalization> _localization;
    Service<LockerModule> _lockerModule;
};

class UiLockerTypeCollection : public engine::Behaviour {
public:
    void SetDef(const Ref<LockerDef>& locker);

protected:
    void OnCreated() override;

private:
    String _defId = ""; // the tag of a locker that it always shows
    Ref<UiStoragePanel> _uiStorage;
    Service<Definitions> _defs;
    Ref<LockerDef> _def;
};

} // namespace Keldrath
