#include "game/battle/match/TeamHolder.h"

#include "game/core/PlayerPrefsExtended.h"

COMPONENT(TeamHolder, HANDLER(SetTean), HANDLER(OnTeamChanged))

void TeamHolder::OnCreated() {
    if (_instance) return Owner().Destroy();
    _instance = this;
    Load();
    Owner().KeepAcrossScenes();
}

void TeamHolder::SetTean(int team) {
    _team = team;
    Save();
}

void TeamHolder::Load() {
    _team = PlayerPrefsExtended::HasKey(PLAYER_TEAM_PREFIX) ? PlayerPrefsExtended::GetInt(PLAYER_TEAM_PREFIX)
                                                            : DEFAULT_PLAYER_TEAM;
}

void TeamHolder::Save() const { PlayerPrefsExtended::SetInt(PLAYER_TEAM_PREFIX, _team); }
