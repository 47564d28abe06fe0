// Plays a scene's music, or its ambience, from its start, and fades it out when the scene goes.
#pragma once

#include "engine/core/Behaviour.h"

class PlayMusic : public engine::Behaviour {
protected:
    void OnStarted() override { StartRoutine(PlayMusicOnInstanceCreated()); }
    void OnDestroyed() override;

private:
    engine::Routine PlayMusicOnInstanceCreated();

    String _musicName = "";
};
