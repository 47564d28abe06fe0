// One line of text above everything else.
#pragma once

#include "engine/ui/widgets/Text.h"

namespace Keldrath {

class StatusLine : public engine::Behaviour {
public:
    void SetText(const String& text) { _text->SetText(text); }

private:
    Ref<engine::Text> _text; // set in the template
};

} // namespace Keldrath
