// A picture that fills up over its own background, and follows something in the world: the state of a capture, a
// reload.
#pragma once

#include "engine/ui/widgets/Image.h"
#include "game/legacy/widgets/Widget3dSpawner.h"

namespace TavrinLib::UI {

class FilledImage3dSpawner : public Widget3dSpawner {
public:
    Ref<engine::Sprite> BgSprite() const { return _bgImage ? _bgImage->Sprite() : nullptr; }
    Ref<engine::Sprite> FgSprite() const { return _fgImage ? _fgImage->Sprite() : nullptr; }
    void SetBgSprite(const Ref<engine::Sprite>& sprite);
    void SetFgSprite(const Ref<engine::Sprite>& sprite);
    void SetColor(Colour background, Colour foreground);
    void SetFillAmount(float share); // 0 to 1
    void Show() { SetShown(true); }
    void Hide() { SetShown(false); }

protected:
    void ProcessWidget() override;

private:
    void SetShown(bool shown);
    Ref<engine::Image> _bgImage, _fgImage;
};

} // namespace TavrinLib::UI
