// Asks the player, through the system, for what the game wants to do: show notifications and the like.
#pragma once

#include "engine/platform/Seam.h"

namespace engine {

class Permissions : public Seam<Permissions> {
public:
    static Ref<Permissions> MakeLocal();
    // Answers once, with whether each was granted, in the order asked.
    virtual void Ask(const List<String>& permissions, std::function<void(const Map<String, bool>&)> done) = 0;
};

} // namespace engine
