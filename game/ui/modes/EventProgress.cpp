#include "game/ui/modes/EventProgress.h"

#include "base/Container.h"
#include "engine/ui/widgets/Image.h"
#include "engine/ui/widgets/Text.h"
#include "game/kit/widgets/SpritesDatabase.h"
#include "sharedlogic/modules/GameModeEventModule.h"
#include "sharedlogic/tables/Definitions.h"

void EventProgress::ShowPoints(const String& eventId, engine::Image& fill, engine::Text& text, const char* colour) {
    auto [points, needed] = Service<GameModeEventModule>()->GetProgressInfoTowardsNextReward(eventId);
    if (needed > 0) fill.SetFill(static_cast<float>(points) / static_cast<float>(needed));
    text.SetText(Format("<color={}>{}</color>/{}", colour, points, needed));
}

void EventProgress::ShowBox(const String& eventId, engine::Image& picture) {
    String chestId = Service<GameModeEventModule>()->GetChestIdForCurrentEvent(eventId);
    if (auto box = Service<Definitions>()->PirateBoxDefDict.GetOr(chestId, nullptr))
        picture.SetSprite(Service<SpritesDatabase>()->GetSprite(box->Icon));
}
