// The keys under which this game is known to the services that hear what players do: assets/config/AnalyticsKeys.xml. A
// service without a key stays off.
#pragma once

#include "base/Ref.h"
#include "base/String.h"

namespace Keldrath {

struct AnalyticsKeys : Referable {
    String EventsIos = "", EventsAndroid = "";
    String Attribution = "";

    static const AnalyticsKeys& Shipped();
};

} // namespace Keldrath
