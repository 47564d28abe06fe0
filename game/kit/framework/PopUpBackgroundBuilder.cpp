/*
 * Builds the background wholly in code: an image in the given colour, with a fader that works on
 * the canvas group beside it. No parent is set here.
 */
#include "game/kit/framework/PopUpBackgroundBuilder.h"

#include "engine/ui/widgets/Image.h"

using namespace engine;

namespace TavrinLib::UI {

Ref<CanvasGroupFader> PopUpBackgroundBuilder::MakePopUpBackground(const PopUpBackgroundSetup& setup) {
    Ref<Object> object = Object::Create("TavrinLib.PopUpBackground");
    object->Add<Image>()->SetColour(setup.Color);
    Ref<CanvasGroup> group = object->Add<CanvasGroup>();
    Ref<CanvasGroupFader> fader = object->Add<CanvasGroupFader>();
    fader->_canvasGroup = group;
    UiTransform::Of(*object).Stretch();
    return fader;
}

DATA(PopUpBackgroundSetup, FIELD(Color))

} // namespace TavrinLib::UI
