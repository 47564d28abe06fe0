// What is left of an earlier analytics service: its one object, which sends nothing, and the names of controls.
#pragma once

#include "base/Map.h"
#include "engine/core/Behaviour.h"
#include "engine/ui/canvas/PointerEvents.h"

namespace engine {
class Button;
class Toggle;
} // namespace engine

class AnalyticsBehaviour : public engine::Behaviour {
public:
    static inline Ref<AnalyticsBehaviour> Instance;
    void AddEvent(const String& /*eventName*/, const Map<String, engine::Value>& /*paramsDictionary*/) {}

protected:
    void OnCreated() override;
    void OnStarted() override;

private:
    String _analyticsId = "00000000-0000-0000-0000-000000000000"; // the project's
};

class AnalyticsButton : public engine::Behaviour, public engine::IPointerClick {
public:
    const Ref<engine::Button>& Button() const { return _button; }
    const Ref<engine::Toggle>& Toogle() const { return _toggle; }
    void OnPointerClick(engine::PointerEvent&) override;

protected:
    void OnCreated() override;

private:
    String _buttonAnalyticsName = ""; // else its control's label
    Ref<engine::Button> _button;
    Ref<engine::Toggle> _toggle;
};
