/*
 * Shows a kill, final blow or assist: StartEffect sets the line for the kind, lets Play write the
 * reward and show the pop-up, then plays a sound unless it was an assist.
 */
#include "game/battle/hud/scores/MainMenuUiKillEffect.h"

#include "base/Log.h"
#include "engine/sound/Sound.h"
#include "engine/ui/widgets/Text.h"
#include "game/battle/player/KillType.h"
#include "game/core/Utilities.h"
#include "game/services/texts/ILocalization.h"

COMPONENT(MainMenuUiKillEffect, BASE(RewardPopUp), FIELD(_ctpRewardText), FIELD(_killTypeText))

static const char* KillTerm(KillType type) {
    switch (type) {
    case KillType::KILL: return "GotKill";
    case KillType::FINAL_BLOW: return "GotFinalBlow";
    case KillType::ASSIST: return "GotAssist";
    default: Log::Error("Kill type is undefined!"); return "";
    }
}

void MainMenuUiKillEffect::OnCreated() { BecomeInstance(Instance, *this); }

void MainMenuUiKillEffect::StartEffect(int ctpReward, KillType killType) {
    if (!Owner().IsActive()) return;
    _killTypeText->SetText(_localization->Get(KillTerm(killType)));
    Play(*_ctpRewardText, ctpReward);
    // Must follow Play, which writes "+N" into this label and would undo the blanking.
    if (!IsTeamMode(Utilities::GetRoundType())) _ctpRewardText->SetText(""); // bots' waves score by other rules
    if (killType != KillType::ASSIST) engine::Sound::Play("kill");
}
