// The checksum of this folder's code, which the build computes. Client and server whose checksums differ would come to
// different states, so they don't play together.
#pragma once

#include <cstdint>

extern const uint32_t BuiltSharedLogicCrc;
