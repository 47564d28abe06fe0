/*
 * Copies the colour anew each frame, so the images follow later changes; without a source they
 * keep their own.
 */
#include "game/legacy/battle/UISameSolorSetter.h"

#include "engine/ui/widgets/Image.h"

COMPONENT(UISameSolorSetter, FIELD(_sourceImage), FIELD(_destinationImages))

void UISameSolorSetter::OnFrame() {
    if (!_sourceImage) return;
    for (const Ref<engine::Image>& image : _destinationImages) image->SetColour(_sourceImage->Colour());
}
