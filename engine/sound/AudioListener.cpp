#include "engine/sound/AudioListener.h"

namespace engine {

COMPONENT(AudioListener)

Vec3 AudioListener::Point() { return _on.empty() ? Vec3() : _on.front()->Place().Position(); }
Mat4 AudioListener::ToEar() { return _on.empty() ? Mat4() : _on.front()->Place().InverseMatrix(); }

} // namespace engine
