// A piece of a level that changes its material in the sensor view. ZYV_Scene switches all of them.
#pragma once

#include "engine/core/Behaviour.h"
#include "engine/render/Renderer.h"

class EnviromentElement : public engine::Behaviour {
public:
    bool SensorMode() const { return _sensorMode; }
    virtual void SetSensorMode(bool on);

protected:
    void OnCreated() override;
    std::vector<Ref<engine::Renderer>> _renderList;

private:
    Ref<engine::Material> _standartMaterial; // unless the level sets one, that of the first renderer
    Ref<engine::Material> _radarMaterial;
    bool _sensorMode = false;
};

// The same for the ground.
class QEL_Terrain : public EnviromentElement {};

// The same for the rocks and wrecks on it: the Scenery of its object. What else is strewn there is hidden.
class SceneryElement : public EnviromentElement {
public:
    void SetSensorMode(bool on) override;

protected:
    void OnCreated() override;
};
