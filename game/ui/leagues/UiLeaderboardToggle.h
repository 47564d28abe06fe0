// A tab of the leagues screen, which shows its view while it is on.
#pragma once

#include "engine/ui/widgets/Image.h"
#include "engine/ui/widgets/Toggle.h"

class UiLeaderboardToggle : public engine::Behaviour {
public:
    Event<> OnSelected, OnUnselect;

protected:
    void OnCreated() override;

private:
    void Draw(bool selected);

    Ref<engine::Toggle> _toggle;
    Ref<engine::Image> _lineImage;
    Ref<engine::Object> _screen;
    Colour _selectColor{1, 1, 1}, _unselectColor{0.5f, 0.5f, 0.5f};
};
