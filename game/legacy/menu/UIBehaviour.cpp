/*
 * All checks run once at start, and the stored flags are read before the scene is searched for the
 * shop. When a check fails the flag stays as it is, so a later start can try again.
 */
#include "game/legacy/menu/UIBehaviour.h"

#include "engine/core/Scenes.h"
#include "game/battle/match/MultiplayerUtilities.h"
#include "game/core/PlayerPrefsExtended.h"
#include "game/core/Utilities.h"
#include "game/kit/framework/NotificationGui.h"
#include "game/legacy/premium/ZYV_PremiumShop.h"
#include "game/ui/feedback/RateGameScreen.h"

COMPONENT(UIBehaviour)

void UIBehaviour::OnStarted() {
    if (!PlayerPrefsExtended::GetBool(MultiplayerUtilities::RATING_SHOW_OFFER) ||
        PlayerPrefsExtended::GetBool(MultiplayerUtilities::RATING_NEVER_SHOW_OFFER))
        return;
    Ref<ZYV_PremiumShop> shop = ZYV_PremiumShop::Instance;
    if (!shop) shop = engine::Scenes::Find<ZYV_PremiumShop>();
    // Without a shop nothing is asked, as an offer cannot be ruled out.
    if (!shop || shop->GetOneTimeOfferByLevel(Utilities::GetPlayerLevel())) return;
    PlayerPrefsExtended::SetBool(MultiplayerUtilities::RATING_SHOW_OFFER, false); // until battles earn the next
    Service<NotificationGui>()->Show<RateGameScreen>();
}
