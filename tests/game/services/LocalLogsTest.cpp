/*
 * Checks the two places where log messages are kept: a journal in memory that merges repeats and
 * serves filtered pages, and a file per category that gets its text when Dump() is called. The
 * journal of the first part is shared by the whole program, so it is cleared before anything is
 * counted.
 */
#include "engine/core/Headless.h"
#include "engine/platform/Files.h"
#include "game/services/log/CategoryLogFile.h"
#include "game/services/log/LogJournal.h"
#include "tests/ExpectError.h"

#include <fstream>
#include <gtest/gtest.h>

TEST(LogJournal, CountsRepeatsFromOnePlaceAndPagesAFilteredView) {
    using Log::Category, Log::Level;
    engine::Headless app;
    Log::Journal& journal = Log::Instance();
    journal.Clear();
    volatile int times = 2; // keeps the loop from being unrolled into two callers
    for (int i = 0; i < times; i++) Log::Normal("Joined", Category::Network);
    Log::Normal("Joined", Category::Network);
    ASSERT_EQ(journal.Count(), 2) << "the third came from another place";
    EXPECT_EQ(journal.GetAllLogs()[0].occurances, 2);

    Log::Trivial("joined quietly", Category::Network);
    Log::RecordNoTime(Category::GUI, Level::Critical, "rejoined");
    LogUtils::LogCat("joined the console", Level::Critical);
    LogUtils::LogCatNoTime("joined, but is not recorded", Category::GUI, Level::Critical);
    // The text is matched without regard to case and anywhere in the message, so both Joined
    // entries and rejoined are left, while the quiet one is below the level. Pages run from the
    // newest entry to the oldest, and a start beyond the end still gives the last entries.
    EXPECT_EQ(journal.FilterLogs(Category::Network | Category::GUI, Level::Normal, "JOINED"), 3);
    EXPECT_EQ(journal.GetRange(0, 2).front().message, "rejoined");
    EXPECT_EQ(journal.GetRange(9, 2).back().occurances, 2);
    EXPECT_EQ((Log::LogMessage{1.5f, 30, Category::AI, Level::Minor, "a \"b\""}.ToCSV()),
              "1.50,30,AI,Minor,\"a 'b'\",\"\"");

    Log::Journal full;
    int heard = 0;
    full.SetListener([&] { heard++; });
    // Records one message more than the queue holds, so 0 drops out and 1 becomes the oldest. The
    // listener is told once for the whole run, not for each message.
    for (size_t i = 0; i <= Log::Journal::messageQueueSize; i++) full.Record({.message = Format("{}", i)});
    EXPECT_EQ(full.GetAllLogs().front().message, "1");
    EXPECT_EQ(heard, 1);
}

TEST(CategoryLogFile, KeepsItsTextUntilThereIsAFolderForIt) {
    engine::Headless app;
    CategoryLogFile log("Rooms");
    log.Dump();
    EXPECT_FALSE(std::filesystem::exists(log.GetPathToLogFolder().Std()));

    log.Data().WriteLine("joined");
    // A file with the folder's name makes the dump fail. The text has to survive that and then
    // appear in the file exactly once.
    engine::Files::Write("Logs", std::string_view("a file in the folder's place"));
    ExpectError("Can't dump log: ");
    log.Dump();
    engine::Files::Delete("Logs");
    log.Dump();
    std::ifstream file(std::filesystem::directory_iterator(log.GetPathToLogFolder().Std())->path());
    EXPECT_EQ(std::string(std::istreambuf_iterator<char>(file), {}),
              "Frame      | Time       | Message\n-----------|------------|------------\n\njoined\n");
    EXPECT_TRUE(log.Data().IsEmpty());
}
