// What the screens of friends and parties do alike: badges, rows, boxes and short times.
#pragma once

#include "engine/core/Object.h"
#include "game/net/friends/FriendsDelegate.h"

class UiPlayerInfoItem;
namespace Keldrath {
class MessageBoxScreen;
}

namespace FriendsUi {

// Who has no profile goes by the short id. The name is no markup yet.
String NameOf(const FriendsClient::FriendBase& player);
void ShowPlayer(UiPlayerInfoItem& badge, const FriendsClient::FriendBase& player);

// Copies an inactive template into a list, hands it its data, and shows it.
template <class Row, class... Data>
Ref<Row> AddRow(const engine::Object& row, engine::Object& list, const Data&... data) {
    Ref<engine::Object> copy = row.Copy({.parent = &list});
    copy->Find<Row>(engine::Own, engine::AlsoInactive)->SetData(data...);
    copy->SetActive(true);
    return copy->Find<Row>(engine::Own, engine::AlsoInactive);
}

// Boxes with "OK", and with "OK" and "No". The detail goes into the description's {0}.
struct BoxTexts {
    const char *caption, *description;
    String detail = "";
};
void Tell(const BoxTexts& texts, std::function<void()> then = {});
Ref<Keldrath::MessageBoxScreen> Ask(const BoxTexts& texts, std::function<void()> yes, std::function<void()> no = {});

// A span in its largest whole unit, and that unit in seconds: after so long it needs drawing again.
struct UnitKeys {
    const char *days, *hours, *minutes, *seconds;
};
struct ShortTime {
    String text;
    float unit;
};
ShortTime InLargestUnit(TimeSpan span, const UnitKeys& keys);
inline constexpr UnitKeys NextGiftKeys{"FriendsNextGiftDays", "FriendsNextGiftHours", "FriendsNextGiftMinutes",
                                       "FriendsNextGiftSeconds"};

} // namespace FriendsUi
