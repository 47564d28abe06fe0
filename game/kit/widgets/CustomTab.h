// A tab whose underline takes another colour while it is the active one.
#pragma once

#include "engine/ui/widgets/Image.h"
#include "engine/ui/widgets/Text.h"

class CustomTab : public engine::Behaviour {
public:
    bool Active() const { return _active; }
    void SetActive(bool active);
    void OnActiveChanged();

protected:
    void OnFieldsWritten() override { OnActiveChanged(); }

private:
    Ref<engine::Image> _icon;
    List<Ref<engine::Image>> _sprites;
    Ref<engine::Image> _line;
    Colour _activeColor, _inactiveColor;
    Ref<engine::Text> _text;
    bool _active = false;
};
