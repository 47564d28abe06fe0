/*
 * Runs commands through a host and checks their order, replay and failures, the saving of states
 * and the events that wait until a command is over. Stamp packs a command with a serial number and
 * a time; the host unpacks it, finds the module that its binding names and calls the method there.
 * Modules reach each other and the tables through services. Events scheduled by a command stay
 * queued until OnExecuteScheduled, which the test has to call itself.
 */
#include "sharedlogic/engine/SharedLogicDefault.h"
#include "tests/ExpectError.h"

#include "sharedlogic/engine/DefaultStateFactory.h"
#include "sharedlogic/engine/HashUtils.h"
#include "sharedlogic/engine/ModuleType.h"
#include "sharedlogic/engine/SharedLogicException.h"

#include <gtest/gtest.h>

// A host over two small modules: a purse, and a shop that takes money from it.
RECORD(enginetest, PurseState, (0, Coins, int32_t), (1, LastChange, int64_t), (2, Pin, Masked<String>))
RECORD(enginetest, ShopState, (0, Bought, Made<List<String>>))
RECORD(enginetest, ToyDef, (NoKey, Id, String), (NoKey, Price, int32_t))

COMMAND(PurseModule, Earn, (amount, int32_t), (note, String))
COMMAND_RETURNS(bool, ShopModule, Buy, (toyId, String))
COMMAND(ShopModule, Refuse)

namespace enginetest {

class PurseModule : public SharedLogicModule<PurseState> {
public:
    // Schedule queues the amount, and subscribers hear of it in OnExecuteScheduled.
    ScheduledAction<int32_t> OnEarned;

    void Earn(int32_t amount, String note) {
        // Thrown before any change, so a refused amount leaves the purse as it was.
        if (amount < 0) throw RangeError("less than nothing");
        State->Coins += amount;
        State->LastChange = CommandTimestamp().Ticks();
        // The field is masked, so its text stays out of StateInJson.
        State->Pin = note;
        OnEarned.Schedule(amount);
    }
    // Does not look at the balance; the caller has to do so first, as Buy does.
    void Spend(int32_t amount) { State->Coins -= amount; }
    int32_t Coins() const { return State->Coins; }
    // The shop's default state reads the coins, so the purse needs its state by then, although
    // MakeHost lists the shop first. The priority settles that order.
    int MakeDefaultStatePriority() const override { return 2; }
};

class ShopBase : public SharedLogicModule<ShopState> {
public:
    // Checks the price before anything changes, so a false leaves both modules as they were. With
    // 40 coins the first boat at 30 is sold and leaves 10, and the second is refused.
    bool Buy(String toyId) {
        int32_t price = _toys->At(toyId)->Price;
        if (_purse->Coins() < price) return false;
        _purse->Spend(price);
        State->Bought.Add(toyId);
        return true;
    }
    void Refuse() { throw S::ResponseException(S::ResponseCode::BANNED, "no"); }
    void MakeDefaultState() override {
        // Makes the state and its list, which the next line adds to.
        SharedLogicModule::MakeDefaultState();
        State->Bought.Add(Format("a start with {}", _purse->Coins()));
    }

private:
    Service<PurseModule> _purse;
    Service<Map<String, Ref<ToyDef>>> _toys;
};
class Shop : public ShopBase {};

struct Toys : IGameDefinitions {
    Map<String, Ref<ToyDef>> toys{{"boat", New<ToyDef>({.Id = "boat", .Price = 30})}};
    void OnAfterDeserialize() override {}
    void Register(Container& container) const override { RegisterTable(container, toys, "Toys"); }
};

using ShopModule = ShopBase;
// Bindings go by the name in the command record, as in S.ShopModule_Buy, and the alias lets that
// name stand for ShopBase.
BIND_COMMAND(PurseModule, Earn)
BIND_COMMAND(ShopModule, Buy)
BIND_COMMAND(ShopModule, Refuse)
const ModuleRegistration<PurseModule> purse("PurseModule");
// The host makes a Shop and saves it as "Shop", while commands and services that ask for ShopBase
// find it too.
const ModuleRegistration<Shop, ShopBase> shop("Shop");

class SharedLogicDefaultTest : public testing::Test {
protected:
    using Host = SharedLogicDefault<Toys>;

    // The default argument is evaluated at each call, so hosts do not share a profile unless the
    // test passes one.
    Ref<Host> MakeHost(Ref<UserProfile> profile = DefaultStateFactory::MakeDefaultState(Guid::NewGuid())) {
        return New<Host>(profile, New<Toys>(), nullptr, std::vector<const ModuleType*>{&shop.type, &purse.type});
    }
    // The serial has to be one above the host's for the command to run: a lower one is skipped, a
    // higher one throws.
    template <CommandRecord T> Ref<Command> Stamp(const T& command, int32_t serial, int64_t time = 5) {
        return New<Command>({.Timestamp = time, .SerialNumber = serial, .SerializedCommandData = PackCommand(command)});
    }
    int32_t Coins(const Ref<Host>& host) { return host->GetModule<PurseModule>()->Coins(); }
};

// A serial that has run is passed over in silence and leaves the time alone. One that skips ahead
// throws and does not move the host's number, so serial 2 can still run after the attempt with 3.
TEST_F(SharedLogicDefaultTest, RunsCommandsInTheirOrderOnly) {
    auto host = MakeHost();
    host->Process(Stamp(S::PurseModule_Earn{40, "pay"}, 1, 77), {});
    EXPECT_EQ(Coins(host), 40);
    EXPECT_EQ(host->CommandTimestamp().Ticks(), 77);

    host->Process(Stamp(S::PurseModule_Earn{40, ""}, 1), {}); // covered already
    EXPECT_EQ(Coins(host), 40);
    EXPECT_EQ(host->CommandTimestamp().Ticks(), 77);
    try {
        host->Process(Stamp(S::ShopModule_Buy{"boat"}, 3), {});
        FAIL();
    } catch (const SharedLogicException& error) {
        EXPECT_EQ(error.ExceptionType, SharedLogicExceptionType::LOST_COMMANDS);
        EXPECT_STREQ(error.what(),
                     "Some commands were lost. State command serial number: 1 current command serial number: 3 "
                     "command type: S.ShopModule_Buy");
    }
    EXPECT_TRUE(host->Process<bool>(Stamp(S::ShopModule_Buy{"boat"}, 2))); // a command of the base runs on the subclass
    EXPECT_FALSE(host->Process<bool>(Stamp(S::ShopModule_Buy{"boat"}, 3)));
    EXPECT_EQ(Coins(host), 10);
}

TEST_F(SharedLogicDefaultTest, ReplaysALog) {
    auto host = MakeHost();
    // Stands for a state in which command 1 has run already, so the log below starts to count at
    // 2.
    host->SetCommandSerialNumber(1);
    auto earn = [&](int32_t serial) { return Stamp(S::PurseModule_Earn{1, ""}, serial); };
    host->ApplyCommands({});
    host->ApplyCommands({earn(1), earn(2), earn(3)}); // the first is covered
    EXPECT_EQ(Coins(host), 2);
    // Serial 4 runs before the gap at 6 is met, and it is not undone: the coins go from 2 to 3.
    EXPECT_THROW(host->ApplyCommands({earn(4), earn(6)}), SharedLogicException);
    EXPECT_EQ(Coins(host), 3);
}

// A ResponseException comes out of Process as it is, another error comes wrapped in a
// CommandException that keeps it in Inner, and a command for a module that this host lacks gives
// an Error with a dump of the command.
TEST_F(SharedLogicDefaultTest, TellsRefusalsFromFailures) {
    ExpectError("ShopModule_Refuse refused");
    auto host = MakeHost();
    EXPECT_THROW(host->Process(Stamp(S::ShopModule_Refuse{}, 1), {}), S::ResponseException);
    try {
        host->Process(Stamp(S::PurseModule_Earn{-1, ""}, 2), {});
        FAIL();
    } catch (const CommandException& error) {
        EXPECT_THROW(std::rethrow_exception(error.Inner), RangeError);
    }
    try {
        host->Process(Stamp(S::RankModule_GiveRank{"x"}, 3), {});
        FAIL();
    } catch (const Error& error) {
        EXPECT_STREQ(error.what(), "Module RankModule not found. dump={\"CommandId\":-1577566827,\"DebugInfo\":null,"
                                   "\"CommandData\":\"ksCheA==\"}");
    }
    // All three commands failed, yet each used up its serial, so the next one is 4.
    EXPECT_EQ(host->CommandSerialNumber(), 3);
    EXPECT_THROW(host->Process<int32_t>(Stamp(S::ShopModule_Buy{"boat"}, 4)), Error); // it returns a bool
}

TEST_F(SharedLogicDefaultTest, KeepsStatesInTheProfile) {
    auto profile = DefaultStateFactory::MakeDefaultState(Guid::NewGuid());
    profile->ModulesDict.Set("Unknown", Bytes("kept"));
    auto host = MakeHost(profile);
    host->Process(Stamp(S::PurseModule_Earn{7, "1234"}, 1), {});
    Bytes saved = host->SerializedState();
    // The entry without a module keeps its place and its bytes; the others follow under their
    // registered names, in the order given to MakeHost.
    EXPECT_EQ(profile->ModulesDict.Keys(), (List<String>{"Unknown", "Shop", "PurseModule"}));

    Ref<ISharedLogic> fork = host->Fork(saved);
    EXPECT_EQ(fork->GetModule<PurseModule>()->Coins(), 7);
    EXPECT_EQ(fork->SerializedState(), saved);

    // The player's id and the serial number do not count in the control hash, so the hashes still
    // agree; a single coin does.
    fork->SetPlayerId(Guid());
    fork->SetCommandSerialNumber(9);
    EXPECT_EQ(fork->GetStateControlHash(), host->GetStateControlHash());
    EXPECT_EQ(fork->CommandSerialNumber(), 9);
    fork->GetModule<PurseModule>()->Spend(1);
    EXPECT_NE(fork->GetStateControlHash(), host->GetStateControlHash());

    EXPECT_TRUE(host->StateInJson().Contains("\"Coins\": 7"));
    EXPECT_FALSE(host->StateInJson().Contains("1234"));
    EXPECT_EQ(host->CommandsInJson({Stamp(S::ShopModule_Buy{"boat"}, 1)}),
              "{\r\n\"S.ShopModule_Buy\" : {\"toyId\":\"boat\"}\r\n}");
}

// Events wait through the whole log. The 10 scheduled while 1 is handled goes behind the 2 that
// was waiting already, hence the order 1, 2, 10.
TEST_F(SharedLogicDefaultTest, FiresDeferredEventsAfterTheCommand) {
    auto host = MakeHost();
    auto purse = host->GetModule<PurseModule>();
    std::vector<int> earned;
    purse->OnEarned.Subscribe([&](int32_t amount) {
        // Noted before the throw, so the failing 3 is in the list while the 4 behind it never
        // arrives.
        earned.push_back(amount);
        if (amount == 1) purse->OnEarned.Schedule(10); // fires in the same pass
        if (amount == 3) throw RangeError("a subscriber fails");
    });
    host->ApplyCommands({Stamp(S::PurseModule_Earn{1, ""}, 1), Stamp(S::PurseModule_Earn{2, ""}, 2)});
    EXPECT_TRUE(earned.empty());
    host->OnExecuteScheduled();
    EXPECT_EQ(earned, (std::vector<int>{1, 2, 10}));

    purse->OnEarned.Schedule(3);
    purse->OnEarned.Schedule(4);
    EXPECT_THROW(host->OnExecuteScheduled(), RangeError);
    host->OnExecuteScheduled(); // what a failing subscriber left is dropped
    EXPECT_EQ(earned, (std::vector<int>{1, 2, 10, 3}));
}

// Comparing two hosts would still pass if the hash function changed for both; these fixed numbers
// would not.
TEST(HashUtilsTest, GivesTheKnownValues) {
    EXPECT_EQ(HashUtils::ComputeHash({}), -1494218850);
    EXPECT_EQ(HashUtils::ComputeHash(Bytes("abc").Span()), -34757373);
}

} // namespace enginetest
