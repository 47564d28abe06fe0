/*
 * Shrinks the finished picture step by step with pass 0 of the blur shader, then enlarges it back
 * through the same steps with pass 1, ending in the picture itself.
 */
#include "engine/render/CameraBlur.h"

#include "engine/render/Draw.h"
#include "engine/render/Screen.h"
#include "engine/render/Shader.h"

namespace engine {

void CameraBlur::OnAfterRender() {
    if (!Screen::HasGraphics() || iterations <= 0 || size <= 0) return;
    static const ShaderName reach("_Reach");
    static Ref<Material> blur;
    if (!blur) blur = New<Material>(Shader::Find("Hidden/Blur"));
    blur->Set(reach, size);
    TargetRef picture = Draw::Target() ? Draw::Target() : Screen::World();
    std::vector<TargetRef> smaller{picture};
    for (int i = 0; i < std::min(iterations, 6); i++) {
        TargetRef last = smaller.back();
        smaller.push_back(Targets::Take({std::max(1, last->Width() / 2), std::max(1, last->Height() / 2)}));
        Draw::Copy(last, smaller.back(), blur, 0);
    }
    // With two iterations there are three pictures: 2 is copied to 1, then 1 to 0.
    for (size_t i = smaller.size(); i-- > 1;) Draw::Copy(smaller[i], smaller[i - 1], blur, 1);
}

COMPONENT(CameraBlur, FIELD(size), FIELD(iterations))

} // namespace engine
