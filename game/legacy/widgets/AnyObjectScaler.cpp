/*
 * Scales a rectangle evenly by comparing its size with that of its parent, or of another rectangle
 * that is given.
 */
#include "game/legacy/widgets/AnyObjectScaler.h"

#include "engine/ui/widgets/Text.h"

namespace Keldrath {

COMPONENT(AnyObjectScaler, FIELD(_target), FIELD(_parent), FIELD(_onlyX), HANDLER(SetImageScale))

void ScaleToParent(engine::UiTransform& target, const Ref<engine::UiTransform>& parent, bool covers, bool onlyX) {
    Ref<engine::UiTransform> within = parent ? parent : Ref<engine::UiTransform>(target.ParentRect());
    // A side of zero would be divided by below, so such a target keeps its scale.
    if (!within || target.Width() <= 0 || target.Height() <= 0) return;
    Vec2 room = within->Size();
    if (room == Vec2())
        if (Ref<engine::Text> text = within->Find<engine::Text>())
            room.x = text->PreferredWidth(); // a label without a size
    Vec2 ratio = room / target.Size();
    // A target of 200 by 100 in a room of 100 by 100 has the ratios 0.5 and 1: it fits at 0.5 and
    // covers at 1.
    float scale = covers ? std::max(ratio.x, ratio.y) : std::min(ratio.x, ratio.y);
    target.SetLocalScale({scale, onlyX ? 1 : scale, 1});
}

void AnyObjectScaler::SetImageScale() {
    if (_target) ScaleToParent(*_target, _parent, false, _onlyX);
}

} // namespace Keldrath
