// Shows one boost of BuffManager in whole percent, with its stat's icon.
#pragma once

#include "engine/ui/widgets/Image.h"
#include "engine/ui/widgets/Text.h"

class BuffView : public engine::Behaviour {
public:
    void LoadBuff(const String& statName, float value); // a stat that is not listed has no icon

private:
    Ref<engine::Text> _effectText;
    Ref<engine::Image> _icon;
};
