// What the game adds to the driver:
//
//     skip HOURS        moves the calendar of the game and of its own servers on
#include "base/Clock.h"
#include "engine/core/Frame.h"
#include "engine/drive/Wanderer.h"
#include "game/core/Utilities.h"
#include "game/services/gameserver/SharedTime.h"
#include "game/services/texts/LocalizationData.h"
#include "game/start/Launch.h"

namespace gameSteps {

using engine::Driver;

static const engine::DriveStep skip("skip", [](engine::DriveWords& words) {
    return [hours = static_cast<double>(words.Seconds())](Driver& driver) {
        if (!Launch::HasOwnServers()) throw Error("only the game's own servers can skip time");
        Clock::Skip(TimeSpan(std::llround(hours * TimeSpan::TicksPerHour)));
        driver.NextFrame();
        // An answer that was under way has just brought the time from before.
        if (auto time = ContainerHolder::Get().Resolve<SharedTime>()) time->RequestSync();
        driver.Advance(0.2f);
    };
});

static std::set<std::string> keysWithoutText;

// "Minnow" may be a text without a row; "boat_name" and "BoatName" are none.
static bool LooksLikeKey(std::string_view text) {
    auto isJoint = [](unsigned char a, unsigned char b) { return b == '_' || (std::islower(a) && std::isupper(b)); };
    return text.find(' ') == text.npos && std::ranges::adjacent_find(text, isJoint) != text.end();
}

static bool IsTextKey(const String& text) {
    if (!LooksLikeKey(text.View())) return false;
    bool wasAskedFor = keysWithoutText.contains(text.Std());
    bool isTranslatable = ContainerHolder::Get().Resolve<ILocalization>()->Get(text) != text;
    if (!wasAskedFor) keysWithoutText.erase(text.Std()); // only this test has asked
    return wasAskedFor || isTranslatable;
}

static void TeachWanderer() {
    engine::Wanderer::MayOfferNothing = [] { return Utilities::IsBattleScene; };
    engine::Wanderer::IsTextKey = &IsTextKey;
    LocalizationData::OnMissingKey = [](const String& key) {
        if (LooksLikeKey(key.View())) keysWithoutText.insert(key.Std());
    };
}

static const engine::AppPart part("steps of the game", &TeachWanderer, [] { keysWithoutText.clear(); });

} // namespace gameSteps
