// The state of one capture zone under the clock: a ring that fills and takes the colour of the team whose it is. It
// hides itself for good in other modes, in the tutorial, and when the level has no zone of its letter.
#pragma once

#include "engine/core/Behaviour.h"

class CapturePoint;
namespace engine {
class Image;
class Text;
} // namespace engine

class UIPointsCaptureProgress : public engine::Behaviour {
protected:
    void OnEnabled() override;
    void OnFrame() override;

private:
    engine::Routine Initialize();

    String _CapturePointID = "A";
    Ref<CapturePoint> _capturePoint;
    Ref<engine::Image> _captureProgressImage;
    Ref<engine::Image> _captureIconImage, _captureBgImage; // optional
    Colour _allyColor, _enemyColor;
    Colour _conflictColor{1, 0.92f, 0.016f, 1};
    Ref<engine::Text> PointTitleText;
    bool _initialized = false;
};
