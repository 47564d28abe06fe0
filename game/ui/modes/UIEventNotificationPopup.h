// Tells the player that a periodic event has begun, and leads to it. The main screen queues it once for each event.
#pragma once

#include "base/Container.h"
#include "engine/core/Behaviour.h"

class ILocalization;
namespace engine {
class Button;
class Image;
class Sprite;
class Text;
} // namespace engine

struct UIEventNotificationInfoOption {
    String eventId = "";
    String shipKey = "", nameKey = ""; // of the line about it, and of its name
    Ref<engine::Image> characterImage; // its own picture in the pop-up
    Ref<engine::Sprite> bannerSprite;
};

class UIEventNotificationPopup : public engine::Behaviour {
public:
    void Setup(const String& eventId);

protected:
    void OnCreated() override;

private:
    static constexpr const char* hintLocalizationKey = "new_event_banner_subheader";

    void Exit();
    void GoToEvent();

    // Set in the template.
    Ref<engine::Text> eventName, eventDescription;
    Ref<engine::Image> bannerImage;
    Ref<engine::Button> buttonExit, buttonBattle;
    List<UIEventNotificationInfoOption> eventInfoOptions;

    Service<ILocalization> Localization;
};
