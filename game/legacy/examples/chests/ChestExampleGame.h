// The part of the host game in the chests' example: it says how each reward looks on its card.
#pragma once

#include "game/services/texts/ILocalization.h"
#include "game/ui/rewards/ChestsRewardVisualizer.h"

// What the plain chest screens ask of the game that they run in.
class IChestsConcreteGameInterface {
public:
    virtual ~IChestsConcreteGameInterface() = default;
    virtual ChestsRewardVisualData GetRewardVisualData(const ChestsRewardDef& reward) = 0;
};

class ChestExampleGame : public engine::Behaviour, public IChestsConcreteGameInterface {
public:
    ChestsRewardVisualData GetRewardVisualData(const ChestsRewardDef& reward) override;

private:
    Ref<engine::Sprite> _testItemSprite, _softIcon, _hardIcon;
    List<Ref<engine::Sprite>> _ships, _items; // named like their items
    Service<ILocalization> _localizationData;
};
