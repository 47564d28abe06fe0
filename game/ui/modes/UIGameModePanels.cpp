/*
 * Draws the event panel from a design, the player's state in GameModeEventModule and a daily limit
 * from the settings. UpdateDisplay does this in one pass and remembers nothing, so it has to be
 * called again once a reward is claimed or a video is watched.
 */
#include "game/ui/modes/UIGameModePanels.h"

#include "game/kit/widgets/ShowPart.h"
#include "game/ui/modes/EventProgress.h"
#include "sharedlogic/modules/GameModeEventModule.h"
#include "sharedlogic/modules/SettingsModuleBase.h"

DATA(PeriodicEventDesign, FIELD(eventId), FIELD(titleLocKey), FIELD(descriptionLocKey), FIELD(backgroundSprite),
     FIELD(containerSprite), FIELD(tokenSprite), FIELD(color), FIELD(offerID), FIELD(adsID))
COMPONENT(UIGameModeInfoPanel, FIELD(titleLabel), FIELD(descriptionLabel), FIELD(backgroundImage))
COMPONENT(UIGameModeEventPanel, FIELD(containerImage), FIELD(tokenImage), FIELD(progressFillImage),
          FIELD(progressBarGroup), FIELD(progressText), FIELD(claimRewardButton), FIELD(buyPointsButton),
          FIELD(adsBonusButton))

int32_t UIGameModeEventPanel::AdsDailyLimit() const { return Settings->GetValue<int32_t>("NYEventAdsMaxPerDay"); }

void UIGameModeEventPanel::UpdateDisplay(const PeriodicEventDesign& design) {
    using Keldrath::Show;
    containerImage->SetSprite(design.containerSprite);
    tokenImage->SetSprite(design.tokenSprite);
    progressFillImage->SetColour(design.color);
    // One flag decides between the claim and the buy button, so exactly one of them is offered.
    bool isReady = GameModeModule->HasUnclaimedEventReward(design.eventId);
    Show(progressBarGroup, isReady);
    Show(progressText, isReady);
    Show(claimRewardButton, isReady);
    Show(buyPointsButton, !isReady);
    if (isReady) {
        EventProgress::ShowPoints(design.eventId, *progressFillImage, *progressText);
        EventProgress::ShowBox(design.eventId, *containerImage);
    }
    // The stored date is compared in ticks of the device's local time and must have passed. With a
    // limit of 5, a count of 4 still shows the button and a count of 5 hides it.
    Show(adsBonusButton, DateTime::UtcNow().ToLocalTime().Ticks() > GameModeModule->GetLastAdsDate(design.eventId) &&
                             GameModeModule->GetAdsWatchedInThisDayTimes(design.eventId) < AdsDailyLimit());
}
