/*
 * Shows given rewards as cards in a pop-up and closes on the next press. The SetData variants all
 * end in Show, which adds the cards through the visualizer; the container is emptied when the
 * screen is enabled, so a second call in the meantime adds to the row. Mouse, touch, back key and
 * close button all lead to OnCloseRewardBauton.
 */
#include "game/ui/rewards/DiDuzeredaroDuzuvEvaredUdodiz.h"

#include "engine/input/Input.h"
#include "engine/motion/Tween.h"
#include "engine/ui/canvas/PressGuard.h"

using namespace engine;

COMPONENT(DiDuzeredaroDuzuvEvaredUdodiz, FIELD(_rewardContainer), FIELD(_style), FIELD(_close), FIELD(_capture),
          FIELD(_rewardlabel), HANDLER(OnCloseRewardBauton))
COMPONENT(UiChestRewardScreen, FIELD(_rewardContainer), FIELD(_style), HANDLER(OnCloseRewardBauton))

void DiDuzeredaroDuzuvEvaredUdodiz::OnCreated() {
    if (_close) _close->OnClick.Subscribe(this, &DiDuzeredaroDuzuvEvaredUdodiz::OnCloseRewardBauton);
}

void DiDuzeredaroDuzuvEvaredUdodiz::SetData(const Ref<ChestsRewardDef>& reward) {
    Show(List<Ref<ChestsRewardDef>>{reward}, _style, false);
}

void DiDuzeredaroDuzuvEvaredUdodiz::SetData(const List<Ref<ChestsRewardDef>>& rewards) { Show(rewards, _style, true); }

// Blueprints with the same item id become one card: amounts 5 and 3 give 8, with the tier of the
// first. The sums are new objects, so the given rewards stay unchanged.
void DiDuzeredaroDuzuvEvaredUdodiz::SetDataBlueprints(const List<Ref<ChestsRewardDef>>& blueprints) {
    List<Ref<ChestsRewardDef>> sums;
    for (const Ref<ChestsRewardDef>& one : blueprints) {
        Ref<ChestsRewardDef> sum =
            sums.Find([&](const Ref<ChestsRewardDef>& other) { return other->ItemId == one->ItemId; });
        if (!sum) sums.Add(sum = New<ChestsRewardDef>({.ItemType = "bp", .ItemId = one->ItemId, .Tier = one->Tier}));
        sum->Amount += one->Amount;
    }
    Show(sums, "chest_reward_blueprint", true);
}

void DiDuzeredaroDuzuvEvaredUdodiz::Show(const List<Ref<ChestsRewardDef>>& rewards, const String& style,
                                         bool withHeading) {
    if (_close) Tween::Scale(_close, Vec3(1), 0.5f);
    _rewardlabel->SetActive(withHeading);
    for (const Ref<ChestsRewardDef>& reward : rewards) _rewardVisualizer->AddTo(*_rewardContainer, reward, style);
    _capture->SetActive(true);
}

// Without the guard, the press that opened the screen could close it at once.
void DiDuzeredaroDuzuvEvaredUdodiz::OnFrame() {
    if (!PressGuard::HasScreenJustCome() && (Input::MouseDown(0) || !Input::Touches().empty())) OnCloseRewardBauton();
}

bool DiDuzeredaroDuzuvEvaredUdodiz::OnBackKey() {
    OnCloseRewardBauton();
    return true;
}

// One press on the close button can arrive through both OnFrame and OnClick; a screen that is
// already leaving ignores the second, so onClosed is not raised twice.
void DiDuzeredaroDuzuvEvaredUdodiz::OnCloseRewardBauton() {
    if (Owner().IsLeaving()) return;
    _gui->Close(*this);
    onClosed();
}

void UiChestRewardScreen::OnFrame() {
    if (Input::MouseDown(0)) OnCloseRewardBauton();
}
