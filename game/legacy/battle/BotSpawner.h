// Puts one scripted enemy into the offline tutorial battle, where the spawner stands. The enemy fires straight ahead
// every few seconds and stops when it has drifted too far. It vanishes with its spawner. The foes of today's training
// lie in its scene from the beginning, see `TrainingFoe`.
#pragma once

#include "engine/core/Behaviour.h"

class PlayerController;

class BotSpawner : public engine::Behaviour {
public:
    void SpawnBot(int healthValue); // the tutorial calls it; a second call replaces the bot
    void BotExternalShoot();        // fires now, and from now on

protected:
    void OnFrame() override;
    void OnDisabled() override;

private:
    void AddBot(int viewId, const String& name, int level, const String& presetId, const String& shipId, int team);
    void OnPlayerSpawned();
    engine::Routine KeepFiring();

    int _index = 0;                      // the bot's view id is 50 more
    Ref<engine::Object> _vesselTemplate; // set in the scene, or the usual participant
    String _botName = "TutorialBot", _presetID = "bot_01", _shipID = "east_t1_2";
    int _lvl = 1;
    Vec3 _startPos;
    Ref<engine::Object> _instansiatedObject;
    Ref<PlayerController> botPlayerController;
};
