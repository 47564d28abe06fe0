// Stands on a path, at the share of it that code sets, and looks along it. Triggers are called when the follower passes
// them forwards.
#pragma once

#include "engine/motion/Path.h"

namespace engine {

class PathFollower : public Behaviour {
public:
    struct Trigger {
        float position; // 0 to 1
        std::function<void()> call;
    };

    static Ref<PathFollower> Instance(); // the scene's first one, or none

    float Progress() const { return _progress; }
    void SetProgress(float share); // 0 to 1
    const Ref<Path>& Way() const { return _path; }
    const std::vector<Trigger>& Triggers() const { return _triggers; }
    void AddTrigger(float position, std::function<void()> call = {});

protected:
    void OnEnabled() override { PutThere(); }
    void OnFieldsWritten() override { PutThere(); }

private:
    void PutThere();

    Ref<Path> _path;
    float _progress = 0;
    std::vector<Trigger> _triggers;
};

} // namespace engine
