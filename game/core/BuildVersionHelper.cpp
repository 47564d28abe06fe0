/*
 * Joins version and build number on the first call and keeps the text, so a `buildNumber` set
 * later has no effect.
 */
#include "game/core/BuildVersionHelper.h"

#include "engine/platform/Device.h"

const String& BuildVersionHelper::GetBuildVersion() {
    if (_cachedVersion.IsNullOrEmpty())
        _cachedVersion =
            Format("{}.{}", engine::Device::Version, buildNumber.IsNullOrEmpty() ? engine::Device::Build : buildNumber);
    return _cachedVersion;
}
