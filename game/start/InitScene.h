// The two drivers of the first scene. Once the start-up is complete, InitScene covers the picture, and
// InitialSceneLoader goes on to the hangar, or to the training until that is done.
#pragma once

#include "game/core/InitableMonoBehaviour.h"

class InitScene : public InitableMonoBehaviour {
protected:
    void SafeStart() override;
};

class InitialSceneLoader : public InitableMonoBehaviour {
protected:
    void SafeStart() override { OnInitComplite(); }

private:
    void OnInitComplite();
};
