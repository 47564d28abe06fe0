#include "game/ui/ratings/RankIconsHolder.h"

COMPONENT(RankIconsHolder, FIELD(_ranks))

void RankIconsHolder::OnCreated() {
    for (const Ref<engine::Sprite>& rank : _ranks) _ranksDict.Set(rank->Name(), rank);
}

Ref<engine::Sprite> RankIconsHolder::GetRankIcon(const String& name) const {
    Ref<engine::Sprite> icon = _ranksDict.GetOr(name, nullptr);
    if (!icon) Log::Error("No rank icon for {}", name);
    return icon;
}
