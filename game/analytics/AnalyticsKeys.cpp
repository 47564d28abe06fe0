/*
 * Loads the keys once, at the first call of Shipped, and falls back to an object with the default
 * keys without the asset.
 */
#include "game/analytics/AnalyticsKeys.h"

#include "engine/templates/Assets.h"

namespace Keldrath {

DATA(AnalyticsKeys, FIELD(EventsIos), FIELD(EventsAndroid), FIELD(Attribution))

const AnalyticsKeys& AnalyticsKeys::Shipped() {
    static const Ref<AnalyticsKeys> shipped = [] {
        auto keys = engine::Assets::Data<AnalyticsKeys>("AnalyticsKeys");
        return keys ? keys : New<AnalyticsKeys>();
    }();
    return *shipped;
}

} // namespace Keldrath
