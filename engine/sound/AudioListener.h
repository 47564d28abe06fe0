// The ears: the first enabled one hears placed sounds. Without any, they are heard from the origin.
#pragma once

#include "engine/core/Behaviour.h"

namespace engine {

class AudioListener : public Switchable {
public:
    static Vec3 Point();
    static Mat4 ToEar(); // from the world into the listener's space

protected:
    void OnEnabled() override { _on.push_back(this); }
    void OnDisabled() override { std::erase(_on, this); }

private:
    static inline std::vector<AudioListener*> _on;
};

} // namespace engine
