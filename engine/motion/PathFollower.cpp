/*
 * Keeps its object at `_progress` on the path, and calls the triggers that a step forwards passes.
 * The object is moved first, so a call finds it in its new place.
 */
#include "engine/motion/PathFollower.h"

#include "engine/core/Scenes.h"

namespace engine {

COMPONENT(PathFollower, FIELD(_path), FIELD(_progress))

Ref<PathFollower> PathFollower::Instance() { return Scenes::Find<PathFollower>(); }

void PathFollower::AddTrigger(float position, std::function<void()> call) {
    _triggers.push_back({position, std::move(call)});
}

void PathFollower::PutThere() {
    if (!_path) return;
    Place().SetPosition(_path->PointAt(_progress));
    Place().LookAt(Place().Position() + _path->DirectionAt(_progress));
}

void PathFollower::SetProgress(float share) {
    float before = std::exchange(_progress, std::clamp(share, 0.f, 1.f));
    if (before == _progress) return;
    PutThere();
    for (size_t i = 0; i < _triggers.size(); i++) { // a call may add some
        // Going from 0.2 to 0.5 calls a trigger at 0.5 but not one at 0.2, so none is called twice
        // in a row.
        if (before >= _triggers[i].position || _progress < _triggers[i].position) continue;
        // The copy keeps the function alive if the call adds triggers and the vector moves.
        if (auto call = _triggers[i].call) call();
    }
}

} // namespace engine
