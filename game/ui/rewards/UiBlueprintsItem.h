// One kind of blueprint, an upgrade line and a tier, with a count: the player's stock in the workshop, or what a reward
// or an offer holds. Every part of it is optional.
#pragma once

#include "base/Container.h"
#include "engine/ui/widgets/Button.h"
#include "engine/ui/widgets/Image.h"
#include "engine/ui/widgets/Text.h"
#include "game/kit/widgets/SpritesDatabase.h"
#include "game/services/texts/ILocalization.h"
#include "sharedlogic/modules/BlueprintModule.h"

struct BluprientIconType : Referable {
    SubmarineBlueprintType type = SubmarineBlueprintType::None;
    Ref<engine::Sprite> icon;
};

class UiBlueprintsItem : public engine::Behaviour {
public:
    void SetBlueBrintView(SubmarineBlueprintType type, int32_t tierCount);
    void SetBlueBrintView(const String& type, int32_t tierCount, int32_t amount);
    void SetBlueprintText(int32_t count);
    void SetBlueprintIcon(const Ref<engine::Sprite>& icon);
    void SetTierBlueprint(int32_t shownTier);
    void OnShowDescription();

    SubmarineBlueprintType BlueprientType() const { return _type; }
    int32_t BlueprientTier() const { return tier; }

protected:
    void OnCreated() override;

private:
    Ref<engine::Image> _blueprintIcon, _tierImage, _bgImage;
    Ref<engine::Text> _blueprintCount;
    Ref<engine::Button> _descriptionButton;
    List<Ref<BluprientIconType>> _blueprintsIcon;
    List<Colour> _tierColor;
    SubmarineBlueprintType _type = SubmarineBlueprintType::None;
    int32_t tier = 0;

    Service<BlueprintModule> _blueprintModule;
    Service<SpritesDatabase> _spritesDatabase;
    Service<ILocalization> _localization;
};
