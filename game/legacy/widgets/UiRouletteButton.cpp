/*
 * Switches a button between an active and an inactive look and, in the same call, swaps what a
 * click does. The cost text is set separately.
 */
#include "game/legacy/widgets/UiRouletteButton.h"

#include "engine/render/Material.h"
#include "engine/ui/widgets/Button.h"

COMPONENT(UiRouletteButton, FIELD(_iconButton), FIELD(_backImageButton), FIELD(_gradient), FIELD(_backButton),
          FIELD(_text), FIELD(_costText), FIELD(_greenSprite), FIELD(_redSprite), FIELD(_chestSprite),
          FIELD(_lockSprite), FIELD(_greenMaterial), FIELD(_redMaterial), FIELD(_redColor), FIELD(_greenColor),
          FIELD(_isChestShop))

void UiRouletteButton::SetActiveView(bool active, std::function<void()> activeAction,
                                     std::function<void()> inactiveAction) {
    const Event<>& click = Find<engine::Button>()->OnClick;
    // Cleared first, so that repeated calls don't stack actions. This also drops listeners that
    // others added to the same button.
    click.RemoveAllListeners();
    // With an empty action the button is left without a listener.
    if (auto& action = active ? activeAction : inactiveAction) click.Subscribe(this, std::move(action));

    // A missing sprite or material leaves the previous one in place.
    if (auto icon = active ? _chestSprite : _lockSprite; icon && _iconButton) _iconButton->SetSprite(icon);
    if (auto back = active ? _greenSprite : _redSprite; back && _backImageButton) _backImageButton->SetSprite(back);
    if (auto shade = active ? _greenMaterial : _redMaterial; shade && _gradient) _gradient->SetMaterial(shade);
    if (_backButton) _backButton->SetColour(active ? _greenColor : _redColor);
    // _isChestShop matters only for the active look; the inactive label is the same in both cases.
    if (_text) _text->SetKey(!active ? "NeedKeyButtonLabel" : _isChestShop ? "OpenButtonLabel" : "OpenMoreButtonLabel");
}

void UiRouletteButton::SetCostText(const String& text) {
    if (_costText) _costText->SetText(text);
}
