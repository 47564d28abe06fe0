/*
 * Finds a state by its snapshot's name and activates it when it differs from the current one. The
 * start goes the same way, through SetState, unless no default is set.
 */
#include "game/scenery/ambience/DynamicSoundtrack.h"

#include "engine/sound/Mixer.h"

DATA(DynamicSoundTrackState, FIELD(_audioSnapshot))
COMPONENT(DynamicSoundtrack, FIELD(DefaultState, "defaultState"), FIELD(_soundStates), HANDLER(SetState))

void DynamicSoundTrackState::Activate() const { engine::Mixer::Snapshot(_audioSnapshot).Go(1); }

void DynamicSoundtrack::OnStarted() {
    if (!DefaultState.IsNullOrEmpty()) SetState(DefaultState);
}

void DynamicSoundtrack::SetState(const String& nameOfState) {
    const DynamicSoundTrackState* state = GetState(nameOfState);
    if (!state) return Log::Error("{} has no sound state \"{}\"", Owner().Path(), nameOfState);
    // Asking for the current state again does not start the transition anew.
    if (std::exchange(_currentState, state) != state) state->Activate();
}

const DynamicSoundTrackState* DynamicSoundtrack::GetState(const String& nameOfState) const {
    // The result points into `_soundStates`, and `_currentState` keeps it, so the vector must not
    // change afterwards.
    auto found = std::ranges::find(_soundStates, nameOfState, &DynamicSoundTrackState::_audioSnapshot);
    return found == _soundStates.end() ? nullptr : &*found;
}
