/*
 * Holds the shared helpers of the friends and party screens: names, badges, message boxes and
 * short times. Tell and Ask both start from BoxOf, which looks up the texts and puts in the
 * detail.
 */
#include "game/ui/friends/FriendsUi.h"

#include "engine/text/Markup.h"
#include "game/kit/framework/MessageBoxScreen.h"
#include "game/kit/players/UiPlayerInfoItem.h"

namespace FriendsUi {

String NameOf(const FriendsClient::FriendBase& player) {
    // A profile may be missing or have an empty nick; the id stands in for both.
    return player.Profile && !player.Profile->Nick.IsNullOrEmpty() ? player.Profile->Nick : player.Id.ToString();
}

void ShowPlayer(UiPlayerInfoItem& badge, const FriendsClient::FriendBase& player) {
    if (player.Profile)
        badge.SetData(player.Profile, false, true);
    else
        badge.SetData(NameOf(player), 1, false, true);
}

static Keldrath::MessageBoxDef BoxOf(const BoxTexts& texts, std::function<void()> ok) {
    Service<ILocalization> localization;
    // The detail can be a player's name, so it goes in as literal text and any markup in it is not
    // applied.
    return {.Caption = localization->Get(texts.caption),
            .Description = localization->Format(texts.description, {engine::Markup::Literal(texts.detail.View())}),
            .ButtonALabel = localization->Get("OK"),
            .ButtonAAction = std::move(ok)};
}

void Tell(const BoxTexts& texts, std::function<void()> then) {
    Keldrath::MessageBoxScreen::Show(BoxOf(texts, std::move(then)));
}

Ref<Keldrath::MessageBoxScreen> Ask(const BoxTexts& texts, std::function<void()> yes, std::function<void()> no) {
    Keldrath::MessageBoxDef box = BoxOf(texts, std::move(yes));
    box.ButtonBLabel = Service<ILocalization>()->Get("None");
    box.ButtonBAction = std::move(no);
    // Hands the box back, so the caller can keep hold of it while the question is open.
    return Keldrath::MessageBoxScreen::Show(box);
}

// Parts of a unit are dropped: 90 minutes become 1 hour, with a unit of 3600 seconds. Exactly 60
// seconds already count as 1 minute, and less than a second gives 0 seconds.
ShortTime InLargestUnit(TimeSpan span, const UnitKeys& keys) {
    auto in = [&](int64_t unit, const char* key) {
        return ShortTime{Service<ILocalization>()->Format(key, {Format("{}", span.Ticks / unit)}),
                         static_cast<float>(unit / TimeSpan::TicksPerSecond)};
    };
    if (span.Ticks >= TimeSpan::TicksPerDay) return in(TimeSpan::TicksPerDay, keys.days);
    if (span.Ticks >= TimeSpan::TicksPerHour) return in(TimeSpan::TicksPerHour, keys.hours);
    if (span.Ticks >= TimeSpan::TicksPerMinute) return in(TimeSpan::TicksPerMinute, keys.minutes);
    return in(TimeSpan::TicksPerSecond, keys.seconds);
}

} // namespace FriendsUi
