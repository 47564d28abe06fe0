/*
 * Components hand their requests on: destruction and switching to Life, routines and delayed calls
 * to RoutineRunner. What is decided here rests on the owner pointer and the state bits alone.
 */
#include "engine/core/Component.h"

#include "engine/core/Life.h"
#include "engine/core/Memory.h"
#include "engine/core/RoutineRunner.h"

namespace engine {

Component::~Component() = default;

void* Component::operator new(size_t size) { return TakeMemory(size); }
void Component::operator delete(void* memory, size_t size) { GiveMemory(memory, size); }

Object& Component::Owner() const {
    if (!_owner) throw NullError("this component was made without an object; use Object::Add");
    return *_owner;
}
Transform& Component::Place() const { return Owner().Place(); }
const Class& Component::Described() const { return *_class; }
// Copier::Attach sets the class after construction, so a constructor still gets "Component" here.
String Component::ClassName() const { return _class ? String(_class->Name()) : String("Component"); }

void Component::Destroy() { Life::Leave(*this); }
void Component::DestroyNow() { Life::End(*this); }

Running Component::StartRoutine(Routine routine) { return RoutineRunner::Start(*this, std::move(routine)); }
void Component::StopRoutines() { RoutineRunner::StopAll(*this); }
Running Component::CallLater(float seconds, std::function<void()> call, float every) {
    return RoutineRunner::CallLater(*this, seconds, std::move(call), every);
}

void FieldsWritten(Component& component) { component.OnFieldsWritten(); }

void Switchable::SetEnabled(bool on) {
    // Life hears only of real changes, never of a value set twice.
    if (on == Enabled()) return;
    if (on) {
        // The bit changes before Life is told, so Enabled() already gives the new value there.
        // Without an owner only the bit is kept.
        _state &= static_cast<uint16_t>(~Off);
        if (_owner) Life::SwitchOn(*this);
    } else {
        _state |= Off;
        if (_owner) Life::SwitchOff(*this);
    }
}

} // namespace engine
