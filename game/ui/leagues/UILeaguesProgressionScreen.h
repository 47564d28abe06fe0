// The ladder of all leagues and their ranks, with a mark where the player stands.
#pragma once

#include "game/ui/leagues/UiLeaderboardScreen.h"

class UILeaguesProgressionScreen : public UiLeaderboardScreen {
public:
    void SetTopInfo(int32_t leagueLvl, int64_t score, int32_t topAmount) override;

protected:
    void OnCreated() override;
    void OnEnabled() override { Mark(); }

private:
    void Mark();

    Ref<engine::Object> _leagues, _leaguePrefab;     // a row a league, with "Ranks" for its steps
    Ref<engine::Object> _stepPrefab;                 // with its mark "Here"
    std::vector<Ref<engine::Object>> _selectedImage; // by level
    Service<Definitions> _definitions;
};
