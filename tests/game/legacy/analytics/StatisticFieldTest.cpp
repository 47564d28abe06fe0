// A label of an older profile.
#include "engine/core/Headless.h"
#include "engine/templates/Templates.h"
#include "engine/ui/widgets/Text.h"
#include "game/analytics/StatisticTracker.h"

#include <gtest/gtest.h>

namespace statisticField {

TEST(StatisticField, ShowsWholeKillsPerDeath) {
    engine::Headless app;
    auto tracker = engine::Object::Create("Tracker")->Add<StatisticTracker>();
    auto field = engine::Templates::FromText(
        R"(<object name="Field" rect="stretch"><Text/><StatisticField type="KD" valueText="#"/></object>)");
    // Whole numbers only: 7 / 2 shows 3. Without deaths the kills stand alone, so 5 and 0 show 5,
    // and 12345 is cut to its first four digits.
    for (auto [kills, deaths, text] : {std::tuple{7, 2, "3"}, {5, 0, "5"}, {12345, 1, "1234"}}) {
        for (auto [counter, value] : {std::pair{"KILLS", kills}, {"DEATHS", deaths}}) {
            // One tracker serves all three cases, so the counters are emptied first. The field is
            // copied after both are filled and thus starts with the present values.
            tracker->GetLabel(counter).Reset();
            tracker->AddStatisticValue(counter, value);
        }
        EXPECT_EQ(field->Copy()->Find<engine::Text>()->GetText(), text);
    }
}

} // namespace statisticField
