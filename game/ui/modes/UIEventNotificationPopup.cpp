/*
 * Fills one pop-up from the template's list of known events and connects its two buttons. Setup
 * writes general texts first and lets a matching option overwrite them. Both buttons end in Exit,
 * which has NotificationGui close the pop-up.
 */
#include "game/ui/modes/UIEventNotificationPopup.h"

#include "engine/ui/widgets/Button.h"
#include "engine/ui/widgets/Image.h"
#include "game/kit/framework/NotificationGui.h"
#include "game/services/texts/ILocalization.h"
#include "game/ui/modes/MapScreen.h"

DATA(UIEventNotificationInfoOption, FIELD(eventId), FIELD(shipKey), FIELD(nameKey), FIELD(characterImage),
     FIELD(bannerSprite))
COMPONENT(UIEventNotificationPopup, FIELD(eventName), FIELD(eventDescription), FIELD(bannerImage), FIELD(buttonExit),
          FIELD(buttonBattle), FIELD(eventInfoOptions))

void UIEventNotificationPopup::OnCreated() {
    buttonExit->OnClick.Subscribe(this, &UIEventNotificationPopup::Exit);
    buttonBattle->OnClick.Subscribe(this, &UIEventNotificationPopup::GoToEvent);
}

void UIEventNotificationPopup::Setup(const String& eventId) {
    String hint = Localization->Get(hintLocalizationKey);
    eventName->SetText(Localization->Get("mode_event")); // for one that the template does not know
    eventDescription->SetText(hint);
    // The loop goes on after a match, because each option's picture must be switched on or off. If
    // options share a picture, the last of them decides.
    for (const UIEventNotificationInfoOption& option : eventInfoOptions) {
        option.characterImage->Owner().SetActive(option.eventId == eventId);
        if (option.eventId != eventId) continue;
        eventName->SetText(Localization->Get(option.nameKey));
        // The general hint stays as the first line, and the option's own line goes below it.
        eventDescription->SetText(Format("{}\n{}", hint, Localization->Get(option.shipKey)));
        bannerImage->SetSprite(option.bannerSprite);
    }
}

void UIEventNotificationPopup::Exit() { Service<NotificationGui>()->Close(Ref<UIEventNotificationPopup>(this)); }

// Not by the main screen's battle button, which may start a new player's first battle instead.
void UIEventNotificationPopup::GoToEvent() {
    Service<Gui>()->Show<MapScreen>()->SelectItem(GameTypeMode::EVENT, true);
    Exit();
}
