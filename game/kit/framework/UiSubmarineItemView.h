// One boat in a list: its picture, name and level. Each part is optional in the template.
#pragma once

#include "engine/ui/widgets/Image.h"
#include "engine/ui/widgets/Text.h"
#include "sharedlogic/tables/FleetDefs.h"

namespace Keldrath {

namespace UiSubmarineRenderData {
Colour GetFactionColour(SubmarineFaction faction);
}

class UiSubmarineItemView : public engine::Behaviour {
public:
    void SetData(const SubmarineDef& def, int level); // level 0 leaves the shown one
    void SetColorAndFont(bool isPlayer, Colour colour);
    void SetColorImage(Colour colour) { SetColorImage(_icon, colour); }

protected:
    virtual void SetColorImage(const Ref<engine::Image>& image, Colour colour);

    Ref<engine::Image> _icon;
    Ref<engine::Text> _name, _level;

private:
    static void SetTextFontAndColor(const Ref<engine::Text>& text, bool isPlayer, Colour colour);
};

} // namespace Keldrath
