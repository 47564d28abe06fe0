/*
 * Fills a bar in real time and tells through OnEnded whether the time ran out. Begin prepares the
 * panel, and both ways out, time and closing, go through End.
 */
#include "engine/platform/AdvertPanel.h"

#include "engine/core/Time.h"
#include "engine/platform/Seam.h"
#include "engine/ui/canvas/PressGuard.h"
#include "engine/ui/widgets/Image.h"
#include "engine/ui/widgets/Text.h"

namespace engine {

COMPONENT(AdvertPanel, FIELD(_progress), FIELD(_rewardNote), HANDLER(Close))

void AdvertPanel::Begin(bool rewarded) {
    PressGuard::ScreenCame();
    _isRewarded = rewarded;
    _rewardNote->Owner().SetActive(rewarded);
    Local::TranslateTexts(Owner());
}

void AdvertPanel::OnFrame() {
    if (Paused) return;
    // Paused keeps the time gathered so far. After 0.5 seconds the bar is a quarter full.
    _shown += Time::RealDelta;
    _progress->SetFill(_shown / Seconds);
    if (_shown >= Seconds) End(true);
}

bool AdvertPanel::OnBackKey() {
    // The key counts as used either way, even when a rewarded advert stays open.
    if (!_isRewarded) Close();
    return true;
}

void AdvertPanel::End(bool seen) {
    PressGuard::ScreenLeft();
    Owner().SetActive(false);
    Owner().Destroy();
    OnEnded(seen);
}

} // namespace engine
