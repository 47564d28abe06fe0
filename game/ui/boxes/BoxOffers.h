// What the screens that offer boxes have in common: a box's name, buttons priced in keys, and what is said without
// keys.
#pragma once

#include "base/String.h"

#include <functional>

namespace Keldrath {
class UIColorButton;
class UIColorButtonPrice;
} // namespace Keldrath

namespace BoxOffers {

inline constexpr int PACK_OF_BOXES_AMOUNT = 10;

// The key of a box's name; `isKind` says whether the id stands for "ultra", "advanced" or "epic".
String TitleKey(const String& id, const std::function<bool(const char*)>& isKind);
void SetClick(Keldrath::UIColorButton& button, std::function<void()> action); // its only one, for any number of clicks
// "10 more" in yellow, or in red a button that says where keys come from.
void OfferMore(Keldrath::UIColorButtonPrice& button, int boxes, int keys, bool isAffordable,
               std::function<void()> open);
void Tell(const String& captionKey, const String& descriptionKey); // a message box with "OK"
void OpenKeysShop();
void CountOpening(); // for the quests

} // namespace BoxOffers
