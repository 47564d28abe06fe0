// A player that plays by itself: from a new profile on it issues the commands that screens issue, sensible ones and
// senseless ones, over simulated weeks. Somebody replays the same batches, and both must agree after each: a second
// host, or a game server. The same seed gives the same game.
#pragma once

#include "sharedlogic/commands/SharedLogicCommand.h"
#include "sharedlogic/engine/SharedLogicCore.h"
#include "sharedlogic/layouts/PirateBoxResult.h"
#include "sharedlogic/layouts/ServerRecords.h"

#include <memory>
#include <optional>
#include <random>
#include <set>

class SelfPlayer {
public:
    // How the player stands after some hours of play.
    struct Progress {
        int hours;
        int level, boats, highestTier, battles, boxes;
        int soft, hard, keys, materials;
    };

    // What a base gave.
    struct BaseLog {
        double missionsADay = 0;
        int visitsInVain = 0; // without a mission to claim, to start or under way
    };

    class Peer {
    public:
        virtual ~Peer() = default;
        virtual Bytes Login(const Bytes& state) = 0;                              // from these bytes the player goes on
        virtual void Replay(const CommandBatch& batch) = 0;                       // throws when the states part
        virtual void OnMatchEnded(const S::MatchEnd&) {}                          // before the player reports it
        virtual bool KnowsSeasons() const { return false; }                       // and refuses rewards of others
        virtual Ref<S::LeaguePlayerInfo> JoinLeague(DateTime) { return nullptr; } // none without leagues
    };

    // Without a peer a second host replays.
    SelfPlayer(Ref<Definitions> definitions, uint32_t seed, std::unique_ptr<Peer> peer = nullptr);

    // Plays on until so many commands have run. An Error says which command failed, or when the hosts part.
    void Play(int commands);

    // Comes and goes for so many days: stays away for weeks, has premium at times, closes the game before rewards are
    // claimed, and now and then has a clock that is far ahead. An Error says what was earned and not paid once, or
    // waits out of reach.
    void Live(int days);
    // Builds a base for these boats and looks in three times a day, for five minutes. Rerolls what is too strong.
    BaseLog SailFromBase(const List<String>& boats, int upgrades, int days);

    bool PaysRealMoney = true; // off when the pace is measured

    int Commands() const { return _commands; }
    const std::vector<Progress>& Report() const { return _report; }
    ISharedLogic& Host() const { return *_device; }

private:
    template <CommandRecord C> typename C::Described_::Result Run(const C& command);
    template <class M> const M& Get() const { return *_device->GetModule<M>(); }

    void Login(); // both hosts are loaded from the same bytes
    void Sync();  // replays the batch and compares
    void Pass(double minutes) { _time = _time.AddMinutes(minutes); }
    void NotePlayTime(double minutes);
    bool Chance(double share) { return std::uniform_real_distribution<>(0, 1)(_luck) < share; }
    int Draw(int count) { return count <= 0 ? 0 : std::uniform_int_distribution<int>(0, count - 1)(_luck); }
    template <class T> T Any(const List<T>& list) { return list[Draw(list.Count())]; }

    void PlayBattle();
    void HearOfEnd(const Ref<S::MatchEnd>& end);
    void ClaimResults();
    void ClaimDailyRewards();
    void ClaimEverything();
    void FollowWeek();
    void FollowLeague();
    void VisitHangar();
    void ClaimThings();
    void OpenBoxes();
    void Upgrade();
    bool LeadsToTheTop(const String& boat) const;
    void BuyBoats();
    void FitModules();
    void Paint();
    void TendBases();
    bool MayReroll();
    int LookIntoBase(const String& id); // how many missions it finished, or -1 if there was nothing to do
    void TransferBoats();
    void Shop();
    void DoSomethingSenseless();

    Ref<Definitions> _definitions;
    std::mt19937 _luck;
    DateTime _time{2025, 3, 3, 9, 0, 0};
    Ref<ISharedLogic> _device;
    std::unique_ptr<Peer> _peer;
    List<Ref<Command>> _batch;
    bool _isForgetful = false;            // leaves rewards for later
    std::vector<Ref<S::MatchEnd>> _ended; // of which the player has not heard
    std::set<String> _unclaimed;          // results that the player has heard of
    std::optional<DateTime> _lastDaily;
    std::set<int> _premiumPaid; // numbers of regular claims whose premium reward was paid
    int _dailyClaims = 0;
    int64_t _leaguePoints = 0, _pointsPaid = 0;
    int _commands = 0, _matches = 0, _boxes = 0;
    double _minutesPlayed = 0;
    std::vector<Progress> _report;
};
