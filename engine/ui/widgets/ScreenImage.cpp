#include "engine/ui/widgets/ScreenImage.h"

#include "engine/core/Time.h"
#include "engine/render/Draw.h"
#include "engine/render/Screen.h"

namespace engine {

static TargetRef LastScreenPicture() { return Time::FrameNumber < 2 ? TargetRef() : Screen::Picture(); }

static TargetRef CopyAtSize(const Ref<Texture>& picture, int width, int height) {
    TargetRef copy = Targets::Take({std::max(1, width), std::max(1, height)});
    copy->SetFilter(TextureFilter::Bilinear);
    copy->SetWrap(TextureWrap::Clamp);
    Draw::Copy(picture, copy);
    return copy;
}

Ref<Texture> ScreenImage::Snapshot() {
    TargetRef picture = LastScreenPicture(), before = Draw::Target();
    if (!picture) return {};
    TargetRef copy = CopyAtSize(picture, picture->Width(), picture->Height());
    Draw::SetTarget(before);
    return copy;
}

void ScreenImage::SetSource(Ref<engine::Texture> source) {
    _source = std::move(source);
    if (IsOn()) Capture();
}

// Halving the picture and doubling it again blurs it at the price of a few small copies.
void ScreenImage::Capture() {
    Ref<engine::Texture> picture = _source ? _source : Ref<engine::Texture>(LastScreenPicture());
    if (!picture) return SetTexture({}); // nothing was drawn yet
    TargetRef before = Draw::Target();
    std::vector<TargetRef> sizes;
    int width = picture->Width(), height = picture->Height();
    const int halvings = std::clamp(_blur, 0, 6);
    for (int step = std::min(halvings, 1); step <= halvings; step++) {
        sizes.push_back(CopyAtSize(picture, width >> step, height >> step));
        picture = sizes.back();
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
