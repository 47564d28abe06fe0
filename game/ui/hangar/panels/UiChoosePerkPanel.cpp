#include "game/ui/hangar/panels/UiChoosePerkPanel.h"

#include "sharedlogic/commands/SharedLogicCommand.h"

namespace Keldrath {

COMPONENT(UiChoosePerkPanel, FIELD(_titleText), FIELD(_descriptionText), FIELD(_levelText), FIELD(_perksTransform),
          FIELD(_perkItemPrefab), FIELD(_capture))

void UiChoosePerkPanel::SetData(int32_t serialId, const List<String>& grantedPerks) {
    _serialId = serialId;
    if (grantedPerks.IsNullOrEmpty()) return _gui->Close(*this);
    Ref<SubmarineItem> boat = _ruzivevedoModule->GetActiveSubmarine();
    String level = Format("{}", _ruzivevedoModule->SubmarineLevel(boat));
    _titleText->SetText(_localization->Get("PerksTitle"));
    _descriptionText->SetText(
        _localization->Format("PerksDescription", {_localization->Get("Ships/" + boat->ItemId), level}));
    _levelText->SetText(level);
    for (const String& id : grantedPerks) {
        const Ref<PerkDefShort>* perk = _definitions->PerkDefShortDict.Find(id);
        if (!perk) continue;
        Ref<engine::Object> made = _perkItemPrefab->Owner().Copy({.parent = _perksTransform});
        made->SetActive(true);
        Ref<UiPerkItem> item = made->Find<UiPerkItem>();
        item->SetData(**perk);
        item->OnPressed.Subscribe(this, &UiChoosePerkPanel::OnPerkItemChoosed);
    }
    _perkItemPrefab->Owner().SetActive(false);
    if (_capture) _capture->SetActive(true);
}

void UiChoosePerkPanel::OnPerkItemChoosed(UiPerkItem& item) {
    SharedLogicCommand::PerksModule::ChoosePerk(_serialId, item.PerkId());
    _gui->Close(*this);
}

} // namespace Keldrath
