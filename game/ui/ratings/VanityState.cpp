#include "game/ui/ratings/VanityState.h"

#include "base/Container.h"
#include "game/core/FormatTime.h"
#include "game/services/gameserver/SharedTime.h"
#include "game/services/texts/ILocalization.h"

DATA(RatingGroup, FIELD(Rating), FIELD(PercentToDisplay), FIELD(Icon), FIELD(Color), FIELD(Rarity), FIELD(Default))
COMPONENT(VanityState, FIELD(_ratingGroups))

Ref<RatingGroup> VanityState::GetDefaultGroup() const {
    Ref<RatingGroup> found = _ratingGroups.Find([](const Ref<RatingGroup>& group) { return group->Default; });
    if (!found) throw Error("no rating group is the default one");
    return found;
}

TimeSpan SeasonRating::Remaining() const { return end - Service<SharedTime>()->Now() + TimeSpan::FromSeconds(5); }

String SeasonRating::Report() const {
    return Service<ILocalization>()->Format("top_raitng_report", {Format("{}", group->PercentToDisplay)});
}

String SeasonRating::Timer() const {
    return Format("{} {}", Service<ILocalization>()->Get("season_timer"), FormatTime::Format(Remaining()));
}
