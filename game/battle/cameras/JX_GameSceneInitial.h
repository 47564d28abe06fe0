// Switches between the game camera and the level's fixed cameras, tagged "ObserverCamera", through which a player
// without a vessel watches.
#pragma once

#include "engine/core/Behaviour.h"

struct JX_SceneObserverCamera {
    Ref<engine::Camera> Cam;

    void StartObserve() const;
    void StopObserve() const;
};

class JX_GameSceneInitial : public engine::Behaviour {
public:
    static inline Ref<JX_GameSceneInitial> Instance; // of the present level

    Ref<engine::Object> GameCamera;
    std::vector<JX_SceneObserverCamera> ObserverCams;
    std::vector<Ref<engine::Object>> MatchRespawnObjects;
    int CurrentObserveIndex = 0;

    void StartRandomObserve(bool startUI); // never begins with the last of several cameras
    void NextObserve();
    void StopObserve();
    const JX_SceneObserverCamera* GetCurrentObserveCamera() const { return _currentCamera; } // or none
    void AddRespwnObject(const Ref<engine::Object>& object) { MatchRespawnObjects.push_back(object); }
    void SetCameraToSpawnPoint(int) {} // the spawn system moves its own camera

protected:
    void OnCreated() override;

private:
    void SetObserverCamera(int index);
    void SwitchObserversOff();

    const JX_SceneObserverCamera* _currentCamera = nullptr;
};
