// The two panels of UIGameModeScreen: what the selected mode is, and how far the player is in a periodic event.
#pragma once

#include "base/Container.h"
#include "engine/ui/widgets/Button.h"
#include "engine/ui/widgets/Image.h"
#include "engine/ui/widgets/Text.h"

class GameModeEventModule;
class SettingsModuleBase;

struct PeriodicEventDesign {
    String eventId = "", titleLocKey = "", descriptionLocKey = "";
    Ref<engine::Sprite> backgroundSprite, containerSprite, tokenSprite;
    Colour color; // of the bar
    String offerID = "", adsID = "";
};

class UIGameModeInfoPanel : public engine::Behaviour {
public:
    void SetTitleText(const String& text) { titleLabel->SetText(text); }
    void SetDescriptionText(const String& text) { descriptionLabel->SetText(text); }
    void SetBackgroundSprite(const Ref<engine::Sprite>& sprite) { backgroundImage->SetSprite(sprite); }

private:
    Ref<engine::Text> titleLabel, descriptionLabel; // set in the template
    Ref<engine::Image> backgroundImage;
};

class UIGameModeEventPanel : public engine::Behaviour {
public:
    void UpdateDisplay(const PeriodicEventDesign& design);
    int32_t AdsDailyLimit() const;

private:
    // Set in the template.
    Ref<engine::Image> containerImage, tokenImage, progressFillImage;
    Ref<engine::Object> progressBarGroup;
    Ref<engine::Text> progressText;
    Ref<engine::Button> claimRewardButton, buyPointsButton, adsBonusButton;

    Service<GameModeEventModule> GameModeModule;
    Service<SettingsModuleBase> Settings;
};
