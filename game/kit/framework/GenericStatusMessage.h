// One line of text above everything else: the state of the connection, or a brief notice.
#pragma once

#include "engine/ui/widgets/Text.h"

namespace Keldrath {

class GenericStatusMessage : public engine::Behaviour {
public:
    static void ShowBriefly(const String& text); // for a few seconds, also across a change of scene

    const String& Message() const { return _text->GetText(); }
    void SetMessage(const String& text) { _text->SetText(text); }

private:
    engine::Routine CloseSoon();

    Ref<engine::Text> _text; // set in the template
};

} // namespace Keldrath
