// Writes spans of time as players read them.
#pragma once

#include "base/DateTime.h"

namespace FormatTime {

String Format(TimeSpan span); // hours, minutes, seconds: "5:00:00", "25:00:00"
String Clock(TimeSpan span);  // two digits each: "05:00:00", "25:00:00"
// From one day up `longFormat` with days and hours as {0} and {1}, else `shortFormat` with hours, minutes, seconds.
String FormatAuto(TimeSpan span, const String& shortFormat, const String& longFormat);

} // namespace FormatTime
