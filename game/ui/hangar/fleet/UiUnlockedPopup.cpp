#include "game/ui/hangar/fleet/UiUnlockedPopup.h"

#include "game/ui/profile/UIPlayerProfileScreen.h"

namespace Keldrath {

COMPONENT(UiUnlockedPopup, BASE(UiSubmarineDialogBase), FIELD(_titleText), FIELD(_descriptionText), FIELD(_medalIcon),
          HANDLER(OnProfile))

void UiUnlockedPopup::SetData(const String& defId, std::function<void()> onClose) {
    if (onClose) OnClose.Subscribe(this, std::move(onClose));
    Ref<SubmarineItem> boat = _ruzivevedoModule->GetActiveSubmarine();
    _titleText->SetText(_localization->Get("PerksTitle"));
    _descriptionText->SetText(
        _localization->Format("UnlockDescription", {_localization->Get("Ships/" + boat->ItemId),
                                                    Format("{}", _ruzivevedoModule->SubmarineLevel(boat))}));
    _medalIcon->SetSprite(_spritesDatabase->GetSprite(defId));
}

void UiUnlockedPopup::OnProfile() {
    Gui->Close(*this);
    Gui->Show<UIPlayerProfileScreen>();
}

} // namespace Keldrath
