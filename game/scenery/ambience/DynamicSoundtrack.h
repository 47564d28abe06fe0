// Moves the mixer between the moods of a scene, which are snapshots of mixer.json.
#pragma once

#include "engine/core/Behaviour.h"

struct DynamicSoundTrackState {
    String _audioSnapshot = ""; // also the state's name
    void Activate() const;
};

class DynamicSoundtrack : public engine::Behaviour {
public:
    String DefaultState = ""; // entered at the start

    void SetState(const String& nameOfState);                                // logs an unknown one
    const DynamicSoundTrackState* GetState(const String& nameOfState) const; // or none

protected:
    void OnStarted() override;

private:
    std::vector<DynamicSoundTrackState> _soundStates;
    const DynamicSoundTrackState* _currentState = nullptr;
};
