/*
 * Turns one kind of happening on an object into a named event for the tutorial. OnCreated
 * subscribes to a button or toggle if the type asks for one; the other kinds come in through
 * engine callbacks, which compare _triggerType before they raise anything. TriggerEvent itself
 * checks nothing, so a handler bound to it raises the event whatever the type.
 */
#include "game/tutorial/hooks/TriggerOskerveldEvent.h"

#include "engine/maths/Maths.h"
#include "engine/ui/widgets/Button.h"
#include "engine/ui/widgets/Toggle.h"
#include "game/battle/player/PlayerController.h"
#include "game/core/EventManager.h"

COMPONENT(TriggerOskerveldEvent, FIELD(_eventName), FIELD(_triggerType), HANDLER(TriggerEvent))

void TriggerOskerveldEvent::OnCreated() {
    if (_triggerType == TriggerType::OnButtonClick) {
        if (auto button = Find<engine::Button>())
            button->OnClick.Subscribe(this, &TriggerOskerveldEvent::TriggerEvent);
        else
            Log::Warning("Trigger type setted to OnButtonClick, but there is no Button! in: {}", Owner().Name());
    } else if (_triggerType == TriggerType::OnToggleClick) {
        if (auto toggle = Find<engine::Toggle>())
            toggle->OnChange.Subscribe(this, &TriggerOskerveldEvent::OnToggle);
        else
            Log::Warning("Trigger type setted to OnToggleClick, but there is no Toggle!");
    }
}

void TriggerOskerveldEvent::TriggerEvent() { EventManager::TriggerEvent(_eventName); }

void TriggerOskerveldEvent::RaiseFor(TriggerType happened) {
    if (_triggerType == happened) TriggerEvent();
}

void TriggerOskerveldEvent::OnTriggerEnter(engine::Collider&) {
    // The active check keeps a second collider from raising the event again after the first has
    // switched the object off.
    if (_triggerType != TriggerType::OnTriggerEnter || !Owner().IsActive()) return;
    TriggerEvent();
    Owner().SetActive(false);
}

void TriggerOskerveldEvent::OnFrame() {
    constexpr float PointsAtIt = 3; // degrees
    if (_triggerType != TriggerType::OnShipYMinAngleReached || !PlayerController::GlobalPlayer) return;
    const engine::Transform& vessel = PlayerController::GlobalPlayer->Place();
    // Multiplying by this drops the height, so only the heading counts: a gate dead ahead but far
    // above still gives 0 degrees.
    const Vec3 level(1, 0, 1);
    if (engine::Angle(vessel.Forward() * level, (Place().Position() - vessel.Position()) * level) < PointsAtIt)
        TriggerEvent();
}
