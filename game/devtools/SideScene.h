// Lets a developers' scene run both ways: opened from the window "Screens", or alone with `--scene NAME`, where no
// start-up has brought the texts. The template "legacy/SideScene" adds a camera and the button that leaves.
#pragma once

#include "engine/core/Behaviour.h"

class SideScene : public engine::Behaviour {
public:
    void Leave(); // to the hangar; alone, it quits

protected:
    void OnCreated() override;

private:
    bool _isAlone = false;
};
