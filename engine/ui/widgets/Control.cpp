/*
 * Holds the locked and pressed states of a widget and shows them by altering finished meshes. The
 * setters only note the state and ask for a redraw; Change then applies it, and a lock wins over a
 * press.
 */
#include "engine/ui/widgets/Control.h"

#include "engine/ui/canvas/CanvasGroup.h"

namespace engine {

void Control::SetInteractable(bool on) {
    if (_interactable == on) return;
    _interactable = on;
    if (!on) _pressed = false;
    RedrawAll();
}

bool Control::Reacts() const { return _interactable && IsOn() && CanvasGroup::LetsInteract(Owner()); }

float Control::FadeOf(const Object& object) {
    // Only the control's own lock counts here, not a CanvasGroup's.
    Ref<Control> control = object.Find<Control>(Up, AlsoInactive);
    return control && !control->_interactable ? 0.5f : 1;
}

void Control::ShowPressed(bool pressed) {
    if (_pressed == pressed) return;
    _pressed = pressed;
    if (Ref<Graphic> graphic = Find<Graphic>()) graphic->Redraw();
}

void Control::Change(Mesh2D& mesh, const Rect&) {
    if (!_interactable) {
        mesh.grey = 0.8f;
        // Opacity drops to six tenths, so 255 becomes 153.
        for (Vertex2D& vertex : mesh.vertices) vertex.colour.a = static_cast<uint8_t>(vertex.colour.a * 6 / 10);
    } else if (_pressed) {
        for (Vertex2D& vertex : mesh.vertices) vertex.colour = vertex.colour * Colour32(_tint);
    }
}

void Control::RedrawAll() {
    // Everything beneath is redrawn, because texts there may fade with the lock.
    Owner().Each<Graphic>(Down, AlsoInactive, [](Graphic& graphic) { graphic.Redraw(); });
}

COMPONENT(Control, FIELD(_interactable), HANDLER(SetInteractable))

} // namespace engine
