/*
 * Looks up the text and the scores at each enabling and writes once. If either is missing, the
 * text stays as it was.
 */
#include "game/legacy/battle/UITeamScore.h"

#include "engine/core/Scenes.h"
#include "engine/ui/widgets/Text.h"
#include "game/battle/hud/scores/ScoreUiBehaviour.h"
#include "game/kit/widgets/StringCache.h"

COMPONENT(UITeamScore, FIELD(_team))

void UITeamScore::OnEnabled() {
    Ref<engine::Text> text = Find<engine::Text>();
    Ref<ScoreUiBehaviour> scores = engine::Scenes::Find<ScoreUiBehaviour>();
    if (!text || !scores) return;
    // Any value other than MyTeam takes the second count.
    text->SetText(Keldrath::StringCache::ToStringFast(_team == Team::MyTeam ? scores->Team1ScoreCount()
                                                                            : scores->Team2ScoreCount()));
}
