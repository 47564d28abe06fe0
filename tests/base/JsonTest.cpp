/*
 * Checks JSON in two uses: reading the loosely typed cells of tables, and the Serializer's text
 * mode, in which a record must come back as it was written. The first test reads Row under lenient
 * and strict rules and compares values or error texts. The second sends a Letter through text
 * twice and compares the two texts, so the Serializer has to be in text mode for all of these
 * calls.
 */
#include "base/Json.h"

#include "base/Serializer.h"

#include <gtest/gtest.h>

ENUM(jsontest, Colour, Red = 2, Green, None = -1)
RECORD(jsontest, Thing, (0, Name, String))
RECORD_FROM(Thing, jsontest, Ball, (1, Size, float))
RECORD_FROM(Thing, jsontest, Box, (1, Content, List<String>))
UNION(jsontest::Thing, jsontest::Ball, jsontest::Box)
RECORD(jsontest, Row, (NoKey, Id, String), (NoKey, Count, int32_t), (NoKey, Weight, float), (NoKey, Shade, Colour),
       (NoKey, Open, bool))
RECORD(jsontest, Letter, (0, Time, DateTime), (1, Shade, Colour), (2, Code, Masked<String>),
       (3, Inside, Document<Bytes>), (4, Things, List<Ref<Thing>>), (5, Counts, Map<Colour, int64_t>),
       (6, Price, Decimal))

namespace jsontest {

TEST(JsonTest, ReadsCellsOfTables) {
    auto read = [](std::string_view text, Json::Rules rules = Json::Rules::Table) {
        return Json::Read<Row>(text, rules);
    };
    Row full = read(R"({"Id": 5, "Count": "12", "Weight": "1.5", "Shade": "Green", "Open": "TRUE"})");
    EXPECT_EQ(full.Id, "5");
    EXPECT_EQ(full.Count, 12);
    EXPECT_EQ(full.Weight, 1.5f);
    EXPECT_EQ(full.Shade, Colour::Green);
    EXPECT_TRUE(full.Open);
    // Null and empty cells become the empty text, zero or the default of the enumeration. The
    // unknown column Other is passed over under these rules, while StrictTable below refuses one.
    Row empty = read(R"({"Id": null, "Count": "", "Weight": "", "Shade": "", "Other": 1})");
    EXPECT_EQ(empty.Id, "");
    EXPECT_EQ(empty.Count, 0);
    EXPECT_EQ(empty.Shade, Colour::Red); // the lowest, with negative ones last

    auto error = [&](std::string_view text) {
        try {
            Json::Read<List<Ref<Row>>>(text, Json::Rules::StrictTable);
            return std::string();
        } catch (const FormatError& e) {
            return std::string(e.what());
        }
    };
    // The path counts rows from 0: the empty first row is accepted, and the error names the
    // second.
    EXPECT_EQ(error(R"([{}, {"Count": "many"}])"), "[1].Count: expected a whole number, found \"many\"");
    // One more than the greatest int32_t is refused, not wrapped round.
    EXPECT_EQ(error(R"([{"Count": 2147483648}])"), "[0].Count: expected a whole number, found 2147483648");
    EXPECT_EQ(error(R"([{"Count": null}])"), "[0].Count: expected a whole number, found null");
    EXPECT_EQ(error(R"([{"Shade": "Blue"}])"), "[0].Shade: expected a name of the enumeration, found \"Blue\"");
    EXPECT_EQ(error(R"([{"Cuont": 1}])"), "[0].Cuont: expected no such column, found 1");
    EXPECT_NE(error("[{"), "");
    // Nesting this deep has to end in a FormatError, as the lambda catches nothing else.
    EXPECT_NE(error(std::string(10000, '[')), "");
}

TEST(JsonTest, TextModeGivesBackWhatWasWritten) {
    auto ball = New<Ball>();
    ball->Name = "b";
    ball->Size = 0.1f;
    auto box = New<Box>();
    box->Content = {"x", nullptr};
    // Values at the edges: 9 has no name in Colour, Code needs escapes, a null stands between two
    // subtypes, and the last zero of 1.50 must survive.
    Letter letter{.Time = DateTime(2024, 1, 2, 3, 4, 5, DateTime::Zone::Utc),
                  .Shade = Colour(9),
                  .Code = "secret \"1\"\n",
                  .Things = {ball, nullptr, box},
                  .Counts = {{Colour::Green, -5}},
                  .Price = Decimal::Parse("1.50")};

    Serializer::SetTextMode();
    letter.Inside = Serializer::Serialize(Thing{"inner"});
    Bytes text = Serializer::Serialize(letter);
    Letter read = Serializer::Deserialize<Letter>(text);
    Bytes again = Serializer::Serialize(read);
    Thing inner = Serializer::Deserialize<Thing>(read.Inside);
    // The mode belongs to the Serializer and would outlast this test.
    Serializer::SetBinaryMode();

    // Equal texts cover all written fields at once, with no need to compare records or what their
    // Refs point to.
    EXPECT_EQ(text.Text(), again.Text());
    EXPECT_EQ(inner.Name, "inner");
    EXPECT_EQ(read.Things[2].As<Box>()->Content[0], "x");
    EXPECT_EQ(read.Price.ToString(), "1.50");
    EXPECT_NE(text.Text().find("\"$type\": \"jsontest.Ball\""), std::string_view::npos);
    EXPECT_FALSE(Json::Write(letter, {.readable = true}).Contains("secret"));
}

} // namespace jsontest
