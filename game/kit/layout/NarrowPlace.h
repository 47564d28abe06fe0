// Gives its object another rectangle while the picture is narrower than 3:2, where a screen's columns leave too little
// between them: <NarrowPlace rect="stretch 24,576,540,220"/>. With `tall` only in pictures that are higher than wide: there
// everything is small but has room below, so `scale` may enlarge it.
#pragma once

#include "base/String.h"
#include "engine/core/Behaviour.h"
#include "engine/ui/layout/UiTransform.h"

class NarrowPlace : public engine::Behaviour {
protected:
    void OnCreated() override;
    void OnEnabled() override { Follow(); }
    void OnFrame() override { Follow(); }

private:
    void Follow();

    String _rect; // written as an object's `rect`
    bool _tall = false;
    float _scale = 1;
    struct {
        Vec2 anchorMin, anchorMax, pivot, position, sizeDelta;
    } _usual;
    bool _isNarrow = false;
};
