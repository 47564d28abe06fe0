// Base of the widgets that people use: buttons, toggles, sliders, fields. It can be locked, which also shows: its
// picture turns grey and the texts on it fade.
#pragma once

#include "engine/ui/canvas/Graphic.h"
#include "engine/ui/canvas/PointerEvents.h"

namespace engine {

class Control : public Behaviour, public IMeshEffect {
public:
    bool Interactable() const { return _interactable; }
    void SetInteractable(bool on);
    // Whether it does what it is told: enabled, not locked, and no CanvasGroup above locks it.
    bool Reacts() const;

    // How visible texts are on an object: less on a locked control.
    static float FadeOf(const Object& object);

protected:
    void ShowPressed(bool pressed); // darkens the picture
    void Change(Mesh2D& mesh, const Rect& rect) override;
    void OnDisabled() override { ShowPressed(false); }
    void OnFieldsWritten() override { RedrawAll(); }

    bool _interactable = true;
    ::Colour _tint{0.75f, 0.75f, 0.75f};

private:
    void RedrawAll();
    bool _pressed = false;
};

} // namespace engine
