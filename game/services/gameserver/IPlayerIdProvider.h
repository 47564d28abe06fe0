// Who the player on this device is. The request queue knows it.
#pragma once

#include "base/Guid.h"

class IPlayerIdProvider {
public:
    virtual ~IPlayerIdProvider() = default;
    virtual Guid PlayerId() const = 0; // empty while the device has none
};
