/*
 * Fills an empty raw image on enabling, at once when the preloader has the texture and otherwise
 * through a routine that reads the file. Both ways end in the default colour and raise
 * OnImageLoaded.
 */
#include "game/legacy/widgets/RawImageLoader.h"

#include "engine/render/TextureLoad.h"
#include "game/legacy/widgets/TexturePreloader.h"

namespace TavrinLib::UI {

COMPONENT(RawImageLoader, FIELD(_assetName), FIELD(_isUseDefaultColor), FIELD(_defaultColor), FIELD(_colorBeforeLoad),
          EVENT(OnImageLoaded, "imageLoaded"))

void RawImageLoader::OnCreated() { _rawImage = Find<engine::RawImage>(); }

void RawImageLoader::LoadTexture() {
    // Enabling again neither replaces a texture nor starts a second load while one is running.
    if (!_rawImage || _rawImage->Texture() || !_loading.Done()) return;
    Tint(_colorBeforeLoad);
    // The preloader may be absent or not have read this texture yet.
    Ref<engine::Texture> ready =
        TexturePreloader::Instance ? TexturePreloader::Instance->GetTexture(_assetName) : nullptr;
    if (!ready) {
        _loading = StartRoutine(LoadFile());
        return;
    }
    _rawImage->SetTexture(ready);
    OnImageLoaded();
    Tint(_defaultColor);
}

engine::Routine RawImageLoader::LoadFile() {
    Ref<engine::TextureLoad> load = engine::Assets::LoadTexture(_assetName);
    co_await load;
    // After a failure the image keeps its waiting colour and no event is raised.
    if (!load->texture) co_return; // the log says why
    _rawImage->SetTexture(load->texture);
    Tint(_defaultColor);
    OnImageLoaded();
}

void RawImageLoader::Tint(Colour colour) {
    if (_isUseDefaultColor) _rawImage->SetColour(colour);
}

} // namespace TavrinLib::UI
