#include "game/kit/framework/CanvasBuilder.h"

#include "engine/ui/canvas/Raycaster.h"

using namespace engine;

namespace TavrinLib::UI {

Ref<Canvas> CanvasBuilder::CreateCanvas(const CanvasSetup& setup) {
    Ref<Object> object = Object::Create("TavrinLib.Canvas");
    Ref<Canvas> canvas = object->Add<Canvas>();
    canvas->SetKind(setup.RenderMode);
    canvas->SetPixelPerfect(setup.PixelPerfect);
    canvas->SetOrder(setup.SortOrder);
    canvas->SetDisplay(setup.TargetDisplay);
    canvas->SetShaderChannels(setup.AdditionalCanvasShaderChannels);

    Ref<CanvasScaler> scaler = object->Add<CanvasScaler>();
    scaler->SetMode(setup.ScaleMode);
    scaler->SetReference(setup.ReferenceResolution);
    scaler->SetMatch(setup.MatchWidthOrHeight);
    scaler->SetPixelsPerUnit(setup.ReferencePixelsPerUnit);

    Ref<Raycaster> raycaster = object->Add<Raycaster>();
    raycaster->SetIgnoreReversed(setup.IgnoreReversedGraphics);
    raycaster->SetBlockingObjects(setup.BlockingObjects);
    return canvas;
}

DATA(CanvasSetup, FIELD(RenderMode), FIELD(PixelPerfect), FIELD(SortOrder), FIELD(TargetDisplay),
     FIELD(AdditionalCanvasShaderChannels), FIELD(ScaleMode), FIELD(ReferenceResolution), FIELD(MatchWidthOrHeight),
     FIELD(ReferencePixelsPerUnit), FIELD(IgnoreReversedGraphics), FIELD(BlockingObjects))

} // namespace TavrinLib::UI
