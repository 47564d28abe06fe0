// A text that follows something in the world. It may be written before its element is there.
#pragma once

#include "engine/ui/widgets/Text.h"
#include "game/legacy/widgets/Widget3dSpawner.h"

namespace TavrinLib::UI {

class Text3dSpawner : public Widget3dSpawner {
public:
    const String& Text() const { return textToSet; }
    void SetText(const String& text);

protected:
    void ProcessWidget() override { SetText(textToSet); }

private:
    String textToSet = "";
};

} // namespace TavrinLib::UI
