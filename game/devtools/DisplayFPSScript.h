// Shows how many frames the last second had, at the top of the picture. It works in the editor and with `--dev`, and
// switches itself off for players.
#pragma once

#include "engine/core/Behaviour.h"

class DisplayFPSScript : public engine::Behaviour {
public:
    int LastFps() const { return lastFPS; }

protected:
    void OnStarted() override;
    void OnFrame() override;
    void OnOverlay() override;

private:
    float timeA = 0; // when this count began, in seconds since the scene was loaded
    int fps = 0, lastFPS = 0;
};
