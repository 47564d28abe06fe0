// What a message box looks like: labels, icon and buttons, each of which hides while it has nothing to say.
#pragma once

#include "engine/core/Behaviour.h"
#include "engine/ui/widgets/Image.h"
#include "engine/ui/widgets/Text.h"

namespace TavrinLib::UI {

class IMessageBoxView {
public:
    virtual void SetCaption(const String& text) = 0;
    virtual void SetDescription(const String& text) = 0;
    virtual void SetIcon(const String& name) = 0;
    virtual void SetButtonA(const String& label) = 0;
    virtual void SetButtonB(const String& label) = 0;
    virtual void UpdateView() = 0;
    virtual void ShowDescription(bool show = true) = 0;

    // All that a definition of a box says.
    template <class Def> void Fill(const Def& def) {
        SetCaption(def.Caption);
        SetDescription(def.Description);
        ShowDescription(!def.Description.IsNullOrEmpty());
        SetIcon(def.Icon);
        SetButtonA(def.ButtonALabel);
        SetButtonB(def.ButtonBLabel);
        UpdateView();
    }

protected:
    ~IMessageBoxView() = default;
};

class GenericMessageBoxView : public engine::Behaviour, public IMessageBoxView {
public:
    void SetCaption(const String& text) override { _caption->SetText(text); }
    void SetDescription(const String& text) override;
    void SetIcon(const String& name) override { _sprite = name; }
    void SetButtonA(const String& label) override { _buttonLabelA->SetText(label); }
    void SetButtonB(const String& label) override { _buttonLabelB->SetText(label); }
    void UpdateView() override;
    void ShowDescription(bool show = true) override { _description->Owner().SetActive(show); }
    bool HasButtonA() const { return _buttonA && _buttonA->IsActiveInHierarchy(); }
    bool HasButtonB() const { return _buttonB && _buttonB->IsActiveInHierarchy(); }
    bool HaveActiveBtn() const { return HasButtonA() || HasButtonB(); }

protected:
    // Set in the template.
    Ref<engine::Text> _caption, _description, _buttonLabelA, _buttonLabelB;
    Ref<engine::Image> _icon;
    List<Ref<engine::Sprite>> _sprites; // that the icon can show
    Ref<engine::Object> _buttonA, _buttonB;
    float _tallestDescription = 0; // as high as its text, up to this; 0: as in the template

    String _sprite = "";
};

} // namespace TavrinLib::UI
