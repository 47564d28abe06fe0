// Opens the local store, and on the first start after an update moves the saves of older versions into it.
#pragma once

namespace StorageInitializer {
void TryInitStorage(); // may be called again
}
