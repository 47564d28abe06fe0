// The card of one reward in the ChestManager.
#pragma once

#include "engine/ui/widgets/Image.h"
#include "engine/ui/widgets/Text.h"
#include "game/ui/rewards/ChestsRewardVisualizer.h"

class ChestScreenItem : public engine::Behaviour {
public:
    // The reference stays bound to the card's own field, so a later SetChestsRewardVisualData
    // changes what it shows.
    const ChestsRewardVisualData& GetChestsRewardVisualData() const { return _chestsRewardVisualData; }
    void SetChestsRewardVisualData(const ChestsRewardVisualData& data);

private:
    Ref<engine::Text> _caption, _description;
    Ref<engine::Image> _image;
    Ref<engine::Text> _itemLevel;   // optional
    Ref<engine::Image> _background; // optional
    // Held by value, since ChestManager passes in a temporary that is gone after the call.
    ChestsRewardVisualData _chestsRewardVisualData;
};
