// The roulette's strip: reward cards race past, slow down and stop with the one that was won in the middle of the view.
// The sums hold for a view that is an even number of cells wide, with the content resting one cell left of it.
#pragma once

#include "game/kit/widgets/CarouselHorizontal.h"
#include "game/ui/rewards/ChestsRewardVisualizer.h"

class ChestRewardItemsScroll : public engine::Behaviour {
public:
    Event<const Ref<ChestsRewardDef>&> ScrollFinished; // with what was won
    Event<> OnCellPassed;                              // at most once a frame

    void GenerateRewardItems(const List<Ref<ChestsRewardDef>>& possibleRewards, int actualRewardIdx);
    void OnScrollFinished(); // also cuts a spin short
    bool IsSpinning() const { return _isInitialized; }
    bool IsOnLastCell() const { return _startScrollLength < _rewardItemsContainer->GridItemWidth(); }

protected:
    void OnStarted() override;
    void OnDisabled() override { _isInitialized = false; }
    void OnFrame() override;
    virtual void ClampToFinalReward(); // by measuring where the card is
    void JumpToEnd();                  // the carousel then fills the cells that were left out

private:
    engine::Routine Spin(List<Ref<ChestsRewardDef>> rewards, int actualRewardIdx);
    void Fill(engine::Object& cell, int element);
    void MoveContent(float by);

    Ref<CarouselHorizontal> _rewardItemsContainer;
    Ref<engine::ScrollView> _scrollRect;
    Ref<engine::Object> _rewardItem; // the cells' template; without one, a card of `_style`
    String _style = "roulette";
    int itemsToScroll = 100;     // about
    float _koeffVelocity = 0.6f; // the share of the remaining way that a second covers

    List<Ref<ChestsRewardDef>> _rewards;
    int _rewardIndex = 0;
    Ref<ChestsRewardDef> _finalRewardDef;
    Ref<engine::UiTransform> _actualRewardItem; // the newest cell that shows it
    int _finalItemNum = 0;                      // the last element to enter the view
    float _scrollLength = 0, _startScrollLength = 0;
    Vec3 _startPos;
    bool _isInitialized = false, _hasCellPassed = false;
    Service<ChestsRewardVisualizer> _rewardVisualizer;
};

// The game's strip, which works its last position out instead of measuring it.
class UiSubmarineChestRewardItemsScroll : public ChestRewardItemsScroll {
protected:
    void ClampToFinalReward() override { JumpToEnd(); }
};
