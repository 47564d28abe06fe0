// Says that a screen comes with a later version. The one place that knows which screens are not there yet: whoever
// builds one removes its calls, and the last one removes this file.
//
//     LaterVersion::Show("UiWorkshopMenuController");
#pragma once

#include "base/String.h"

namespace Keldrath::LaterVersion {
void Show(const String& screen);
} // namespace Keldrath::LaterVersion
