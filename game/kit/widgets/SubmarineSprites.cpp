/*
 * Picks a submarine's sprite from a list by faction or by type, and derives the name of a module's
 * picture from its id.
 */
#include "game/kit/widgets/SubmarineSprites.h"

#include "engine/core/Class.h"

DATA(SubmarineFactionSprites, FIELD(faction), FIELD(sprite))
DATA(SubmarineTypeSprite, FIELD(type), FIELD(sprite))

Ref<engine::Sprite> SpriteOf(const List<SubmarineFactionSprites>& list, SubmarineFaction faction) {
    return list.Find([faction](const SubmarineFactionSprites& entry) { return entry.faction == faction; })
        .GetSprite(faction);
}

Ref<engine::Sprite> SpriteOf(const List<SubmarineTypeSprite>& list, SubmarineType type) {
    return list.Find([type](const SubmarineTypeSprite& entry) { return entry.type == type; }).GetSprite(type);
}

String PictureOf(const String& moduleId, ModuleSlotType slot) {
    // League emblems keep their whole id and gain a suffix; other modules lose their ending below.
    if (slot == ModuleSlotType::EmblemSlot && moduleId.Contains("league")) return moduleId + "_ui";
    // Drops the last two characters, so "cannon_3" gives "cannon". The maximum stops the unsigned
    // subtraction from wrapping round: an id of one character gives an empty name.
    return String(moduleId.View().substr(0, std::max<size_t>(moduleId.View().size(), 2) - 2));
}
