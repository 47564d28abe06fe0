// The panel of a dialog: slides in whenever it is shown, and out again before the dialog closes. In real time, so that
// dialogs over a paused game move too. It can be pressed from the first moment.
#pragma once

#include "engine/core/Behaviour.h"
#include "engine/motion/Tween.h"
#include "engine/ui/layout/UiTransform.h"

namespace TavrinLib::UI {

class SlidingPanel : public engine::Behaviour {
public:
    // Any element can leave; one with this component stops coming in first. `done` runs when it is out of sight.
    static void SlideOut(engine::UiTransform& content, const Referable* owner, std::function<void()> done);

protected:
    void OnCreated() override;
    void OnEnabled() override;

private:
    static constexpr float Seconds = 0.2f;
    Vec2 _home;
    Vec2 _from{0, -90}; // where it comes from, seen from its place
    engine::Tween _coming;
};

} // namespace TavrinLib::UI
