// The bar of the zone that the watched vessel is capturing, and a warning that blinks when the other team begins to
// take one. A zone warns again only after the own team has been at it. Both wait for the end of the battle tutorial.
#pragma once

#include "base/Container.h"
#include "engine/core/Behaviour.h"

class CapturePoint;
class ILocalization;
class PlayerCamera;
class TutorialModule;
namespace engine {
class Image;
class Text;
} // namespace engine

class UICaptureProgressInfo : public engine::Behaviour {
protected:
    void OnEnabled() override;
    void OnFrame() override;

private:
    void ShowBar(const Ref<CapturePoint>& point) const;
    void WarnOfCaptures(int ownTeam);
    engine::Routine Warn(String pointId);

    Ref<engine::Object> _captureProgressBar, _conflictedImage;
    Ref<engine::Image> _captureProgress;
    Ref<engine::Text> _informationText;
    List<Ref<CapturePoint>> _notified;
    engine::Running _notification;
    Ref<PlayerCamera> playerCamera;
    Service<ILocalization> _localization;
    Service<TutorialModule> _tutorialModule;
};
