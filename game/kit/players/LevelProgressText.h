// How far the player is on the way to the next level, as "3 200/6 030". It counts from the start of the level, as the
// bar beside it does.
#pragma once

#include "game/services/texts/Grouped.h"
#include "sharedlogic/modules/ExperienceModule.h"

inline String LevelProgressText(const ExperienceModule& experience) {
    int32_t start = experience.CurrentLevelExp();
    return Format("{}/{}", Grouped(experience.Exp() - start), Grouped(experience.NextLevelExp() - start));
}
