/*
 * Looks up the chart once, at the start, by the name of the loaded scene.
 */
#include "game/battle/effects/props/MinimapBackgroundChanger.h"

#include "engine/ui/widgets/Image.h"
#include "game/core/Utilities.h"

COMPONENT(MinimapBackgroundChanger, FIELD(MapsSprites, "mapsSprites"), FIELD(_image))

void MinimapBackgroundChanger::OnStarted() {
    String level = Utilities::GetLoadSceneName();
    Ref<engine::Sprite> chart = MapsSprites.GetOr(level, nullptr);
    if (!chart) Log::Warning("Couldn't identify sprite for map id: '{}'", level);
    _image->SetSprite(chart);
    // Without a chart the image turns fully transparent, so no empty panel shows.
    _image->SetColour(Colour().WithAlpha(chart ? 1 : 0));
}
