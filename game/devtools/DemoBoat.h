// The boat of the demonstration scene. Fingers and the mouse turn it; left alone it goes on slowly by itself.
#pragma once

#include "engine/core/Behaviour.h"
#include "engine/render/Material.h"

class DemoBoat : public engine::Behaviour {
protected:
    void OnCreated() override;
    void OnFrame() override;

private:
    float TouchedBy() const; // pixels that a finger moved sideways, outside of the interface

    String _model = "";           // set in the scene
    Ref<engine::Material> _paint; // the same
    std::vector<Ref<engine::Transform>> _screws;
    float _speed = 12; // degrees a second
};
