#include "game/ui/campaign/BriefingToggle.h"

#include "game/core/PlayerPrefsExtended.h"

COMPONENT(BriefingToggle)

static constexpr const char* SkipBriefingKey = "SkipCampaignBriefing";

void BriefingToggle::OnCreated() { Find<engine::Toggle>()->OnChange.Subscribe(this, &BriefingToggle::OnToggle); }
void BriefingToggle::OnEnabled() { Find<engine::Toggle>()->SetOn(PlayerPrefsExtended::GetBool(SkipBriefingKey)); }
void BriefingToggle::OnToggle(bool skip) { PlayerPrefsExtended::SetBool(SkipBriefingKey, skip); }
