// Says what kind of level is loaded: vessels have health bars only in a battle, and no test weapons in a base. It can
// switch the level to the sensor view, in which its elements look like a radar picture and there is no fog.
#pragma once

#include "engine/core/Behaviour.h"
#include "engine/render/Atmosphere.h"

class EnviromentElement;

ENUM_HERE(ZYV_SceneType, BATTLE, BASE)

class ZYV_Scene : public engine::Behaviour {
public:
    using SceneType = ZYV_SceneType;
    static inline Ref<ZYV_Scene> instance; // may be empty

    SceneType Scene = SceneType::BATTLE; // set in the scene

    void OnSensorModeChanged(bool mode);

protected:
    void OnCreated() override;

private:
    std::vector<Ref<EnviromentElement>> _enviromentList;
    engine::FogMode _fogByDefault = engine::FogMode::Off;
};
