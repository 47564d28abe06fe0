/*
 * Writes saves through the two kinds of storage, spoils some of them, and checks what the next
 * opening or the next client finds. CommandNumber and ProfileOf give the same value for the same
 * arguments, so a test compares what was loaded with one made afresh. Tests of a single storage
 * open it directly; those of the move from old files to the database call WriteOldSaves and then
 * make a TestClient, which does the moving. File names are fixed, so each test starts an
 * engine::Headless before it touches any.
 */
#include "base/MessagePack.h"
#include "engine/core/Headless.h"
#include "engine/platform/Files.h"
#include "engine/platform/Preferences.h"
#include "game/services/log/ServerLog.h"
#include "game/services/storage/FileSystemStorage.h"
#include "game/services/storage/SQLiteStorage.h"
#include "sharedlogic/engine/DefaultStateFactory.h"
#include "tests/ExpectError.h"
#include "tests/FullDisk.h"
#include "tests/KeptAside.h"
#include "tests/game/services/TestClient.h"

#include <SQLiteCpp/SQLiteCpp.h>
#include <fstream>
#include <gtest/gtest.h>

using engine::Files::Exists;

namespace {

// The text is one letter 200 times, chosen by the serial: 57 % 20 is 17 and gives 'r'.
// SharedLogicCrc has its top bit set and Timestamp needs more than 32 bits, so a storage that
// narrowed either would fail the comparisons.
SaveSystem::Command CommandNumber(int32_t serial, std::optional<int32_t> hash = {}) {
    return {.SerialNumber = serial,
            .SerializedCommandData = Bytes(std::string_view(std::string(200, 'a' + char(serial % 20)))),
            .SharedLogicCrc = 0xfffffff0,
            .DefinitionsVersion = 7,
            .Hash = hash,
            .Timestamp = 638'000'000'000'000'000 + serial};
}
std::vector<int32_t> SerialsOf(const IStorage& storage) {
    std::vector<int32_t> serials;
    for (const auto& command : storage.GetCommands(INT32_MIN, INT32_MAX)) serials.push_back(command.SerialNumber);
    return serials;
}
Bytes ProfileOf(const char* id) { return MessagePack::Write(DefaultStateFactory::MakeDefaultState(Guid::Parse(id))); }
constexpr const char* SomeId = "00112233-4455-6677-8899-aabbccddeeff";

TEST(SQLiteStorage, KeepsCommandsProfileAndTexts) {
    engine::Headless app;
    Log::SetConsole(false);
    {
        auto storage = SQLiteStorage::Storage::MakeDefaultStorage();
        EXPECT_TRUE(storage->IsStorageEmpty());
        EXPECT_EQ(storage->FirstCommandSerial(), 0);
        EXPECT_EQ(storage->RemoveCommandsRange(0, 0), 0);
        // Just the last one has a hash, and it is 0, which must come back as a value and not as a
        // missing one.
        for (int32_t serial = 3; serial <= 9; serial++)
            storage->AddCommand(CommandNumber(serial, serial == 9 ? std::optional(0) : std::nullopt));
        // 5, 6 and 7 go, as both ends count, and 3, 4, 8 and 9 stay.
        EXPECT_EQ(storage->RemoveCommandsRange(5, 7), 3);
        storage->SetUserProfile(Bytes("old"));
        storage->SetUserProfile(Bytes("new"));
        // The apostrophe would end a text that was pasted into SQL in quotes.
        storage->SetString("PlayerId", "it's me");
    }
    auto storage = SQLiteStorage::Storage::MakeDefaultStorage(); // opened anew
    EXPECT_EQ(SerialsOf(*storage), (std::vector{3, 4, 8, 9}));
    EXPECT_EQ(storage->GetCommands(8, 9)[0], CommandNumber(8));
    EXPECT_EQ(storage->GetCommands(8, 9)[1], CommandNumber(9, 0));
    EXPECT_EQ(storage->UserProfile().Text(), "new");
    EXPECT_EQ(storage->GetString("PlayerId", ""), "it's me");
    EXPECT_EQ(storage->GetString("other", "default"), "default");
}

TEST(SQLiteStorage, WritesATransactionWholeOrNotAtAll) {
    ExpectError("UNIQUE constraint");
    engine::Headless app;
    Log::SetConsole(false);
    auto storage = SQLiteStorage::Storage::MakeDefaultStorage();
    storage->AddCommand(CommandNumber(2));
    storage->BeginTransaction();
    // Transactions do not nest: the second start throws, and the first stays open for the commands
    // below.
    EXPECT_THROW(storage->BeginTransaction(), Error);
    storage->AddCommand(CommandNumber(1));
    storage->AddCommand(CommandNumber(2)); // there already
    storage->AddCommand(CommandNumber(3));
    storage->SetUserProfile(Bytes("never"));
    // The clash comes to light as the false from Commit, and 1, 3 and the profile are gone with
    // it.
    EXPECT_FALSE(storage->Commit());
    EXPECT_EQ(SerialsOf(*storage), std::vector{2});
    // Command 2 is still there, so empty means here that no profile is stored.
    EXPECT_TRUE(storage->IsStorageEmpty());

    storage->BeginTransaction(); // and the next one works
    storage->AddCommand(CommandNumber(3));
    EXPECT_TRUE(storage->Commit());
    EXPECT_EQ(SerialsOf(*storage), (std::vector{2, 3}));
}

TEST(SQLiteStorage, ADiskThatIsFullAtTheCommitIsNoticed) {
    ExpectError("disk is full");
    engine::Headless app;
    Log::SetConsole(false);
    auto storage = SQLiteStorage::Storage::MakeDefaultStorage();
    // Run twice with the same serial: had the failed attempt left its row behind, the second would
    // break the unique key.
    auto save = [&] {
        storage->BeginTransaction();
        storage->AddCommand(CommandNumber(1));
        storage->SetUserProfile(Bytes("bought"));
        return storage->Commit();
    };
    {
        FullDisk full;
        EXPECT_FALSE(save());
    }
    EXPECT_TRUE(save()) << "with room again";
    EXPECT_EQ(SerialsOf(*storage), std::vector{1});
}

TEST(SQLiteStorage, TakesATableOfAnotherLayout) {
    engine::Headless app;
    Log::SetConsole(false);
    // The temporary closes the database at the end of the statement, before the storage opens it.
    // The table has its columns in another order, one that is unknown, and none for the CRC, the
    // definitions' version or the hash; the equality below shows that those are kept all the same.
    SQLite::Database(engine::Files::Path("database.sqlite").Std(), SQLite::OPEN_READWRITE | SQLite::OPEN_CREATE)
        .exec("create table Command (Timestamp bigint, SerialNumber integer primary key not null, OfTheFuture blob, "
              "SerializedCommandData blob)");
    auto storage = SQLiteStorage::Storage::MakeDefaultStorage();
    storage->AddCommand(CommandNumber(1, 5));
    EXPECT_EQ(storage->GetCommands(1, 1)[0], CommandNumber(1, 5));
}

// The saves of older versions, as their own code wrote them.
void WriteOldSaves(int commands) {
    FileSystemStorage::Storage old;
    old.SetUserProfile(ProfileOf(SomeId));
    old.SetUserProfile(ProfileOf(SomeId)); // so that there is a backup
    for (int32_t serial = 1; serial <= commands; serial++) old.AddCommand(CommandNumber(serial, serial * 10));
    old.SetString("PlayerId", SomeId);
}

TEST(FileSystemStorage, DropsLeadingCommandsOnlyUpToOneThatItHas) {
    ExpectError("Can't find command with serialTo = 9");
    engine::Headless app;
    Log::SetConsole(false);
    WriteOldSaves(5);
    // The first pair removes 1 to 3. The second ends at 9, which is not there, so it removes
    // nothing, not even 4 and 5; hence both rounds expect the same rest.
    for (auto [from, to] : {std::pair(1, 3), {4, 9}}) {
        FileSystemStorage::Storage().RemoveCommandsRange(from, to);
        EXPECT_EQ(SerialsOf(FileSystemStorage::Storage()), (std::vector{4, 5}));
    }
}

TEST(StorageInitializer, MovesOldSavesOnce) {
    ExpectError("cut off");
    engine::Headless app;
    Log::SetConsole(false);
    WriteOldSaves(100); // far more than fit into the first ten kilobytes
    engine::Files::Append(FileSystemStorage::Storage::CommandsFile, "cut"); // the game ended while it wrote
    {
        TestClient client;
        auto storage = client.Services->Resolve<IStorage>();
        EXPECT_EQ(storage->UserProfile(), ProfileOf(SomeId));
        ASSERT_EQ(SerialsOf(*storage).size(), 100u);
        EXPECT_EQ(storage->GetCommands(57, 57)[0], CommandNumber(57, 570));
        EXPECT_EQ(client.Queue->PlayerId().ToString(), SomeId);
        // Emptied so that a second move would show: the old files still lie there with their 100
        // commands.
        storage->RemoveCommandsRange(1, 100);
    }
    TestClient client;
    EXPECT_FALSE(client.Services->Resolve<IStorage>()->IsHaveAnyCommands()) << "moved again";
    EXPECT_TRUE(Exists(FileSystemStorage::Storage::ProfileFile));
    FileSystemStorage::Storage::RemoveCachedFiles();
    EXPECT_TRUE(FileSystemStorage::Storage().IsStorageEmpty());
}

TEST(StorageInitializer, SavesWhatIsLeftOfDamagedOldSaves) {
    ExpectError("wrong CRC");
    engine::Headless app;
    Log::SetConsole(false);
    WriteOldSaves(5);
    engine::Files::Write(FileSystemStorage::Storage::ProfileFile, "scrambled");
    Bytes log = engine::Files::Read(FileSystemStorage::Storage::CommandsFile);
    log[int64_t(log.Size()) * 7 / 10]++; // in the fourth
    engine::Files::Write(FileSystemStorage::Storage::CommandsFile, log.Span());
    TestClient client;
    auto storage = client.Services->Resolve<IStorage>();
    EXPECT_EQ(storage->UserProfile(), ProfileOf(SomeId)) << "the backup";
    // The fifth is whole, yet it is not taken either: nothing behind the first wrong record
    // counts.
    EXPECT_EQ(SerialsOf(*storage), (std::vector{1, 2, 3}));
    EXPECT_TRUE(Exists(FileSystemStorage::Storage::CommandsFile));
}

// Every file that the client reads at its start, filled with something else.
struct DamagedFile {
    const char* name;
    const char* file;
};
// googletest finds this by its name; otherwise it would print the bytes of the struct, pointers
// that can change from run to run.
void PrintTo(const DamagedFile& one, std::ostream* out) { *out << one.name; }
class DamagedFiles : public testing::TestWithParam<DamagedFile> {};

TEST_P(DamagedFiles, EndInAStartWithDefaults) {
    ExpectError("is damaged");
    ExpectError("wrong CRC");
    // In MessagePack 0xc1 is a byte without a meaning, and 0xdd opens an array whose length is in
    // the next four bytes: here 4,294,967,295 elements, of which none follows. A reader must not
    // make room for them unseen.
    for (const std::string& damage : {std::string(""), std::string("no such format"), std::string(5000, '\xc1'),
                                      std::string("\xdd\xff\xff\xff\xff")}) {
        engine::Headless app;
        Log::SetConsole(false);
        std::vector<std::string> errors;
        int sink = Log::AddSink([&](LogKind kind, const String& text, const String&) {
            if (kind == LogKind::Error) errors.push_back(text.Std());
        });
        engine::Files::Write(GetParam().file, damage);
        {
            TestClient client([](VelkarisConfig& config) { config.LogServerEnabled = true; });
            ServerLog::LogInfo("test", "makes the log read its file");
            ASSERT_TRUE(client.LogIn([&] { app.Frames(); }));
            app.Frames(3);
            EXPECT_FALSE(client.Services->Resolve<IStorage>()->IsStorageEmpty()) << "the new player is saved";
            EXPECT_EQ(client.Host->GetModule<ISharedLogic>()->PlayerId(), client.Host->PlayerId());
        }
        Log::RemoveSink(sink);
        if (damage.empty() && std::string_view(GetParam().file).ends_with(".sqlite"))
            continue; // an empty file is a new database
        std::ifstream kept(KeptAside(engine::App::UserFolder() / GetParam().file), std::ios::binary);
        // The damaged file must survive under another name, byte for byte. Compared inside
        // EXPECT_TRUE, a mismatch does not print thousands of raw bytes.
        EXPECT_TRUE(std::string(std::istreambuf_iterator<char>(kept), {}) == damage);
        EXPECT_TRUE(std::any_of(errors.begin(), errors.end(),
                                [](const std::string& e) { return e.find("damaged") != e.npos; }));
    }
}

INSTANTIATE_TEST_SUITE_P(, DamagedFiles,
                         testing::Values(DamagedFile{"Database", "database.sqlite"},
                                         DamagedFile{"Definitions", "definitions_mp.bin"},
                                         DamagedFile{"OldSave", "saveRealtime.bin"},
                                         DamagedFile{"UnsentLog", "serverLog.bin"}),
                         [](const auto& info) { return info.param.name; });

TEST(DamagedDatabase, StillTellsWhoThePlayerIs) {
    ExpectError("is damaged");
    engine::Headless app;
    Log::SetConsole(false);
    {
        auto storage = SQLiteStorage::Storage::MakeDefaultStorage();
        // Written before the commands, so it lies in the first half of the file, which stays
        // whole; 200 commands with 200 letters each fill more than 40,000 bytes behind it.
        storage->SetString("PlayerId", SomeId);
        for (int32_t serial = 1; serial <= 200; serial++) storage->AddCommand(CommandNumber(serial));
    }
    Bytes file = engine::Files::Read("database.sqlite");
    for (size_t i = file.Size() / 2; i < file.Size(); i++) file[int64_t(i)] = 0x55; // the commands' pages
    engine::Files::Write("database.sqlite", file.Span());
    TestClient client;
    EXPECT_EQ(client.Queue->PlayerId().ToString(), SomeId);
    EXPECT_FALSE(client.Services->Resolve<IStorage>()->IsHaveAnyCommands());
}

} // namespace
