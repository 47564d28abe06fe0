// A button for box screens with two looks, open and locked. No screen uses it at present. Every part is optional.
#pragma once

#include "engine/ui/widgets/Image.h"
#include "engine/ui/widgets/Text.h"
#include "game/services/texts/LocalizeText.h"

class UiRouletteButton : public engine::Behaviour {
public:
    void SetActiveView(bool active, std::function<void()> activeAction, std::function<void()> inactiveAction);
    void SetCostText(const String& text);

private:
    Ref<engine::Image> _iconButton, _backImageButton, _gradient, _backButton;
    Ref<LocalizeText> _text;
    Ref<engine::Text> _costText;
    Ref<engine::Sprite> _greenSprite, _redSprite, _chestSprite, _lockSprite;
    Ref<engine::Material> _greenMaterial, _redMaterial;
    Colour _redColor{1, 0, 0}, _greenColor{0, 1, 0};
    bool _isChestShop = true; // "Open"; elsewhere "more"
};
