#include "game/ui/hangar/fleet/UiUnlockedSubmarinePopup.h"

#include "game/ui/bases/host/BasesUiCtx.h"
#include "game/ui/hangar/fleet/UiSubmarineTreeMenuController.h"

namespace Keldrath {

COMPONENT(UiUnlockedSubmarinePopup, BASE(UiSubmarineDialogBase), FIELD(_titleText), FIELD(_subItem), HANDLER(OnGoShop))

void UiUnlockedSubmarinePopup::SetData(const String& defId, std::function<void()> onClose, bool) {
    if (onClose) OnClose.Subscribe(this, std::move(onClose));
    _titleText->SetText(_localization->Get("PerksTitle"));
    _subItem.Show(*_definitions->SubmarineDefDict.At(defId), *_spritesDatabase, *_localization);
}

void UiUnlockedSubmarinePopup::OnGoShop() {
    Ref<TavrinLib::UI::Gui> gui = Gui.Lock();
    gui->Close(*this);
    if (auto bases = gui->Get<BasesUiCtx>(); bases && bases->IsOpen()) { // the new boat is for that base
        if (gui->TopScreen()->Owner().Name() == "UiWorkshopMenuController") gui->GoBack();
        return bases->BasesIncludedModules.BasesModule->BonusBoatAct();
    }
    if (auto tree = gui->Show<UiSubmarineTreeMenuController>()) tree->SetSlotIndex(-1);
}

} // namespace Keldrath
