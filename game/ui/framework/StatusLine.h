// One line of text above everything else.
#pragma once

#include "engine/ui/widgets/Text.h"

namespace Keldrath {

class StatusLine : public engine::Behaviour {
public:
    static void ShowBriefly(const String& text); // for a few seconds, also across a change of scene

    void SetText(const String& text) { _text->SetText(text); }

private:
    engine::Routine CloseSoon();

    Ref<engine::Text> _text; // set in the template
};

} // namespace Keldrath
