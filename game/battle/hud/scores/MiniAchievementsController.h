// Small feats of a battle. Participants, projectiles and game modes give them here; the interface shows and counts
// them. The names of the kinds are parts of the names of their sprites and texts.
#pragma once

#include "base/Enum.h"
#include "base/Event.h"

ENUM_HERE(MiniAchivements, none, point_capture, kill_enemy_in_cp, kill_enemy, survive, main_torpedo_hit,
          aux_torpedo_hit_explosive, aux_torpedo_hit_head, aux_torpedo_hit_body)

class MiniAchievementsController {
public:
    static inline Event<MiniAchivements> AchievementRecieved;

    static void GiveAchievement(MiniAchivements achievementId) { AchievementRecieved(achievementId); }
};
