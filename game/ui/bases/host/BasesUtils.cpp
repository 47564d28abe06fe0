#include "game/ui/bases/host/BasesUtils.h"

#include "game/core/Tag.h"
#include "game/kit/framework/MessageBoxScreen.h"
#include "game/ui/shop/UiPremiumShopMenu.h"

namespace Keldrath::BasesUtils {

static String Localized(const char* key) { return ContainerHolder::Get().Resolve<ILocalization>()->Get(key); }

String ClockTime(int64_t ticks) {
    TimeSpan left(std::max<int64_t>(ticks, 0));
    return Format("{:02}:{:02}:{:02}", left.Hours(), left.Minutes(), left.Seconds());
}

Ref<S::SubmarineItem> FindBoat(const List<Ref<S::SubmarineItem>>& boats, int32_t serialId) {
    if (!boats) return nullptr;
    return boats.Find([serialId](const Ref<S::SubmarineItem>& boat) { return boat && boat->SerialId == serialId; });
}

void SetTutorialTag(engine::Object& object, const String& tag, bool on) {
    if (object.HasTag(tag) == on) return;
    Ref<Tag> tags = object.Find<Tag>(engine::Own, engine::AlsoInactive);
    (tags ? tags : object.Add<Tag>())->SetTags(on ? List<String>{tag} : List<String>());
}

void ShowBox(MessageBoxDef def) {
    if (!def.TapAnywhereAction) def.TapAnywhereAction = [] {};
    MessageBoxScreen::Show(def);
}

void Tell(const char* caption, const char* description, const char* button) {
    ShowBox({.Caption = Localized(caption), .Description = Localized(description), .ButtonALabel = Localized(button)});
}

void OfferShop(const ShopOffer& offer) {
    ShowBox({.Caption = Localized(offer.caption),
             .Description = Localized(offer.description),
             .ButtonALabel = Localized(offer.refuse),
             .ButtonBLabel = Localized(offer.accept),
             .ButtonBAction = [tab = offer.tabName] { UiPremiumShopMenu::Open(tab); }});
}

} // namespace Keldrath::BasesUtils
