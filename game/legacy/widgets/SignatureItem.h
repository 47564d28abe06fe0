// Marks an object for those who look for it. It does nothing.
#pragma once

#include "engine/core/Behaviour.h"

class SignatureItem : public engine::Behaviour {};
