#include "engine/render/DetailGroup.h"

#include "engine/render/Camera.h"
#include "engine/render/EnabledOf.h"

namespace engine {

void DetailGroup::OnEnabled() { EnabledOf<DetailGroup>().push_back(this); }
void DetailGroup::OnDisabled() {
    std::erase(EnabledOf<DetailGroup>(), this);
    for (const DetailLevel& level : levels)
        for (const Ref<Renderer>& renderer : level.renderers)
            if (renderer) renderer->leftOut = false;
}

int DetailGroup::LevelFor(const Camera& camera) const {
    Vec3 scale = Place().WorldScale();
    float height = size * std::max({std::abs(scale.x), std::abs(scale.y), std::abs(scale.z)});
    float seen = camera.orthographic ? camera.size * 2
                                     : 2 * std::tan(camera.fieldOfView * Radians / 2) *
                                           std::max(0.01f, Distance(camera.Place().Position(), Place().Position()));
    int level = 0;
    while (level < static_cast<int>(levels.size()) && height / seen < levels[static_cast<size_t>(level)].from) level++;
    return level;
}

void DetailGroup::ChooseAll(const Camera& camera) {
    for (DetailGroup* group : EnabledOf<DetailGroup>()) {
        int shown = group->LevelFor(camera);
        for (int pass = 0; pass < 2; pass++) // a renderer may belong to several levels
            for (int level = 0; level < static_cast<int>(group->levels.size()); level++)
                for (const Ref<Renderer>& renderer : group->levels[static_cast<size_t>(level)].renderers)
                    if (renderer && (pass == 0 || level == shown)) renderer->leftOut = pass == 0;
    }
}

DATA(DetailLevel, FIELD(renderers), FIELD(from))
COMPONENT(DetailGroup, FIELD(levels), FIELD(size))

} // namespace engine
