/*
 * Pins the MessagePack form of the shared records byte by byte, then checks the reading and
 * writing code against generated and damaged input. Hex helpers turn an expected layout into bytes
 * and back, so most checks need just a value and its hex. The later tests work with type
 * descriptors instead of C++ types: they collect the listed records and commands, fill untyped
 * references from a generator and compare the bytes after each way of copying. The last test
 * mutates such documents until its time is up and accepts two outcomes, a FormatError or a value
 * that can be written again.
 */
#include "AllRecords.h"

#include "base/Json.h"
#include "base/MessagePack.h"
#include "sharedlogic/commands/Command.h"
#include "sharedlogic/commands/SharedLogicCommand.h"
#include "sharedlogic/layouts/FriendsRecords.h"
#include "sharedlogic/layouts/PluginRecords.h"
#include "sharedlogic/layouts/ServerRecords.h"
#include "tests/base/RecordGenerator.h"

#include <chrono>
#include <gtest/gtest.h>
#include <set>

namespace {

std::string Hex(std::span<const uint8_t> bytes) {
    std::string text;
    for (uint8_t byte : bytes) text += fmt::format("{:02x}", byte);
    return text;
}

Bytes FromHex(std::string_view text) {
    std::vector<uint8_t> bytes;
    // Takes whole pairs of digits, so a single digit left at the end adds no byte.
    for (size_t i = 0; i + 1 < text.size(); i += 2)
        bytes.push_back(static_cast<uint8_t>(std::stoi(std::string(text.substr(i, 2)), nullptr, 16)));
    return Bytes(std::span<const uint8_t>(bytes));
}

std::string Times(int count, std::string_view hex) {
    std::string text;
    for (; count > 0; --count) text += hex;
    return text;
}

// Writes the value, reads the bytes and writes them again.
template <class T> void ExpectBytes(const T& value, const std::string& hex) {
    Bytes bytes = MessagePack::Write(value);
    EXPECT_EQ(Hex(bytes.Span()), hex) << detail::TypeName<T>();
    // Reading starts from the expected hex and not from the bytes just written, so it is tested
    // even when the writing above went wrong.
    EXPECT_EQ(Hex(MessagePack::Write(MessagePack::Read<T>(FromHex(hex))).Span()), hex) << detail::TypeName<T>();
}

template <class T> T ReadHex(std::string_view hex) { return MessagePack::Read<T>(FromHex(hex)); }

// Returns an empty text when reading succeeds, so a comparison with "" tells whether the bytes
// were refused. Exceptions other than FormatError pass through and fail the test.
template <class T> std::string ErrorOf(std::string_view hex) {
    try {
        ReadHex<T>(hex);
        return "";
    } catch (const FormatError& error) {
        return error.what();
    }
}

// The header d9 24 announces a string of 36 bytes; the rest is ASCII, 30 for each zero and 2d for
// each dash.
const std::string ZeroGuid = "d92430303030303030302d303030302d303030302d303030302d303030303030303030303030";

} // namespace

TEST(RecordsTest, NumbersAndTextsTakeTheirShortestForm) {
    // The values stand on both sides of each change of size: 127 fits one byte, 128 needs cc.
    // Non-negative numbers take the unsigned codes although the C++ type is a signed int.
    for (auto [value, hex] : {std::pair(127, "7f"),
                              {128, "cc80"},
                              {255, "ccff"},
                              {256, "cd0100"},
                              {65536, "ce00010000"},
                              {-1, "ff"},
                              {-32, "e0"},
                              {-33, "d0df"},
                              {-129, "d1ff7f"},
                              {-170883008, "d2f5d08840"}})
        ExpectBytes(value, hex);
    // One past the largest uint32 and one below the smallest int32, so both need eight bytes after
    // the code.
    ExpectBytes(int64_t(4294967296), "cf0000000100000000");
    ExpectBytes(int64_t(-2147483649), "d3ffffffff7fffffff");
    ExpectBytes(1.0f, "ca3f800000");
    // 31 is the last length that fits into the code itself (a0 + 1f = bf); 32 needs d9 and a
    // length byte.
    ExpectBytes(String(std::string(31, 'x')), "bf" + Times(31, "78"));
    ExpectBytes(String(std::string(32, 'x')), "d920" + Times(32, "78"));
    // Empty and null bytes are different values and must stay apart on the wire.
    ExpectBytes(Bytes(), "c400");
    ExpectBytes(Bytes(nullptr), "c0");
    ExpectBytes(List<int32_t>{1, 300}, "9201cd012c");
    ExpectBytes(DateTime::FromUnixSeconds(1), "d6ff00000001");
    // One tick is 100 ns. The 64-bit form keeps nanoseconds above 34 bits of seconds, so the upper
    // half holds 100 * 4 = 0x190.
    ExpectBytes(DateTime::FromUnixSeconds(1).AddTicks(1), "d7ff0000019000000001");
    // Tick 0 lies before 1970. Its seconds are negative, which only the 96-bit form with signed
    // seconds can hold.
    ExpectBytes(DateTime(0, DateTime::Zone::Utc), "c70cff00000000fffffff1886e0900");
    ExpectBytes(QuvId(1234), "cd04d2");
    EXPECT_EQ(ReadHex<QuvId>("90"), QuvId());
}

TEST(RecordsTest, RecordsHaveTheirLayout) {
    ExpectBytes(DefsRequest(), "90");
    ExpectBytes(Ref<SettingsModuleState>(), "c0");
    // The first three groups of a Guid are stored with their bytes reversed, 00112233 as 33221100,
    // while the last eight bytes keep their order.
    ExpectBytes(UserProfile{.UserId = Guid::Parse("00112233-4455-6677-8899-aabbccddeeff").ToByteArray()},
                "97c0c410"
                "33221100554477668899aabbccddeeff"
                "0080000000");
    ExpectBytes(Command{.SerialNumber = 1, .SerializedCommandData = Bytes()}, "930001c400");
    ExpectBytes(CommandBatch(), "9590000000c2");
    ExpectBytes(GrouppedItem{.Amount = 2}, "92c002");
    // The two literals join to 81010a at the end: a map of one pair, key 1 and amount 10.
    ExpectBytes(MoneyModuleState{.Amounts = {{MoneyType::MoneyTypeReal, 10}}}, "95c0c0c0c0810"
                                                                               "10a");
    ExpectBytes(CustomizationModuleState(), "99c090c0c0c090c0c0c0");
    // The claims are written as an array of pairs and not as a map: 91 is one entry, 92 its key
    // and value.
    ExpectBytes(RouletteModuleState{.LastClaimsByType = {{"abc", 5}}}, "9300ca000000009192a361626305");
    ExpectBytes(SpecialOfferState(), "99c0c000c2c2c2c20000");
    // An array of up to 15 elements has its count in the code, 90 to 9f. From 16 on it takes dc
    // and two bytes, here 0x13 = 19.
    ExpectBytes(BaseInfo(), "dc0013"
                            "c0c0c0c0c0c000c0c0c0c00000c0c0c0c0c0c0");
    ExpectBytes(BattleResult(), std::string("dc0026c0c0000000c2c2c200c20000c20000c20000000000c0c0c0") +
                                    Times(4, "ca00000000") + "c0a1300000c000c0c00000");
    // Eleven values, nine zeros and the Guid make the 0x15 = 21 elements of the header. This Guid
    // is written as text, unlike the bytes in UserProfile.
    ExpectBytes(PlayerScores(), "dc0015"
                                "c0c00000000000c200c0c2" +
                                    Times(9, "00") + ZeroGuid);
    ExpectBytes(MissionInfo(), "9ec0c00000c0c0c0c0c0c0000000c0");
    ExpectBytes(QuestModuleState(), "95909400000000000000");
    // The sixth element, c0, belongs to a key without a member. It is still written, because later
    // members are found by their position.
    ExpectBytes(QuestState{.Id = "q"}, "98a17100c2c200c090c0");
    ExpectBytes(SubmarineItem(), "dc0013"
                                 "0000c000000000000000"
                                 "ca00000000"
                                 "c0c0c000c0"
                                 "94c0c0c0c0"
                                 "00c0");
    ExpectBytes(TutorialState(), "990000c29001c2c2c2c2");
    ExpectBytes(EnergyModuleState{.EnergyStates = {{EnergyType::EnergyTypePvp, New<EnergyState>({.Amount = 5})}}},
                "918101930"
                "00500");
    // The commands here begin with a nil, so their first member stands at position 1.
    ExpectBytes(S::RouletteModule_OpenBox{"a", true}, "93c0a161c3");
    ExpectBytes(S::CustomizationModule_EquipDecals{.decalId = "d"}, "98c0a16400c0c0c0c0c0");
    ExpectBytes(S::FriendsModule_RemoveInvitable{200}, "92c0ccc8");
    ExpectBytes(S::LeaguesModule_ClaimRewards{New<SeasonEndInfo>()}, "92c097" + Times(7, "00"));
    ExpectBytes(ProcessCommandsBatchRequest(), "96c0c00000c2c0");
    ExpectBytes(FriendsClient::RoomLeaveKickEventMessage{FriendsClient::FriendEvent::RoomLeave, 5, QuvId(7)},
                "94cc8fc00507");

    namespace Plugin = VelkarisPlugin::DataTypes;
    // A message is told by the position of its filled member: 14 nils, the Reconnected record and
    // 8 nils add up to 0x17 = 23.
    ExpectBytes(Plugin::PhotonClientMessage{.Reconnected = New<Plugin::Reconnected>({-1})},
                "dc0017" + Times(14, "c0") + "92c0ff" + Times(8, "c0"));
    ExpectBytes(Plugin::PhotonServerMessage{.StartMatch = New<Plugin::StartMatch>(), .SequenceNo = 5},
                "dc0018" + Times(5, "c0") + "90" + Times(9, "c0") + "05" + Times(8, "c0"));
}

TEST(RecordsTest, ItemsKeepTheirKind) {
    auto torpedo = New<ConsumableModuleItem>();
    torpedo->SerialId = 7;
    torpedo->ItemClass = ItemClass::ConsumableModule;
    torpedo->ItemId = "m";
    // Where several kinds are possible, an item is wrapped in a pair of kind number and body: 92
    // 02, then 93 07 02 a16d. A null item is a bare c0 without the pair.
    ExpectBytes(List<Ref<Item>>{torpedo, nullptr}, "92"
                                                   "92029307"
                                                   "02a16d"
                                                   "c0");
    ExpectBytes(Ref<ConsumableModuleItem>(torpedo), "930702a16d"); // bare where only one kind fits
    // An unknown kind becomes null instead of an error, but a wrapper with three elements instead
    // of two is refused.
    EXPECT_FALSE(ReadHex<Ref<Item>>("9205930702a16d"));            // a kind of the future
    EXPECT_EQ(ErrorOf<Ref<Item>>("9302c0c0"), "Invalid Union data was detected. Type:global::S.Item");
}

TEST(RecordsTest, ReadsShorterAndLongerArrays) {
    EXPECT_TRUE(ReadHex<UserProfile>("93c0c003").ModulesDict.IsNull()); // not the empty map of a new profile
    EXPECT_EQ(ReadHex<TutorialState>("9400"
                                     "00c290")
                  .Version,
              0);
    EXPECT_TRUE(ReadHex<QuestModuleState>("9190").QuestStats == nullptr);
    EXPECT_EQ(ReadHex<QuestState>("98a17100c2c20005c0c0").Id, "q"); // whatever stands at an empty key
    // The element after the serial id is a map of two pairs, and the reader has to step over it as
    // a whole.
    EXPECT_EQ(ReadHex<S::BasesModule_SellBoat>("94c0a1610582c0c00102").serialId, 5);
    EXPECT_NO_THROW(ReadHex<PromoModuleState>("9301a178c0"));
    EXPECT_EQ(ReadHex<S::RouletteModule_OpenBox>("92c0a161").free, false);
    // Peers of the battle plug-in and of the friends service may leave out what they do not change.
    EXPECT_FALSE(ReadHex<VelkarisPlugin::DataTypes::RequestBots>("90").BotDatas.IsNull());
}

TEST(RecordsTest, RefusesWhatDoesNotFit) {
    EXPECT_EQ(ErrorOf<ColorAmount>("c0"), "typecode is null, struct not supported");
    // The nil sits in a list inside the record here, so the rule holds for nested structs too.
    EXPECT_EQ(ErrorOf<CustomizationModuleState>("92c091c0"), "typecode is null, struct not supported");
    EXPECT_EQ(ErrorOf<uint32_t>("d0df"), "code is invalid. code:208 format:int 8");
    // The code decides and not the value: 1 would fit, but it arrives as uint 64.
    EXPECT_EQ(ErrorOf<int32_t>("cf0000000000000001"), "code is invalid. code:207 format:uint 64");
    EXPECT_EQ(ErrorOf<float>("cb0000000000000000"), "code is invalid. code:203 format:float 64");
    EXPECT_EQ(ReadHex<float>("03"), 3.0f);
    EXPECT_EQ(ErrorOf<Bytes>("a161"), "code is invalid. code:161 format:fixstr");
    EXPECT_EQ((ErrorOf<std::pair<String, int64_t>>("93a1610505")), "Invalid KeyValuePair format.");
    EXPECT_EQ(ErrorOf<Guid>("a161"), "Invalid Guid Pattern.");
    // The extension type is 1 here, while timestamps carry type -1, written ff.
    EXPECT_EQ(ErrorOf<DateTime>("d60100000000"), "typeCode is invalid. typeCode:1");
    EXPECT_NE((ErrorOf<Map<String, int32_t>>("82a16101a16102")), ""); // a key twice
    // The header promises 4294967295 elements and no byte follows, so the count must not be
    // believed before the input was looked at.
    EXPECT_NE(ErrorOf<List<int32_t>>("ddffffffff"), "");              // more than the bytes can hold
    EXPECT_NE(ErrorOf<String>("dbffffffff61"), "");
    EXPECT_NE(ErrorOf<SyncTime>(Times(100, "91") + "c0"), ""); // nested without end
}

TEST(RecordsTest, CommandsHaveTheirIds) {
    std::set<uint32_t> ids;
    for (const CommandIdRow& row : AllCommands()) {
        const char* name = row.type->item->record->name;
        EXPECT_EQ(static_cast<uint32_t>(CommandCode::CodeByName(name)), row.id) << name;
        ids.insert(row.id);
    }
    // The set drops duplicates, so the sizes agree only if no two commands share an id.
    EXPECT_EQ(ids.size(), AllCommands().size());
    EXPECT_EQ(CommandCode::CodeByName(""), 0);
}

namespace {

// Puts the commands behind the records in one list. The pointers refer to the descriptors in those
// tables, and the fuzzing test uses positions in this list to pair documents with types.
std::vector<const record::Type*> EveryType() {
    auto types = AllRecords();
    for (const CommandIdRow& row : AllCommands()) types.push_back(row.type);
    return types;
}

} // namespace

TEST(RecordsTest, EveryRecordSurvivesWritingAndReading) {
    RecordGenerator generator(1);
    for (const record::Type* type : EveryType()) {
        for (int i = 0; i < 10; ++i) {
            Ref<int> made, read, copied, fromJson; // every Ref has the same shape
            generator.Fill(*type, &made);
            // These bytes are the yardstick for the three copies below, so the records need no
            // comparison of their own.
            Bytes bytes = MessagePack::WriteValue(*type, &made);
            MessagePack::ReadValue(*type, bytes.Span(), &read);
            record::CopyValue(*type, &made, &copied);
            // Even rounds write indented JSON and odd ones compact JSON, so both forms are read
            // back for each type.
            Json::ReadValue(*type, Json::WriteValue(*type, &made, {.indented = i % 2 == 0}), &fromJson,
                            Json::Rules::Plain);
            for (const Ref<int>& other : {read, copied, fromJson})
                ASSERT_EQ(MessagePack::WriteValue(*type, &other), bytes) << type->item->record->FullName();
        }
    }
}

// Whatever arrives is read or refused, and what was read can be written. RECORDS_FUZZ_SECONDS makes a longer run.
TEST(RecordsTest, ReadingIsSafeAgainstAnything) {
    // A value of 60 gives 60000 ms; without the variable the run takes 500 ms. Text that is no
    // number counts as 0, and then the counts at the end fail.
    const char* seconds = std::getenv("RECORDS_FUZZ_SECONDS");
    auto end = std::chrono::steady_clock::now() + std::chrono::milliseconds(seconds ? std::atoi(seconds) * 1000 : 500);
    auto types = EveryType();
    RecordGenerator generator(seconds ? std::random_device()() : 2);
    // Each document stays at the index of its type and keeps its changes between rounds, so damage
    // piles up until fresh() replaces it.
    std::vector<std::vector<uint8_t>> documents(types.size());
    auto fresh = [&](size_t i) {
        Ref<int> made;
        generator.Fill(*types[i], &made);
        documents[i] = MessagePack::WriteValue(*types[i], &made).Std();
    };
    for (size_t i = 0; i < types.size(); ++i) fresh(i);

    constexpr uint8_t Codes[] = {0x00, 0x7f, 0x80, 0x8f, 0x90, 0x9f, 0xa0, 0xbf, 0xc0, 0xc4, 0xc6, 0xc7,
                                 0xc9, 0xca, 0xcf, 0xd3, 0xd6, 0xd9, 0xdb, 0xdc, 0xdd, 0xde, 0xdf, 0xff};
    int read = 0, refused = 0;
    while (std::chrono::steady_clock::now() < end) {
        size_t i = static_cast<size_t>(generator.Below(static_cast<int>(types.size())));
        auto& document = documents[i];
        if (document.empty() || generator.Below(20) == 0) fresh(i);
        for (int changes = 1 + generator.Below(3); changes > 0 && !document.empty(); --changes) {
            // Taken anew for each change, because erase and insert invalidate iterators.
            auto at = document.begin() + generator.Below(static_cast<int>(document.size()));
            switch (generator.Below(5)) {
            case 0: *at = static_cast<uint8_t>(generator.Below(256)); break;
            case 1: *at = Codes[generator.Below(sizeof Codes)]; break;
            case 2: document.erase(at); break;
            case 3: document.insert(at, Codes[generator.Below(sizeof Codes)]); break;
            // Removes a run that starts at the chosen place and stops short of the end; the run
            // may be empty.
            default: document.erase(at, at + generator.Below(static_cast<int>(document.end() - at)));
            }
        }
        // About one round in ten reads the document as a type drawn at random, usually not its
        // own.
        const record::Type& type =
            *types[generator.Below(10) ? i : static_cast<size_t>(generator.Below(static_cast<int>(types.size())))];
        Ref<int> result, again;
        try {
            // Only FormatError counts as a refusal. Any other exception leaves the loop and fails
            // the test.
            MessagePack::ReadValue(type, document, &result);
        } catch (const FormatError&) {
            ++refused;
            continue;
        }
        ++read;
        // The first writing may differ from the document, which can hold longer number forms or
        // surplus elements. From then on the bytes must no longer change, so the second writing is
        // compared with the first.
        Bytes written = MessagePack::WriteValue(type, &result);
        MessagePack::ReadValue(type, written.Span(), &again);
        ASSERT_EQ(MessagePack::WriteValue(type, &again), written);
        Json::WriteValue(type, &result, {});
    }
    // Guards against a run that proves nothing because almost all documents were refused, or
    // almost none.
    EXPECT_GT(read, 100);
    EXPECT_GT(refused, 100);
}
