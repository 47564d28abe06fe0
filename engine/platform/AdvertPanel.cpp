#include "engine/platform/AdvertPanel.h"

#include "engine/core/Time.h"
#include "engine/ui/widgets/Text.h"

namespace engine {

COMPONENT(AdvertPanel, FIELD(_countdown))

void AdvertPanel::OnFrame() {
    if (Paused) return;
    _shown += Time::RealDelta;
    if (_countdown) _countdown->SetText(Format("{:.0f}", std::ceil(std::max(0.f, Seconds - _shown))));
    if (_shown < Seconds) return;
    Owner().Destroy();
    SetEnabled(false);
    OnSeen();
}

} // namespace engine
