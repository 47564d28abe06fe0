// Icons by name that fill up, over something in the world.
#pragma once

#include "game/legacy/widgets/FilledImage3dSpawner.h"

namespace TavrinLib::UI {

class StateIconProgress : public engine::Behaviour {
public:
    void Show(const String& iconName);
    void SetColors(Colour bgColor, Colour fgColor) { _spawner->SetColor(bgColor, fgColor); }
    void SetAmount(float val) { _spawner->SetFillAmount(val); }
    void Hide() { _spawner->Hide(); }

private:
    Ref<FilledImage3dSpawner> _spawner;
    List<Ref<engine::Sprite>> _images;
};

} // namespace TavrinLib::UI
