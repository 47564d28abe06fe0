// Puts a large texture into the raw image beside it, read in the background or taken from the preloader. Until then the
// image shows a plain colour.
#pragma once

#include "engine/ui/widgets/RawImage.h"

namespace TavrinLib::UI {

class RawImageLoader : public engine::Behaviour {
public:
    Event<> OnImageLoaded;

protected:
    void OnCreated() override;
    void OnEnabled() override { LoadTexture(); }

private:
    void LoadTexture();
    engine::Routine LoadFile();
    void Tint(Colour colour);

    String _assetName = "";
    Ref<engine::RawImage> _rawImage;
    bool _isUseDefaultColor = true; // tint the image while it waits and afterwards
    Colour _defaultColor, _colorBeforeLoad{0, 0, 0};
    engine::Running _loading;
};

} // namespace TavrinLib::UI
