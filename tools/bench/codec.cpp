// uses: sharedlogic
// What writing and reading records costs: against msgpack-cxx doing the same by hand, and inside the state engine.
#include "base/MessagePack.h"
#include "sharedlogic/commands/SharedLogicCommand.h"
#include "sharedlogic/engine/DefaultStateFactory.h"
#include "sharedlogic/engine/ModuleType.h"
#include "sharedlogic/engine/SharedLogicDefault.h"

#include <chrono>
#include <msgpack.hpp>

// The counter's record has two fields, at positions 0 and 1. The command declared with it is what
// TimeEngine calls as SharedLogicCommand::CounterModule::Count.
RECORD(bench, CounterState, (0, Count, int64_t), (1, Last, String))
COMMAND(CounterModule, Count, (name, String), (by, int32_t))

namespace bench {

// The best of some rounds, in microseconds a call.
template <class Call> double Time(int calls, Call call) {
    // Starts far above a plausible time, so the first round replaces it.
    double best = 1e9;
    // Taking the least of 150 rounds drops those in which other programs took the processor. A
    // round of 50 calls that lasts 4000 us counts as 80 us a call.
    for (int round = 0; round < 150; ++round) {
        auto start = std::chrono::steady_clock::now();
        for (int i = 0; i < calls; ++i) call();
        std::chrono::duration<double, std::micro> time = std::chrono::steady_clock::now() - start;
        best = std::min(best, time.count() / calls);
    }
    return best;
}

// Builds the same fleet for the same number. The first ten boats go to Slots and the others to
// Storage, whose list is made when the eleventh boat needs it: 60 boats give 10 and 50, 280 give
// 10 and 270.
Ref<RuzivevedoModuleState> MakeFleet(int boats) {
    auto fleet = New<RuzivevedoModuleState>();
    for (int i = 0; i < boats; ++i) {
        auto boat = New<SubmarineItem>();
        boat->SerialId = i + 1;
        // Boat 7 becomes submarine_tier3_7, since 7 % 5 + 1 is 3.
        boat->ItemId = Format("submarine_tier{}_{}", i % 5 + 1, i);
        boat->FatigueLevel = i % 3;
        boat->LastFatigueLvlUpTimestamp = 638'000'000'000'000'000 + i;
        boat->HullLevel = i % 7;
        boat->Perks = {"perk_fast_reload", "perk_thick_hull"};
        boat->DailyBonusTime = 638'000'000'000'000'000;
        // The null between two modules makes both codecs handle an empty place in a list.
        boat->ModulesContexts = {New<ModuleSlotContext>({"module_sonar_2", 3}), nullptr,
                                 New<ModuleSlotContext>({"torpedo_heavy", 12})};
        boat->EqCustomization = {boat->ItemId, "color_deep_blue", "decal_shark"};
        boat->PreviousBaseId = "base_north";
        (i < 10 ? fleet->Slots
                : (fleet->Storage = fleet->Storage.IsNull() ? List<Ref<SubmarineItem>>() : fleet->Storage))
            .Add(boat);
    }
    return fleet;
}

// --- The same records for msgpack-cxx

struct HandSlot {
    std::string moduleId;
    int32_t amount;
    MSGPACK_DEFINE_ARRAY(moduleId, amount)
};
// The record's array holds nil at index 0, before the three strings. Without this member the
// strings would be read one place too early.
struct HandLook {
    msgpack::type::nil_t empty;
    std::string boat, color, decal;
    MSGPACK_DEFINE_ARRAY(empty, boat, color, decal)
};
// An empty pointer is packed as nil and nil is read back as an empty pointer. Plain vectors and
// structs could not take the null module or the lists that MakeFleet leaves unset.
template <class T> using Maybe = std::shared_ptr<T>; // null as nil
struct HandBoat {
    int32_t serialId, itemClass;
    std::string itemId;
    int32_t noFatigueBattles, fatigueLevel;
    int64_t lastFatigueLvlUpTimestamp;
    int32_t hullLevel, engineLevel, mainWeaponLevel, secondWeaponLevel;
    float upgradeChanceAdd;
    Maybe<std::vector<std::string>> perks, modules, moduleSlots;
    int64_t dailyBonusTime;
    Maybe<std::vector<Maybe<HandSlot>>> modulesContexts;
    HandLook look;
    int64_t transferTime;
    std::string previousBaseId;
    // Fields are matched by position alone, so this order must follow the record's own: perks is
    // index 11, modulesContexts 15. Two neighbours of the same type, if swapped, would be read
    // without complaint.
    MSGPACK_DEFINE_ARRAY(serialId, itemClass, itemId, noFatigueBattles, fatigueLevel, lastFatigueLvlUpTimestamp,
                         hullLevel, engineLevel, mainWeaponLevel, secondWeaponLevel, upgradeChanceAdd, perks, modules,
                         moduleSlots, dailyBonusTime, modulesContexts, look, transferTime, previousBaseId)
};
struct HandFleet {
    Maybe<std::vector<Maybe<HandBoat>>> slots;
    int32_t activeSubmarineIndex;
    int64_t adsFatigueTimestamp;
    Maybe<std::vector<Maybe<HandBoat>>> storage;
    int32_t serialId;
    Maybe<HandBoat> savedActiveSubmarine;
    MSGPACK_DEFINE_ARRAY(slots, activeSubmarineIndex, adsFatigueTimestamp, storage, serialId, savedActiveSubmarine)
};

// Both codecs work on the same fleet and the same bytes. The hand-written structs are filled from
// what MessagePack wrote, so a type that does not fit makes the conversion throw before msgpack's
// times are taken.
void CompareCodecs() {
    auto fleet = MakeFleet(60);
    Bytes bytes = MessagePack::Write(fleet);
    double write = Time(50, [&] { MessagePack::Write(fleet); });
    double read = Time(50, [&] { MessagePack::Read<Ref<RuzivevedoModuleState>>(bytes); });
    auto unpack = [&] {
        // The handle owns the memory of the parsed tree and must live until as() has copied it
        // into the structs. Both steps are timed, because a read ends with a filled object.
        auto document = msgpack::unpack(reinterpret_cast<const char*>(bytes.Data()), bytes.Size());
        return document->as<HandFleet>();
    };
    HandFleet hand = unpack();
    double handRead = Time(50, unpack);
    double handWrite = Time(50, [&] {
        // A new buffer for each call keeps its growth within the measured time.
        msgpack::sbuffer buffer;
        msgpack::pack(buffer, hand);
    });
    fmt::print("codec_write_us {:.2f} us\ncodec_read_us {:.2f} us\n", write, read);
    fmt::print("msgpack_write_us {:.2f} us\nmsgpack_read_us {:.2f} us\n", handWrite, handRead);
    // Writing and reading count together, and below 1 the state engine's codec is the faster: 30 +
    // 50 us against 40 + 60 us gives 0.8.
    fmt::print("codec_ratio {:.3f} ratio\n", (write + read) / (handWrite + handRead));
}

// --- Commands and snapshots

class CounterModule : public SharedLogicModule<CounterState> {
public:
    // Count only schedules this event; the runner has it executed after the command.
    ScheduledAction<int32_t> OnCounted;
    void Count(String name, int32_t by) {
        State->Count += by;
        State->Last = name;
        OnCounted.Schedule(by);
    }
};
BIND_COMMAND(CounterModule, Count)
const ModuleRegistration<CounterModule> counter("CounterModule");

// Takes no commands. Its 280 boats give the profile its bulk for the size and hash figures.
class FleetModule : public SharedLogicModule<RuzivevedoModuleState> {
    void MakeDefaultState() override { State = MakeFleet(280); }
};
const ModuleRegistration<FleetModule> fleetModule("FleetModule");

struct NoDefinitions : IGameDefinitions {
    void OnAfterDeserialize() override {}
    void Register(Container&) const override {}
};

// The processor's road without its saving: facade, stamp, host, deferred events.
struct Runner : ICommandRunner, Referable {
    // Must be set before the first command, as RunCommand uses it unchecked.
    Ref<SharedLogicHost> host;
    void RunCommand(const Bytes& container, CommandResult result) override {
        // The stamp is one above the host's present number: at 41, the next command gets 42.
        host->Process(New<Command>({1, host->CommandSerialNumber() + 1, container}), result);
        // Runs what Count scheduled, so the cost of the deferred event is part of command_us.
        host->OnExecuteScheduled();
    }
};

void TimeEngine() {
    auto host = New<SharedLogicDefault<NoDefinitions>>(
        DefaultStateFactory::MakeDefaultState(Guid()), New<NoDefinitions>(), nullptr,
        std::vector<const ModuleType*>{&counter.type, &fleetModule.type});
    auto runner = New<Runner>();
    runner->host = host;
    // The generated command function takes no host or runner, so the runner has to be registered
    // before the first call.
    ContainerHolder::Get().RegisterInstance<ICommandRunner>(runner);
    // 150 rounds of 2000 calls run 300,000 commands, which really change the state: Count grows by
    // 1,500,000.
    fmt::print("command_us {:.3f} us\n", Time(2000, [] { SharedLogicCommand::CounterModule::Count("a name", 5); }));
    fmt::print("profile_bytes {} bytes\n", host->SerializedState().Size());
    fmt::print("snapshot_hash_us {:.1f} us\n", Time(10, [&] { host->GetStateControlHash(); }));
}

} // namespace bench

int main() {
    bench::CompareCodecs();
    bench::TimeEngine();
}
