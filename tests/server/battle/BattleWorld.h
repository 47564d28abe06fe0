// Whole battles without a vessel: a host with the battle plug-ins, and captains who say by script what a client would.
// The clock of the match moves only with `Pass`, so eight minutes take a moment.
#pragma once

#include "base/Json.h"
#include "battlerules/PhotonServerMessageHandler.h"
#include "battlerules/RoomTypes.h"
#include "rooms/Client.h"
#include "server/battle/BattleModes.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <thread>

namespace server::battle {

using namespace VelkarisPlugin::DataTypes;

// "3 BeginMatch": number and payload.
inline std::string Headline(const ServerMessage& message, std::string* content = nullptr) {
    const record::RecordType& type = record::RecordOf<ServerMessage>;
    for (const record::Field& field : std::span(type.fields, size_t(type.count))) {
        if (field.kind != record::Kind::Ref) continue;
        record::Values payload = field.type->holder->view(reinterpret_cast<const std::byte*>(&message) + field.offset);
        if (payload.count == 0) continue;
        if (content) *content = Json::WriteValue(*field.type->item, payload.first, {}).Std();
        return fmt::format("{} {}", message.SequenceNo, field.name);
    }
    return "nothing";
}

struct Captain : Referable, rooms::Client {
    PhotonServerMessageHandler ear;
    std::vector<std::string> heard;          // "1 LoadLevel", in the order of hand-over
    std::map<std::string, std::string> last; // "LoadLevel" → its fields as JSON
    Guid account = Guid::NewGuid();
    rooms::ViewId vessel = 0;

    Captain() {
        OnEvent.Subscribe([this](uint8_t code, const rooms::Value& content, int) {
            if (code != ServerMessageCode) return;
            auto bytes = content.As<Map<int, Bytes>>().At(0);
            ear.Receive(CurrentRoom() ? CurrentRoom()->Name() : String(), bytes.Span());
        });
        ear.OnServerMessage.Subscribe(this, [this](const ServerMessage& message) {
            std::string content, line = Headline(message, &content);
            last[line.substr(line.find(' ') + 1)] = content;
            heard.push_back(line);
        });
    }
    rooms::Room& Room() { return *CurrentRoom(); }
    template <class Payload> void Say(Ref<Payload> ClientMessage::*key, const std::type_identity_t<Payload>& payload) {
        ClientMessage message;
        message.*key = New<Payload>(payload);
        Room().Raise(ClientMessageCode, MessagePack::Write(message), rooms::Receivers::Others);
    }
    void Load(int matchTime, int missionTime = 0, List<int32_t> points = {10, 20, 30}) {
        Say(&ClientMessage::LevelLoaded, {matchTime, points, missionTime});
    }
    // What a client says of its own vessel, or as the master of a bot's.
    void Sail(int lives = 1, rooms::ViewId bot = 0) {
        if (!bot && !vessel) vessel = Room().CreateView("PlayerVK", {});
        int id = bot ? bot : vessel;
        Say(&ClientMessage::ReportShipSlots,
            {id, 0, bot ? 0 : Room().Me().Actor(), bot ? Bytes(nullptr) : account.ToByteArray()});
        Say(&ClientMessage::ReportLivesCount, {id, 0, lives});
        Say(&ClientMessage::PlayerInfo, {id, 0, 1.0f});
    }
    void Die(rooms::ViewId id, int team, int score = 0) {
        Say(&ClientMessage::ReportDeath, {id, team});
        Say(&ClientMessage::ReportSubmarineKillScores, {team, score});
    }
    int Count(std::string_view headline) const {
        return int(
            std::ranges::count_if(heard, [&](auto& line) { return line.substr(line.find(' ') + 1) == headline; }));
    }
    std::vector<std::string> Numbered() const { // without their fields
        std::vector<std::string> lines;
        std::ranges::copy_if(heard, std::back_inserter(lines), [](auto& line) { return !line.starts_with("0 "); });
        return lines;
    }
};

class BattleWorld : public testing::Test {
protected:
    // Leaves the time to the test.
    struct Stepped : rooms::Plugin {
        std::unique_ptr<BattlePlugin> plugin;
        bool Allows(const rooms::Action& action) override { return plugin->Allows(action); }
        bool OnEvent(rooms::Player& from, uint8_t code, const rooms::Value& content) override {
            return plugin->OnEvent(from, code, content);
        }
        void OnPlayer(rooms::Player& player, rooms::PlayerChange change) override { plugin->OnPlayer(player, change); }
    };

    rooms::Host host{{.port = 0}};
    std::vector<std::unique_ptr<Captain>> captains;
    std::map<Guid, S::MatchEnd> results; // the last figures
    Ashore ashore;                       // as the next room finds it
    BattlePlugin* plugin = nullptr;
    rooms::HostRoom* room = nullptr;
    int fence = 0;

    BattleWorld() {
        RegisterBattleTypes();
        for (const BattleMode& mode : BattleModes)
            host.AddPlugin(mode.plugin, [this, &mode](rooms::HostRoom& made) {
                auto stepped = std::make_unique<Stepped>();
                stepped->plugin = std::make_unique<BattlePlugin>(
                    made, mode.rules,
                    [this](const Guid& player, const S::MatchEnd& end, bool) { results[player] = end; }, ashore);
                plugin = stepped->plugin.get();
                room = &made;
                return stepped;
            });
    }

    template <class Done> bool Until(Done done) {
        auto end = std::chrono::steady_clock::now() + std::chrono::seconds(8);
        while (!done()) {
            if (std::chrono::steady_clock::now() > end) return false;
            host.Serve();
            for (auto& captain : captains) captain->Dispatch();
            std::this_thread::sleep_for(std::chrono::microseconds(200));
        }
        return true;
    }
    // Everything that was said has been heard, and the answers to it too.
    void Settle() {
        for (int round = 0; round < 2; ++round) {
            ++fence;
            std::vector<Captain*> here = Here();
            for (Captain* captain : here) captain->Room().Me().SetProperties({{"fence", fence}});
            ASSERT_TRUE(Until([&] {
                return std::ranges::all_of(here, [&](Captain* captain) {
                    return captain->CurrentRoom() && std::ranges::all_of(here, [&](Captain* other) {
                               auto* player = captain->Room().FindPlayer(other->Room().Me().Actor());
                               bool passed = player && player->Properties().GetOr("fence", 0).Or(0) == fence;
                               return passed && HostHas(other->Room().Me().Actor());
                           });
                });
            }));
        }
    }
    bool HostHas(int actor) {
        auto* player = room->FindPlayer(actor);
        return player && player->Properties().GetOr("fence", 0).Or(0) == fence;
    }
    void Pass(double seconds) {
        Settle();
        for (int tick = int(std::lround(seconds * 10)); tick > 0; --tick) plugin->OnTick(0.1);
        Settle();
    }
    Captain& Connected() {
        Captain& captain = *captains.emplace_back(std::make_unique<Captain>());
        captain.Connect("127.0.0.1", host.Port(), "1.0", Guid::NewGuid().ToString());
        EXPECT_TRUE(Until([&] { return captain.GetState() == rooms::State::Connected; }));
        return captain;
    }
    // The first one creates the room, the others find it by their search, or by name as a party.
    Captain& Enter(const String& pluginName, rooms::PropertyTable properties = {}) {
        Captain& captain = Connected();
        if (!properties.Has("matchmakingTime")) properties.Add("matchmakingTime", 4);
        properties.Add("level", "LevelCTP05");
        properties.Add("C2", 2);
        if (captains.size() == 1)
            captain.Create({.name = "R",
                            .lobby = "SubLobby",
                            .properties = properties,
                            .listedKeys = {"C2"},
                            .plugin = pluginName + "1.0"});
        else if (room->Properties().Has("roomId"))
            captain.Join("R");
        else
            captain.JoinRandom("SubLobby", Format("C2 = {}", room->Properties().At("C2").As<int>()), 8);
        EXPECT_TRUE(Until([&] { return captain.CurrentRoom() != nullptr; }));
        captain.Say(&ClientMessage::Reconnected, {-1});
        Settle();
        return captain;
    }
    std::vector<Captain*> Here() {
        std::vector<Captain*> here;
        for (auto& captain : captains)
            if (captain->CurrentRoom()) here.push_back(captain.get());
        return here;
    }
    // Countdown, loading and, where the mode has one, the briefing; then the vessels sail and the clock runs.
    void StartMatch(int matchTime, int missionTime = 0, int lives = 1) {
        Pass(4.2);
        for (Captain* captain : Here()) captain->Load(matchTime, missionTime);
        Pass(0.1);
        Here()[0]->Say(&ClientMessage::StartMatch, {});
        Pass(0.2);
        SendBots();
        for (Captain* captain : Here()) captain->Sail(lives);
        Pass(5.2);
        ASSERT_EQ(Here()[0]->Count("StartMatch"), 1);
    }
    // Whoever is asked makes up eight, and the master speaks for those that came of them.
    void SendBots() {
        for (auto& captain : captains) {
            if (captain->Count("ReportNeedBotMmTier") == 0) continue;
            RequestBots bots;
            for (int i = 0; i < 8; ++i)
                bots.BotDatas.Add(
                    New<BotClientData>(BotClientData{Format("Bot {}", i), 5, "preset", "ship", 3, 2, Guid::NewGuid()}));
            captain->Say(&ClientMessage::RequestBots, bots);
            Pass(0.2);
            for (int id : Bots()) captains[0]->Sail(1, id);
        }
    }
    std::vector<int> Bots(int team = NoTeam) {
        std::vector<int> ids;
        for (auto& [id, view] : room->Views())
            if (id < rooms::ViewsPerPlayer && (team == NoTeam || view.Data()[0] == rooms::Value(team)))
                ids.push_back(id);
        return ids;
    }
    void KillTeam(int team) { // its bots
        for (int id : Bots(team)) captains[0]->Die(id, team, 7);
        Settle();
    }
    void Spawn(std::vector<int> ids, int team = 1) {
        List<int32_t> teams;
        for (size_t i = 0; i < ids.size(); ++i) teams.Add(team);
        captains[0]->Say(&ClientMessage::WaveSpawned, {int(ids.size()), teams, List<int32_t>(ids)});
        Settle();
    }
    std::string Finish() { return captains.back()->last["FinishMatch"]; }
};

} // namespace server::battle
