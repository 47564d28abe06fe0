// Small things that several screens of the bases need.
#pragma once

#include "engine/core/Object.h"
#include "engine/maths/Random.h"
#include "game/kit/framework/MessageBoxDef.h"
#include "sharedlogic/layouts/FleetRecords.h"

#include <span>

namespace Keldrath::BasesUtils {

template <class T> void Shuffle(engine::Random& random, std::span<T> array) {
    for (auto n = static_cast<int>(array.size()); n > 1; n--) std::swap(array[n - 1], array[random.Range(0, n)]);
}

String ClockTime(int64_t ticks); // "HH:mm:ss": hours wrap at 24, and what is over reads 00:00:00
inline String ShortId(const String& baseId) { return baseId.Replace("BaseName", ""); }
Ref<S::SubmarineItem> FindBoat(const List<Ref<S::SubmarineItem>>& boats, int32_t serialId); // or none
void SetTutorialTag(engine::Object& object, const String& tag, bool on);

// Message boxes that the back key closes too. `Tell` takes the keys of its texts.
void Tell(const char* caption, const char* description, const char* button = "SaveConflictOK");
void ShowBox(MessageBoxDef def);
// The box for a price that the player cannot pay, by its keys. Its second button leads to that tab of the shop.
struct ShopOffer {
    const char *caption, *description, *refuse, *accept, *tabName;
};
void OfferShop(const ShopOffer& offer);

// Says when a number is another than last time, so that a label is written only then.
class Changed {
public:
    bool operator()(int64_t value) { return std::exchange(_last, value) != value; }

private:
    int64_t _last = INT64_MIN;
};

} // namespace Keldrath::BasesUtils
