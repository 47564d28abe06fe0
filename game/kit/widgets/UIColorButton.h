// A button in one of five colours with a translated label. A click makes it `Active`: from then on it takes no further
// clicks until `Enable` or `SetState`, or until its screen hides it. So one tap starts one purchase.
#pragma once

#include "base/Container.h"
#include "engine/ui/widgets/Button.h"
#include "engine/ui/widgets/Gradient.h"
#include "engine/ui/widgets/Image.h"
#include "engine/ui/widgets/Text.h"
#include "engine/ui/widgets/UiButton.h"
#include "game/kit/widgets/LocalizeTextmeshProUGUI.h"
#include "game/services/texts/ILocalization.h"

namespace Keldrath {

class UIColorButton : public UiButton {
public:
    struct ButtonColorType {
        ButtonColor colorName = ButtonColor::Red;
        Colour color1, color2, color3, color4; // of the gradient, if there is one
        Ref<engine::Sprite> bg;
    };
    List<ButtonColorType> buttonColorType; // the look of each colour

    Event<> OnClickEvent;

    ButtonState State() const { return _state; }
    void SetState(ButtonState state);
    ButtonColor ColorButton() const { return _color; }
    void SetColorButton(ButtonColor color);
    const String& Name() const { return _nameNotLocalized; }
    void SetName(const String& key);   // of the label's text
    void SetIcon(const String& index); // of the inline sprite before the label; empty for none
    bool IsDisabled() const;
    bool IsActive() const { return _state == ButtonState::Active; }

    void Enable();
    void Disable();
    virtual void SetView(ButtonColor color) { SetColorButton(color); }
    virtual void SetView(ButtonColor color, const String& name);

protected:
    virtual void UpdateState() {} // for subclasses
    virtual void UpdateColor();
    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;
    void OnPointerEnter(engine::PointerEvent& event) override;
    void OnPointerExit(engine::PointerEvent& event) override;
    void OnPointerClick(engine::PointerEvent& event) override;
    void OnPointerDown(engine::PointerEvent& event) override;

    ButtonColor _color = ButtonColor::Red; // in templates "color"

private:
    void UpdateName();
    void SetWidthText();

    Service<ILocalization> _localizationData;
    Ref<engine::Button> _button;
    Ref<engine::UiTransform> _content; // what the label fits
    String _iconIndex = "";
    Ref<engine::Text> _name;
    Ref<LocalizeTextmeshProUGUI> _keyLocalize; // gives the first label
    Ref<engine::Gradient> _gradient;
    Ref<engine::Image> _bg;
    ButtonState _state = ButtonState::Normal;
    String _nameNotLocalized; // none: the label keeps the template's text
    bool _isPointerInside = false;
};

} // namespace Keldrath
