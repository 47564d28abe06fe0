// The place of a perk to come, with the boat level that brings it.
#pragma once

#include "engine/core/Behaviour.h"
#include "engine/ui/widgets/Image.h"
#include "engine/ui/widgets/Text.h"

namespace Keldrath {

class UiPerkSlot : public engine::Behaviour {
public:
    void SetView(bool active); // the next one to be filled, or a later one
    void SetUseView(bool isUse);
    void SetLevelValueText(int level);

private:
    Ref<engine::Image> _levelImage;
    Ref<engine::Text> _levelValue, _levelLabel;
    Colour _colorActiveText, _colorActiveImage, _colorDisactiveLabel, _colorDisactiveValue, _colorDisactiveImage;
};

} // namespace Keldrath
