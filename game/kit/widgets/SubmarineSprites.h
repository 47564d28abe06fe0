// Entries of the lists that templates fill: which picture stands for a faction or a type of boat.
//
//     _flag->SetSprite(SpriteOf(_factionSprites, def->Faction));
#pragma once

#include "engine/render/Sprite.h"
#include "sharedlogic/layouts/Types.h"
#include "sharedlogic/modules/ConsumableModule.h"
#include "sharedlogic/tables/TableEnums.h"

struct SubmarineFactionSprites {
    SubmarineFaction faction = SubmarineFaction::None;
    Ref<engine::Sprite> sprite;
    const Ref<engine::Sprite>& GetSprite(SubmarineFaction) const { return sprite; }
};

struct SubmarineTypeSprite {
    SubmarineType type = SubmarineType::None;
    Ref<engine::Sprite> sprite;
    const Ref<engine::Sprite>& GetSprite(SubmarineType) const { return sprite; }
};

// The name of a module's picture: ids end in the tier, which pictures do not tell apart.
String PictureOf(const String& moduleId, ModuleSlotType slot);

// The picture of the entry that matches, or none.
Ref<engine::Sprite> SpriteOf(const List<SubmarineFactionSprites>& list, SubmarineFaction faction);
Ref<engine::Sprite> SpriteOf(const List<SubmarineTypeSprite>& list, SubmarineType type);
