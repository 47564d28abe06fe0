// Adverts that players watch for a reward, and those between battles. Each that was shown ends with `Closed`, after
// `Rewarded` or `Failed`, or alone when the player closed it early.
#pragma once

#include "base/Enum.h"
#include "engine/platform/Seam.h"

namespace engine {

ENUM_HERE(AdvertKind, Rewarded, Interstitial)

class Adverts : public Seam<Adverts> {
public:
    static Ref<Adverts> MakeLocal();
    virtual void Start(const String& key) = 0; // an empty key leaves the service off
    virtual void Validate() = 0;               // logs whether it is set up well
    virtual bool IsReady(AdvertKind kind) const = 0;
    virtual void Load(AdvertKind kind) = 0; // rewarded ones load by themselves
    virtual void Show(AdvertKind kind, const String& placement = "") = 0;
    virtual void SetPaused(bool paused) = 0;

    Event<AdvertKind, String> Rewarded; // with the placement
    Event<AdvertKind, String> Failed;   // with the reason
    Event<AdvertKind> Closed;
};

} // namespace engine
