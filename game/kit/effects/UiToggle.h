// Makes the toggle beside it grow and slide out while it is selected, as the entries at a screen's left edge do.
#pragma once

#include "engine/motion/Tween.h"
#include "engine/ui/widgets/Toggle.h"

namespace Keldrath {

class UiToggle : public engine::Behaviour {
public:
    Event<> OnSelected, OnUnselect;
    void Select(bool selected); // shows or hides the content object

protected:
    void OnCreated() override;
    void OnEnabled() override;

private:
    void OnToggled(bool on);
    void MoveTo(float scale, float x);

    Ref<engine::Toggle> _toggle;
    Ref<engine::Object> _content;
    engine::Tween _grow, _slide;
};

} // namespace Keldrath
