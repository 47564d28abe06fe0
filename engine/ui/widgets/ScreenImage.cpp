#include "engine/ui/widgets/ScreenImage.h"

#include "engine/core/Time.h"
#include "engine/render/Draw.h"
#include "engine/render/Screen.h"

namespace engine {

// Halving the picture and doubling it again blurs it at the price of a few small copies.
void ScreenImage::Capture() {
    TargetRef picture = Screen::Picture();
    if (!picture || Time::FrameNumber < 2) return SetTexture({}); // nothing was drawn yet
    TargetRef before = Draw::Target();
    std::vector<TargetRef> sizes;
    int width = picture->Width(), height = picture->Height();
    const int halvings = std::clamp(_blur, 0, 6);
    for (int step = std::min(halvings, 1); step <= halvings; step++) {
        TargetRef smaller = Targets::Take({std::max(1, width >> step), std::max(1, height >> step)});
        smaller->SetFilter(TextureFilter::Bilinear);
        smaller->SetWrap(TextureWrap::Clamp);
        Draw::Copy(sizes.empty() ? picture : sizes.back(), smaller);
        sizes.push_back(smaller);
    }
    while (sizes.size() > 1) { // half the size is enough for a soft picture
        Draw::Copy(sizes.back(), sizes[sizes.size() - 2]);
        sizes.pop_back();
    }
    Draw::SetTarget(before);
    SetTexture(sizes.back());
}

void ScreenImage::OnEnabled() {
    RawImage::OnEnabled();
    Capture();
}

void ScreenImage::OnDisabled() {
    RawImage::OnDisabled();
    SetTexture({}); // the target goes back to the pool
}

COMPONENT(ScreenImage, BASE(RawImage), FIELD(_blur), HANDLER(Capture))

} // namespace engine
