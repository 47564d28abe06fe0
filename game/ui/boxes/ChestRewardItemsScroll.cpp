/*
 * Spins a strip of reward cards and stops it with the chosen one in the centre.
 * GenerateRewardItems stores the result and starts Spin, which waits for the end of the frame,
 * fills the carousel and computes the way to go. OnFrame then moves the content while Fill, called
 * for cells that enter, corrects the rest of the way. OnScrollFinished centres the card and
 * reports the reward.
 */
#include "game/ui/boxes/ChestRewardItemsScroll.h"

#include "engine/core/Time.h"
#include "engine/maths/Maths.h"

using namespace engine;

COMPONENT(ChestRewardItemsScroll, FIELD(_rewardItemsContainer), FIELD(_scrollRect), FIELD(_rewardItem), FIELD(_style),
          FIELD(itemsToScroll), FIELD(_koeffVelocity))
COMPONENT(UiSubmarineChestRewardItemsScroll, BASE(ChestRewardItemsScroll))

void ChestRewardItemsScroll::OnStarted() {
    if (_rewardItem) _rewardItem->SetActive(false);
}

void ChestRewardItemsScroll::GenerateRewardItems(const List<Ref<ChestsRewardDef>>& possibleRewards,
                                                 int actualRewardIdx) {
    // The list must not be empty and the index must lie within it; neither is tested.
    _finalRewardDef = possibleRewards[actualRewardIdx];
    if (!_rewardItem) {
        _rewardItem = &_rewardVisualizer->AddTo(Place(), possibleRewards[0], _style)->Owner();
        _rewardItem->SetActive(false);
    }
    // Holds OnFrame back until Spin has new lengths, or the old spin's numbers would move the
    // strip.
    _isInitialized = false;
    // The routine goes on after this call returns, so it gets its own copy of the list.
    StartRoutine(Spin(possibleRewards.Copy(), actualRewardIdx));
}

Routine ChestRewardItemsScroll::Spin(List<Ref<ChestsRewardDef>> rewards, int actualRewardIdx) {
    constexpr int ShortList = 9;
    if (_startPos == Vec3()) _startPos = _scrollRect->Content()->LocalPosition();
    co_await EndOfFrame();
    _scrollRect->Content()->SetLocalPosition(_startPos);

    GridLayout& grid = *_rewardItemsContainer->Grid();
    float height = UiTransform::Of(grid).Height();
    grid.SetCellSize({height, height});
    // Five rewards become ten. The index stays valid, as it points into the first half.
    if (rewards.Count() <= ShortList) rewards.AddRange(rewards.Copy());
    _rewards = rewards;
    _rewardIndex = actualRewardIdx;
    _actualRewardItem = nullptr;
    int count = rewards.Count();
    // A carousel with no more elements than cells stands still, so it is told of all that will pass.
    _rewardItemsContainer->Init(std::max(count, itemsToScroll), _rewardItem,
                                [this](Object& cell, int element) { Fill(cell, element); });
    Layout::Rebuild(UiTransform::Of(grid));

    int cells = _rewardItemsContainer->ElementsCount();
    int rounds = std::max(1, RoundToInt(static_cast<float>(itemsToScroll) / static_cast<float>(count)));
    // With 40 items to scroll, 10 rewards, 7 cells and reward 3: rounds is 4, target 40 - 3 + 3 =
    // 40 and the last element 46. The middle cell then holds element 43, and 43 % 10 is reward 3.
    int target = rounds * count - cells / 2 + actualRewardIdx;
    _scrollLength = _startScrollLength = _rewardItemsContainer->GridItemWidth() * (static_cast<float>(target) + 0.5f);
    _finalItemNum = target + cells - 1;
    // Set last, when all that OnFrame reads is ready.
    _isInitialized = true;
}

// Each cell that enters corrects the remaining way.
void ChestRewardItemsScroll::Fill(Object& cell, int element) {
    int index = element % _rewards.Count();
    cell.Find<ChestsRewardDrawer>()->Draw(_rewards[index]);
    // If the last element is 46, the entry of 44 leaves 2.5 widths to go.
    _scrollLength = _startScrollLength =
        _rewardItemsContainer->GridItemWidth() * (static_cast<float>(_finalItemNum - element) + 0.5f);
    _hasCellPassed = true;
    // Cells are reused, so the pointer is dropped when its cell takes another reward.
    if (index == _rewardIndex)
        _actualRewardItem = &UiTransform::Of(cell);
    else if (_actualRewardItem.TryGet() == &cell.Place())
        _actualRewardItem = nullptr;
}

void ChestRewardItemsScroll::OnFrame() {
    constexpr float NearEnough = 10;
    if (!_isInitialized) return;
    if (std::exchange(_hasCellPassed, false)) OnCellPassed();
    // The step is a share of the remaining way, so the strip slows down: 1000 left at a share of
    // 0.02 moves 20, then 19.6. Such a way never quite reaches zero, hence the threshold.
    float step = _scrollLength * Time::Delta * _koeffVelocity;
    _scrollLength -= step;
    MoveContent(-step);
    if (_scrollLength <= NearEnough) OnScrollFinished();
}

void ChestRewardItemsScroll::OnScrollFinished() {
    // Cleared first, so that the end is reported once for each spin.
    _isInitialized = false;
    ClampToFinalReward();
    ScrollFinished(_finalRewardDef);
}

void ChestRewardItemsScroll::ClampToFinalReward() {
    if (!_actualRewardItem || !IsOnLastCell()) return JumpToEnd(); // skipped: the card is not there yet
    Rect card = _actualRewardItem->BoundsIn(_scrollRect->Viewport()), view = _scrollRect->ViewRect();
    float offCentre = card.x + card.width / 2 - (view.x + view.width / 2);
    float round = _rewardItemsContainer->GridItemWidth() * static_cast<float>(_rewards.Count());
    // Takes out whole rounds: with cards 200 wide and 10 rewards, an offset of 1990 is 10 short of
    // a round, so the strip moves by 10 and not by 1990.
    MoveContent(-std::remainder(offCentre, round)); // a short list shows the reward several times
}

void ChestRewardItemsScroll::JumpToEnd() {
    // Measured from the start position and not from the present one, so the distance already
    // scrolled does not matter.
    _scrollRect->Content()->SetLocalPosition(_startPos - Vec3(_startScrollLength, 0, 0));
    _scrollLength = 0;
}

void ChestRewardItemsScroll::MoveContent(float by) {
    UiTransform& content = *_scrollRect->Content();
    content.SetLocalPosition(content.LocalPosition() + Vec3(by, 0, 0));
}
