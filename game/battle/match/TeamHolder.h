// The team that the player has chosen for tournament rooms. There is one, and it outlives scenes.
#pragma once

#include "engine/core/Behaviour.h"

class TeamHolder : public engine::Behaviour {
public:
    static constexpr int DEFAULT_PLAYER_TEAM = 0;
    static constexpr const char* PLAYER_TEAM_PREFIX = "Player.Team";
    static Ref<TeamHolder> Instance() { return _instance; }

    int Team() const { return _team; }
    void SetTean(int team); // and saves it
    void Load();
    void Save() const;
    void OnTeamChanged(const String& /*newName*/) {}

protected:
    void OnCreated() override;

private:
    static inline Ref<TeamHolder> _instance;
    int _team = DEFAULT_PLAYER_TEAM;
};
