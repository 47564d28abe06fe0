// Runs the match of one room: countdown, loading, bots, briefing, the fight and its end. The rules of the mode decide
// what scores and who wins. Clients only report; what they report for others, twice or out of turn does not count.
#pragma once

#include "server/battle/BattlePlugins.h"
#include "server/battle/BattleRules.h"

namespace server::battle {

class BattlePlugin final : public rooms::Plugin {
public:
    using Rulebook = std::unique_ptr<BattleRules> (*)(Match& match);
    BattlePlugin(rooms::HostRoom& room, Rulebook rules, MatchResults results, Ashore ashore = {});

    bool Allows(const rooms::Action& action) override;
    bool OnEvent(rooms::Player& from, uint8_t code, const rooms::Value& content) override;
    void OnPlayer(rooms::Player& player, rooms::PlayerChange change) override;
    void OnTick(double seconds) override;

private:
    enum class Phase { Countdown, Loading, Bots, Briefing, Begun, Running, Over, Settled };

    void CountDown(double seconds);
    double LongestWait() const;
    void CallOff();
    void LoadLevel();
    void RemoveLost(double seconds);
    void RemoveVesselOf(const rooms::Player& player);
    void AwaitLevels();
    void TellLoaded();
    void AwaitBots();
    void Begin();
    void FixLevel();
    void PlacePlayers();
    void CreateBots();
    void Start();
    void Run(double seconds);
    void CheckEnd();
    void Settle(double seconds);
    void Enter(Phase phase);
    bool IsAnyoneActive() const;
    int PlayersHere() const;

    void Take(const ClientMessage& message, const rooms::Player& from);
    void TakeReconnected(const VelkarisPlugin::DataTypes::Reconnected& message, const rooms::Player& from);
    void TakeLevelLoaded(const VelkarisPlugin::DataTypes::LevelLoaded& message, const rooms::Player& from);
    void TakeBots(const VelkarisPlugin::DataTypes::RequestBots& message, const rooms::Player& from);
    void TakeShipSlots(const VelkarisPlugin::DataTypes::ReportShipSlots& message, const rooms::Player& from);
    void TakeLives(const VelkarisPlugin::DataTypes::ReportLivesCount& message, const rooms::Player& from);
    void TakePlayerInfo(const VelkarisPlugin::DataTypes::PlayerInfo& message, const rooms::Player& from);
    void TakeDeath(const VelkarisPlugin::DataTypes::ReportDeath& message, const rooms::Player& from);
    void TakeKill(const VelkarisPlugin::DataTypes::ReportKill& message, const rooms::Player& from);
    void TakeDeathScore(const VelkarisPlugin::DataTypes::ReportSubmarineKillScores& message, const rooms::Player& from);
    void TellPlayerInfos();
    void KeepBotScores(const rooms::Value& table);

    rooms::HostRoom& _room;
    Match _match;
    std::unique_ptr<BattleRules> _rules;
    MatchResults _results;
    Ashore _ashore;

    Phase _phase = Phase::Countdown;
    double _inPhase = 0; // seconds
    double _deserted = 0;
    double _countdown;
    int _departed = 0;         // before it ended
    bool _isShortened = false; // since nobody else could come
    int _toldSecond = -1;
    std::pair<int, int> _toldLoaded;                             // players, of how many
    std::vector<VelkarisPlugin::DataTypes::LevelLoaded> _levels; // as each player found it
    bool _isBriefed = false;
    std::vector<int> _asked; // players who were asked for bots
    double _askedAt = 0;
    List<Ref<VelkarisPlugin::DataTypes::BotClientData>> _bots;
    std::vector<int> _newInfos; // vessels to announce
    std::vector<int> _repeated; // players who got the numbered messages again since the last tick
};

} // namespace server::battle
