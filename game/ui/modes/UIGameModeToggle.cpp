/*
 * Draws the state of one mode tile: its lock, label and selection. The setters only change what is
 * seen, apart from SetIsLocked, which also stores the flag that the screen asks for on a click.
 */
#include "game/ui/modes/UIGameModeToggle.h"

#include "base/Container.h"
#include "engine/render/Sprite.h"
#include "engine/ui/widgets/Greyscale.h"
#include "engine/ui/widgets/Text.h"
#include "game/services/texts/ILocalization.h"

COMPONENT(UIGameModeToggle, FIELD(isCampaign), FIELD(isCoop), FIELD(isPeriodicEvent), FIELD(gameType), FIELD(gameMode),
          FIELD(mapsList), FIELD(titleLocKey), FIELD(descriptionLocKey), FIELD(labelLocKey), FIELD(backgroundSprite),
          FIELD(labelSingle), FIELD(labelDoubleMain), FIELD(labelDoubleSub), FIELD(lockerObj), FIELD(grayscaleBg),
          FIELD(grayscaleIconBg), FIELD(grayscaleIcon))

void UIGameModeToggle::OnCreated() { SetLabelText(Service<ILocalization>()->Get(labelLocKey)); }

void UIGameModeToggle::SetIsLocked(bool locked) {
    isLocked = locked;
    // A tile may lack some of these three, hence the test; lockerObj has to be there.
    for (const auto& grey : {grayscaleBg, grayscaleIconBg, grayscaleIcon})
        if (grey) grey->SetEnabled(locked);
    lockerObj->SetActive(locked);
}

// Both forms get the text, so SetLabelMode can switch between them without setting it again.
void UIGameModeToggle::SetLabelText(const String& text) {
    labelSingle->SetText(text);
    labelDoubleMain->SetText(text);
}

void UIGameModeToggle::SetSublabelText(const String& text) { labelDoubleSub->SetText(text); }

void UIGameModeToggle::SetLabelMode(LabelModes mode) {
    labelSingle->Owner().SetActive(mode == LabelModes::Single);
    labelDoubleMain->Owner().SetActive(mode == LabelModes::MainAndSub);
    labelDoubleSub->Owner().SetActive(mode == LabelModes::MainAndSub);
}

// Sets the scale outright instead of multiplying it, so repeated calls do not add up.
void UIGameModeToggle::SetSelectionDisplayed(bool selected) { Place().SetLocalScale(Vec3(selected ? 1.2f : 1.f)); }
