// Two cards for the parts of a season's reward, its box and its emblems. The season's screen shows one band instead.
#pragma once

#include "engine/motion/Tween.h"
#include "game/ui/hangar/equipment/UiConsumableItem.h"
#include "sharedlogic/tables/RewardDefs.h"

class Definitions;

class UiLeagueRewardChestItem : public engine::Behaviour {
public:
    void SetRewardStateChest(const S::ChestDef& chest);
    void SetChestIcon(const Ref<engine::Sprite>& icon); // it pulses from then on
    void SetTitleText(const String& title) { _titleText->SetText(title); }

private:
    Ref<engine::Text> _titleText;
    Ref<engine::Image> _chestImage;
    Service<SpritesDatabase> _spritesDatabase;
    engine::Tween _pulse;
};

class UiLeagueRewardEmblemItem : public engine::Behaviour {
public:
    void SetRewardStateEmblem(const List<Ref<ChestsRewardDef>>& rewards); // those that are emblems
    Ref<Keldrath::UiConsumableItem> AddEmblem(const String& itemId, int32_t amount);
    void SetTitleText(const String& title) { _titleText->SetText(title); }

private:
    Ref<engine::Text> _titleText;
    Ref<engine::Transform> _content;
    Ref<Keldrath::UiConsumableItem> _emblemPrefub;
    Service<SpritesDatabase> _spritesDatabase;
    Service<Definitions> _definitions;
};
