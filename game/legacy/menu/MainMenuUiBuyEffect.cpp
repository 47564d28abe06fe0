/*
 * Fills the labels and icon first and fires the animator's trigger last. The shorter overload runs
 * the full one and then replaces the info text, so both share the same path.
 */
#include "game/legacy/menu/MainMenuUiBuyEffect.h"

#include "engine/motion/Animator.h"
#include "engine/ui/widgets/Image.h"
#include "engine/ui/widgets/Text.h"
#include "game/kit/framework/Gui.h"
#include "game/services/texts/ILocalization.h"

COMPONENT(MainMenuUiBuyEffect, FIELD(_animator), FIELD(_itemName), FIELD(_itemDesc), FIELD(_rewardReason), FIELD(_icon),
          FIELD(_rewardReasonContainer), FIELD(_infoText), HANDLER(Close))

void MainMenuUiBuyEffect::StartEffect(const String& itemName, const String& itemDescription,
                                      const Ref<engine::Sprite>& icon, Colour rareColor,
                                      std::optional<Colour> iconColor, const String& rewardReasonText) {
    _itemName->SetText(itemName);
    _itemName->SetColour(rareColor);
    if (_rewardReasonContainer) {
        // The reason label is touched only when its container is set. A null or empty reason hides
        // the container.
        _rewardReasonContainer->SetActive(!rewardReasonText.IsNullOrEmpty());
        if (!rewardReasonText.IsNull()) _rewardReason->SetText(rewardReasonText);
    }
    _itemDesc->SetEnabled(!itemDescription.IsNullOrEmpty());
    // Without a description the label is disabled and keeps its old text unseen.
    if (_itemDesc->Enabled()) _itemDesc->SetText(itemDescription);
    _icon->SetSprite(icon);
    // Without a tint the icon goes back to the default colour, clearing one left by an earlier
    // item.
    _icon->SetColour(iconColor.value_or(Colour()));
    if (_infoText) _infoText->SetText(_localization->Get("UNLOCKED"));
    _animator->SetTrigger("StartEffect");
}

void MainMenuUiBuyEffect::StartEffect(const String& itemName, const String& itemDescription,
                                      const Ref<engine::Sprite>& icon, Colour rareColor, const String& overrideInfo) {
    StartEffect(itemName, itemDescription, icon, rareColor, std::nullopt, {});
    // This must follow the call above, which writes the localized "UNLOCKED" into the same label.
    if (_infoText) _infoText->SetText(overrideInfo);
}

void MainMenuUiBuyEffect::Close() { _gui->Close(*this); }
