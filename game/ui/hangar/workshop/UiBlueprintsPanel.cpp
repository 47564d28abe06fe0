#include "game/ui/hangar/workshop/UiBlueprintsPanel.h"

namespace Keldrath {

COMPONENT(UiBlueprintsPanel, FIELD(_blueprintPrefub), FIELD(_content), FIELD(_activeFrame))

void UiBlueprintsPanel::OnCreated() {
    for (int tier = 1; tier <= _ruzivevedoModule->MaxAcceptableTier(); tier++) {
        Ref<engine::Object> made = _blueprintPrefub->Copy({.parent = _content});
        made->SetActive(true);
        _blueprints.Add(made->Find<UiBlueprintsItem>());
    }
    _blueprintModule->OnBlueprintAdded.Subscribe(this, &UiBlueprintsPanel::OnBlueprintAdded);
}

int UiBlueprintsPanel::ActiveTier() const {
    return _ruzivevedoModule->GetSubmarineDef(_ruzivevedoModule->GetActiveSubmarine()->ItemId)->Tier;
}

void UiBlueprintsPanel::SelectUpgrade(SubmarineBlueprintType type) {
    _type = type;
    for (int i = 0; i < _blueprints.Count(); i++) _blueprints[i]->SetBlueBrintView(type, i + 1);
    _activeFrame->Place().SetParent(&_blueprints[ActiveTier() - 1]->Place(), engine::KeepLocal);
    _activeFrame->Place().SetSiblingIndex(0);
}

void UiBlueprintsPanel::OnBlueprintAdded(SubmarineBlueprintType type, int32_t) {
    if (type == _type) _blueprints[ActiveTier() - 1]->SetBlueBrintView(type, ActiveTier());
}

} // namespace Keldrath
