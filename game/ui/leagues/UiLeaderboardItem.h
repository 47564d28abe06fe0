// One row of a ranking: place, player, score, and in the world's top the league.
#pragma once

#include "engine/ui/widgets/Button.h"
#include "game/kit/players/UiPlayerInfoItem.h"
#include "game/ui/leagues/UiLeaderboardNameItem.h"

class UiLeaderboardItem : public engine::Behaviour {
public:
    // Without a profile the row shows the bare name.
    void SetData(std::function<void()> onClick, int32_t rank, const String& name, int64_t score, bool highlight,
                 bool isGlobalTop, int32_t leagueLevel, const Ref<ServerShared::PlayerProfile::ProfileDTO>& profile);

protected:
    void OnCreated() override;

private:
    Ref<engine::Text> _rank, _score;
    Ref<UiPlayerInfoItem> _name;
    Ref<UiLeaderboardNameItem> _nameLeague;
    Ref<engine::Image> _selectedImage, _bkgImage;
    Ref<engine::Button> _button;
    Colour _colorBkg1{0.5f, 0.5f, 0.5f}, _colorBkg2{0, 0, 0}; // of even and of odd places
    Colour _colorBkgSelect{0, 0, 1}, _colorSelect{0, 0, 1};
    std::function<void()> _callback;
};
