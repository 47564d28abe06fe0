// The models of the boats that lie at a base's piers, by boat id. A boat without an entry looks as it does in battle.
#pragma once

#include "base/Map.h"
#include "engine/core/Object.h"

namespace Keldrath {

class RuzivevedoMap : public Referable {
public:
    Map<String, Ref<engine::Object>> RuzivevedoObjMap;

    Ref<engine::Object> ModelOf(const String& itemId) const;
};

} // namespace Keldrath
