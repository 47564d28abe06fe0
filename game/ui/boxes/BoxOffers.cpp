/*
 * Gathers small helpers for box screens that keep no state of their own. OfferMore prices, colours
 * and names a button and hands its action to SetClick; when keys are short, that action is a
 * message sent through Tell.
 */
#include "game/ui/boxes/BoxOffers.h"

#include "game/kit/framework/MessageBoxScreen.h"
#include "game/kit/widgets/UIColorButtonPrice.h"
#include "game/ui/shop/UiPremiumShopMenu.h"
#include "sharedlogic/commands/SharedLogicCommand.h"
#include "sharedlogic/modules/QuestTypes.h"

namespace BoxOffers {

static String Localized(const String& key) { return ContainerHolder::Get().Resolve<ILocalization>()->Get(key); }
static void OnInactiveBoxClick() { Tell("NeedKeyRoulleteCaption", "NeedKeyRoulleteDescription"); }

String TitleKey(const String& id, const std::function<bool(const char*)>& isKind) {
    // The order decides when several kinds fit: ultra beats advanced, and advanced beats epic. An
    // epic id that contains "league" gives "league_epicRoulette".
    const char* kind = isKind("ultra") ? "ultra" : isKind("advanced") ? "advanced" : isKind("epic") ? "epic" : "common";
    return Format("{}{}Roulette", id.Contains("league") ? "league_" : "", kind);
}

void SetClick(Keldrath::UIColorButton& button, std::function<void()> action) {
    // Screens can set up the same button again; without this, one press would run the old actions
    // too.
    button.OnClickEvent.RemoveAllListeners();
    button.OnClickEvent.Subscribe([&button, action = std::move(action)] {
        // Enabled before the action, so a state that the action gives the button is not
        // overwritten.
        button.Enable();
        action();
    });
}

void OfferMore(Keldrath::UIColorButtonPrice& button, int boxes, int keys, bool isAffordable,
               std::function<void()> open) {
    button.SetPrice(MoneyType::MoneyTypeKeys, keys);
    // The button stays clickable without keys: the press then explains what is needed, and open is
    // dropped.
    SetClick(button, isAffordable ? std::move(open) : OnInactiveBoxClick);
    button.SetColorButton(isAffordable ? ButtonColor::Yellow : ButtonColor::Red);
    button.SetName(isAffordable ? Format("{} {}", boxes, Localized("OpenMoreButtonLabel")) : "NeedKeyButtonLabel");
}

void Tell(const String& captionKey, const String& descriptionKey) {
    Keldrath::MessageBoxScreen::Show(
        {.Caption = Localized(captionKey), .Description = Localized(descriptionKey), .ButtonALabel = Localized("OK")});
}

void OpenKeysShop() { Keldrath::UiPremiumShopMenu::Open(ShopTab::Keys); }

void CountOpening() { SharedLogicCommand::QuestModule::IncrementQuestByTypeSL(QuestType::OPEN_CHESTS, 1); }

} // namespace BoxOffers
