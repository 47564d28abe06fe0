/*
 * Compares Decimal, Guid, DateTime and Crc32 with results known beforehand. Texts are the main
 * measure for the first three, since Parse and ToString together show digits and format. These
 * three also get input they must refuse: TryParse then answers false, while Parse, constructors
 * and arithmetic throw.
 */
#include "base/Crc32.h"
#include "base/DateTime.h"
#include "base/Decimal.h"
#include "base/Error.h"
#include "base/Guid.h"

#include <gtest/gtest.h>

namespace {
Decimal D(std::string_view text) { return Decimal::Parse(text); }
} // namespace

TEST(DecimalTest, CalculatesExactlyAndKeepsTheScale) {
    // Text also shows the scale, which == ignores. A sum keeps the larger scale (1.50 + 2 = 3.50),
    // a product adds them (-0.5 * 0.50 = -0.250), and no result has more than 28 places. Rounding
    // sends a half to the even side, so 2.5 becomes 2.
    const std::pair<Decimal, const char*> cases[] = {
        {D("1.50"), "1.50"},
        {D("1.50") + D("2"), "3.50"},
        {D("0.1") + D("0.2") - D("0.30"), "0.00"},
        {D("-0.5") * D("0.50"), "-0.250"},
        {D("0") * D("-5"), "0"},
        {D("10") / D("4"), "2.5"},
        {D("2.00") / D("1"), "2.00"},
        {D("1") / D("3"), "0.3333333333333333333333333333"},
        {D("2") / D("3"), "0.6666666666666666666666666667"},
        {D("100") / D("0.5"), "200"},
        {D("0.0000000000000000000000000005") * D("0.1"),
         "0.0000000000000000000000000000"}, // half goes to the even side
        {D("0.0000000000000000000000000015") * D("0.1"), "0.0000000000000000000000000002"},
        {D("79228162514264337593543950335") * D("0.1"), "7922816251426433759354395033.5"},
        {Decimal(0.1f), "0.1"},
        {Decimal(1234.5678f), "1234.568"},
        {Decimal(0.15), "0.15"},
        {D("-2.5").Floor(), "-3"},
        {D("2.5").Round(), "2"},
        {D("-2.7").Truncate(), "-2"},
    };
    for (auto& [value, text] : cases) EXPECT_EQ(value.ToString(), text);
    // The conversion cuts towards zero; Floor would give -8.
    EXPECT_EQ(static_cast<int32_t>(D("-7.99")), -7);
    EXPECT_EQ(static_cast<float>(D("0.35")), 0.35f);
    EXPECT_TRUE(D("1.0") == D("1") && D("-1") < D("0.00") && D("2.01") > D("2"));
}

TEST(DecimalTest, RefusesWhatIsOutOfRange) {
    // The last text is 2^96, one more than the greatest Decimal. The others lack digits or hold
    // characters that are not accepted.
    for (const char* text : {"", "-", ".5", "1.", "1e5", " 1", "1,5", "79228162514264337593543950336"}) {
        Decimal value;
        EXPECT_FALSE(Decimal::TryParse(text, value)) << text;
    }
    EXPECT_THROW(D("79228162514264337593543950335") + D("1"), RangeError);
    EXPECT_THROW(D("1") / D("0.0"), RangeError);
    EXPECT_THROW(static_cast<int32_t>(D("2147483648")), RangeError);
}

TEST(GuidTest, KeepsItsByteOrder) {
    Guid guid = Guid::Parse("00112233-4455-6677-8899-AABBCCDDEEFF");
    // The first three groups are stored with their lowest byte first, so 00112233 becomes 33 22 11
    // 00; the last eight bytes keep the order of the text.
    const uint8_t bytes[] = {0x33, 0x22, 0x11, 0x00, 0x55, 0x44, 0x77, 0x66,
                             0x88, 0x99, 0xaa, 0xbb, 0xcc, 0xdd, 0xee, 0xff};
    EXPECT_EQ(guid.ToByteArray(), Bytes(std::span<const uint8_t>(bytes)));
    EXPECT_EQ(guid.ToString(), "00112233-4455-6677-8899-aabbccddeeff");
    EXPECT_EQ(Guid::Parse("00112233445566778899aabbccddeeff"), guid);
    // Only one separator is wrong and the length is right, so the length alone does not decide.
    EXPECT_THROW(Guid::Parse("00112233-4455-6677-8899+aabbccddeeff"), FormatError);
    EXPECT_NE(Guid::NewGuid(), Guid::NewGuid());
}

TEST(DateTimeTest, KnowsTheCalendar) {
    DateTime time(2024, 2, 29, 23, 59, 58, DateTime::Zone::Utc);
    // A tick is 100 nanoseconds, counted from the start of year 1.
    EXPECT_EQ(time.Ticks(), 638'448'479'980'000'000);
    EXPECT_EQ(time.AddSeconds(2).ToString(), "2024-03-01T00:00:00Z");
    // 2025 has no 29 February, so the day falls back to the last of the month.
    EXPECT_EQ(time.AddMonths(12).Day(), 28);
    // Days count from Sunday as 0, and this is a Thursday.
    EXPECT_EQ(time.DayOfWeek(), 4);
    EXPECT_EQ(time.DayOfYear(), 60);
    EXPECT_EQ(DateTime::FromUnixSeconds(time.UnixSeconds()), time);
    EXPECT_THROW(DateTime(2023, 2, 29), RangeError);
    EXPECT_THROW(DateTime(-1), RangeError);
    for (const char* text : {"2024-02-29T23:59:58Z", "2024-02-29T23:59:58.1234567", "0001-01-01T00:00:00"}) {
        DateTime read;
        ASSERT_TRUE(DateTime::TryParse(text, read)) << text;
        EXPECT_EQ(read.ToString(), text);
    }
    DateTime none;
    // One text has a month 13, the other goes on after a complete time.
    EXPECT_FALSE(DateTime::TryParse("2024-13-01", none) || DateTime::TryParse("2024-01-01T00:00:00 or so", none));
}

TEST(Crc32Test, GivesTheKnownValues) {
    EXPECT_EQ(Crc32::Compute(Bytes("123456789").Span()), 0xCBF43926);
    EXPECT_EQ(Crc32::Compute("BasesModule_SellBoat"), 0xD50DC162);
    EXPECT_EQ(Crc32::Compute(std::string_view()), 0u);
}
