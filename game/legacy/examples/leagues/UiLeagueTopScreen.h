// One ranking of the UiLeagueScreen. It keeps what arrives, from any thread, and draws it in its next frame.
#pragma once

#include "engine/ui/widgets/Text.h"
#include "game/social/leagues/LeaguesClient.h"

#include <mutex>

class UiLeagueTopItem : public engine::Behaviour {
public:
    void SetData(int32_t rank, const String& name, int64_t score, bool highlight);

private:
    Ref<engine::Text> _rank, _name, _score;
};

struct UiLeagueTopScreenData {
    LeaguesClient::Ranks Ranks; // null empties the list
    int32_t MyRank = 0;
};

class UiLeagueTopScreen : public engine::Behaviour {
public:
    void SetTopName(const String& name) { _topName->SetText(name); }
    void SetData(const String& playerName, int64_t score);
    void UpdateRanks(const LeaguesClient::Ranks& ranks, int32_t myRank);

protected:
    void OnFrame() override;

private:
    void Draw(const UiLeagueTopScreenData& data);
    void AddRow(int32_t rank, const String& name, int64_t score, bool isOwn);

    Ref<engine::Object> _itemContainer, _itemPrefab, _separatorPrefab;
    Ref<engine::Text> _topName;
    bool _showMyRank = true; // below the list, when the player is not in it

    String _playerName = "";
    int64_t _score = 0;
    std::mutex _sync;
    std::optional<UiLeagueTopScreenData> _data; // waits to be drawn
};
