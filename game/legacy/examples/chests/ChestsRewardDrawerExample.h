// The examples' reward view for the ChestsRewardVisualizer. It knows two currencies, ships and items; any other reward
// leaves it as it was.
#pragma once

#include "engine/ui/widgets/Image.h"
#include "engine/ui/widgets/Text.h"
#include "game/kit/widgets/SpritesDatabase.h"
#include "game/services/texts/ILocalization.h"
#include "game/ui/rewards/ChestsRewardVisualizer.h"

class ChestsRewardDrawerExample : public ChestsRewardDrawer {
public:
    void Draw(const Ref<ChestsRewardDef>& reward) override;

protected:
    Ref<engine::Text> _name, _amount;
    Service<ILocalization> _localizationData;

private:
    Ref<engine::Sprite> _softIcon, _hardIcon;
    Ref<engine::Image> _icon;
    Service<SpritesDatabase> _spritesDatabase;
};
