// What every screen of the leagues does, whatever it derives from: it keeps one player registered, again whenever he
// has changed, and hands the three rankings to its lists.
#pragma once

#include "game/social/leagues/LeaguesClient.h"

template <class Screen> class LeaguesFollower : public Screen {
public:
    void SetData(const Guid& playerId, const String& playerName, const String& facebookId) { // the next frame logs in
        _playerId = playerId;
        _playerName = playerName;
        _facebookId = facebookId;
    }
    void Relogin() { // unless a registration is under way
        if (_leaguesClient && _pendingOps == 0 && !_playerId.IsEmpty()) Login();
    }
    void UpdateData() {
        if (_leaguesClient) _leaguesClient->Update();
    }
    void RemoveLeaguesClient() {
        Ref<LeaguesClient> client = std::exchange(_leaguesClient, nullptr);
        if (!client) return;
        for (Event<>* ranks : {&client->GlobalRanksUpdated, &client->LeagueRanksUpdated, &client->DivisionRanksUpdated})
            ranks->Unsubscribe(this);
        client->PlayerInfoUpdated.Unsubscribe(this);
    }

protected:
    virtual void OnPlayerInfo(const Ref<S::LeaguePlayerInfo>& info) = 0; // the answer to a registration

    void OnFrame() override {
        if (!_leaguesClient || _pendingOps > 0) return;
        if (_playerId.IsEmpty()) return RemoveLeaguesClient();
        const LeaguesClient& known = *_leaguesClient;
        bool isKnown =
            known.PlayerId == _playerId && known.PlayerName == _playerName && known.FacebookId == _facebookId;
        if (known.IsInitialized() && !isKnown) Login();
    }
    template <class Top> void Follow(const Ref<Top>& global, const Ref<Top>& league, const Ref<Top>& division) {
        _leaguesClient = ContainerHolder::Get().Resolve<LeaguesClient>();
        LeaguesClient& client = *_leaguesClient;
        client.GlobalRanksUpdated.Subscribe(
            this, [&client, global] { global->UpdateRanks(client.GlobalRanks, client.GlobalRank); });
        client.LeagueRanksUpdated.Subscribe(
            this, [&client, league] { league->UpdateRanks(client.LeagueRanks, client.LeagueRank); });
        client.DivisionRanksUpdated.Subscribe(
            this, [&client, division] { division->UpdateRanks(client.DivisionRanks, client.DivisionRank); });
        client.PlayerInfoUpdated.Subscribe(this, [this](const Ref<S::LeaguePlayerInfo>& info) {
            _pendingOps = std::max(0, _pendingOps - 1); // others log in too
            OnPlayerInfo(info);
        });
    }
    void Login() {
        _pendingOps++;
        _leaguesClient->Login(_playerId, _playerName, _facebookId, true);
    }

    Ref<LeaguesClient> _leaguesClient; // dropped when there is no player
    Guid _playerId;
    String _playerName = "", _facebookId = "";

private:
    int32_t _pendingOps = 0; // registrations that it waits for
};
