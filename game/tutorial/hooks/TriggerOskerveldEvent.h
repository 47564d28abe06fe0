// Tells the running tutorial, through its event bus, that something happened to this object.
#pragma once

#include "engine/core/Behaviour.h"
#include "engine/ui/canvas/PointerEvents.h"

// The values are explicit and ten apart, so a kind can be put between two others without
// renumbering them.
ENUM_HERE(TriggerType, OnGameObjectEnable = 0, OnButtonClick = 10, OnPointerDown = 20, OnTriggerEnter = 30,
          OnToggleClick = 40, OnShipYMinAngleReached = 50)

class TriggerOskerveldEvent : public engine::Behaviour, public engine::IPointerDown, public engine::IDragBegin {
public:
    void TriggerEvent();
    // The new state is ignored: switching on and switching off both raise the event.
    void OnToggle(bool) { TriggerEvent(); }
    void OnPointerDown(engine::PointerEvent&) override { RaiseFor(TriggerType::OnPointerDown); }
    // The start of a drag counts as a press, under the same type.
    void OnDragBegin(engine::PointerEvent&) override { RaiseFor(TriggerType::OnPointerDown); }

protected:
    void OnCreated() override;
    void OnEnabled() override { RaiseFor(TriggerType::OnGameObjectEnable); }
    void OnTriggerEnter(engine::Collider&) override; // once: the object is switched off
    // A body that is already inside counts like one that enters; OnTriggerEnter still checks the
    // type and the active state.
    void OnTriggerStay(engine::Collider& other) override { OnTriggerEnter(other); }
    void OnFrame() override;

private:
    void RaiseFor(TriggerType happened);

    String _eventName = "";
    TriggerType _triggerType = TriggerType::OnGameObjectEnable;
};
