// A picture that follows something in the world.
#pragma once

#include "engine/ui/widgets/Image.h"
#include "game/legacy/widgets/Widget3dSpawner.h"

namespace TavrinLib::UI {

// The image is known only after ProcessWidget, so a sprite or a Show or Hide given earlier is
// lost.
class Image3dSpawner : public Widget3dSpawner {
public:
    Ref<engine::Sprite> Sprite() const { return _image ? _image->Sprite() : nullptr; }
    void SetSprite(const Ref<engine::Sprite>& sprite);
    void Show() { SetShown(true); }
    // Disables the image component alone; its object stays active.
    void Hide() { SetShown(false); }

protected:
    void ProcessWidget() override { _image = widgetGameObj->Find<engine::Image>(); }

private:
    void SetShown(bool shown);
    Ref<engine::Image> _image;
};

} // namespace TavrinLib::UI
