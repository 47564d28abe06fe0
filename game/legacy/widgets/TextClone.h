// Draws a text on another canvas, above what would cover it, while it follows its source.
#pragma once

#include "engine/ui/widgets/Text.h"

namespace TavrinLib::UI {

class TextClone : public engine::Behaviour {
protected:
    void OnStarted() override;
    void OnEnabled() override;
    void OnDisabled() override;
    void OnLateFrame() override;
    void OnDestroyed() override;

private:
    Ref<engine::Text> _text;
    Ref<engine::UiTransform> _textCanvas;
    String _textCanvasCustomTag = ""; // finds the canvas when none is set
    Ref<engine::Object> _clone;
    Ref<engine::Text> _textClone;
};

} // namespace TavrinLib::UI
