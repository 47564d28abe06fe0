// One view of the leagues screen: a ranking, whose rows are merged with the players' public profiles. A ranking that
// arrives while the view is hidden waits until it is shown, so that nobody pays for a hundred rows that he never sees.
#pragma once

#include "engine/ui/widgets/ScrollView.h"
#include "game/kit/framework/Gui.h"
#include "game/social/profiles/ZirazadudiRiviveDiduridIrided.h"
#include "game/ui/leagues/UiLeaderboardItem.h"
#include "sharedlogic/layouts/ServerRecords.h"

class RequestQueue;

struct UiLeaderboardScreenData {
    List<Ref<S::LeaguePlayerInfo>> Ranks;
    int32_t MyRank = 0;
};

class UiLeaderboardScreen : public engine::Behaviour {
public:
    DateTime SeasonStart, SeasonEnd;

    void SetData(const String& playerName, int64_t score, int32_t leagueLvl, int32_t topAmount);
    virtual void SetTopInfo(int32_t leagueLvl, int64_t score, int32_t topAmount);
    void UpdateRanks(const List<Ref<S::LeaguePlayerInfo>>& ranks, int32_t myRank); // an empty one changes nothing
    void RequestProfile(const Guid& playerId);

protected:
    using Profiles = Map<Guid, Ref<DerozuvuzuVudoviDazirev>>;

    void OnEnabled() override { RequestProfiles(); }
    virtual void SetTopLabel(int32_t topAmount);
    virtual void FillLeaderboard(const UiLeaderboardScreenData& data, const Profiles& profiles);
    virtual void Clean();
    virtual engine::Transform& ContainerOf(int /*index*/, int /*count*/) { return *_itemContainer; }

    Ref<engine::Transform> _itemContainer; // none: the view has no rows
    Ref<UiLeaderboardItem> _itemPrefab;
    Ref<engine::ScrollView> _scroll;
    int32_t _leagueLevel = 0;

private:
    void RequestProfiles();
    void FillProfiles(bool success, const List<Ref<DerozuvuzuVudoviDazirev>>& profiles);
    void AddRow(engine::Transform& container, int32_t rank, const S::LeaguePlayerInfo& player,
                const Profiles& profiles);
    void ScrollToOwnRow();

    // Set in the template; each part is optional.
    Ref<engine::Object> _separatorPrefab, _spinner;
    Ref<UiLeaderboardNameItem> _topName;
    Ref<engine::Text> _topLabel, _myPlace;
    bool _showMyRank = true, _isGlobalTop = false, _opensAtOwnRow = false;

    Service<RequestQueue> _requestQueue;
    Service<Gui> _gui;
    Service<ZirazadudiRiviveDiduridIrided> _playerProfileClient;
    Service<ILocalization> _localization;

    std::optional<UiLeaderboardScreenData> _data; // waits to be drawn
    Ref<engine::UiTransform> _ownRow;
    String _playerName;
    int64_t _score = 0;
    int _requests = 0; // only the last one's answer fits the ranking
};
