/*
 * Shows rewards page by page in a queued pop-up and calls a handler after the last one. Announce
 * puts its rewards on one page, AnnounceEach gives each reward its own. Queue starts the screen at
 * once if it is active, or else leaves that to OnEnabled when its turn comes. From then on
 * ShowNextOrClose moves through the pages, and _isProcessed blocks it while a step is still
 * playing.
 */
#include "game/ui/rewards/UiChestRewardQueueScreen.h"

#include "engine/motion/Animator.h"
#include "engine/motion/Tween.h"
#include "engine/sound/Sound.h"
#include "game/kit/framework/NotificationGui.h"

using namespace engine;

COMPONENT(UiChestRewardQueueScreen, FIELD(_rewardContainer), FIELD(_style), FIELD(_claimButton), FIELD(_capture),
          FIELD(_title), FIELD(useCapture), HANDLER(ShowNextOrClose))

void UiChestRewardQueueScreen::Announce(const Page& rewards, std::function<void()> closed, const String& titleKey) {
    Ref<UiChestRewardQueueScreen> screen = Queue(std::move(closed));
    if (!titleKey.IsNull()) screen->_title->SetKey(titleKey);
    screen->SetDataList(rewards);
}

void UiChestRewardQueueScreen::AnnounceEach(const Page& rewards) { Queue({})->SetDataQueue(rewards); }

// It shows its first page at the end of the frame at the earliest.
Ref<UiChestRewardQueueScreen> UiChestRewardQueueScreen::Queue(std::function<void()> closed) {
    Ref<NotificationGui> popUps = ContainerHolder::Get().Resolve<NotificationGui>();
    Ref<UiChestRewardQueueScreen> screen = popUps->Show<UiChestRewardQueueScreen>();
    // The screen keeps this function in _completeHandler, so it captures a plain pointer; a Ref
    // would make the screen hold itself.
    auto close = [popUps, screen = screen.Get(), closed = std::move(closed)] {
        popUps->Close(Ref<UiChestRewardQueueScreen>(screen));
        if (closed) closed();
    };
    screen->_isWaitingForItsTurn = !screen->Owner().IsActive();
    if (screen->_isWaitingForItsTurn)
        screen->_completeHandler = close;
    else
        screen->Show(close);
    return screen;
}

// Handing over the same list again keeps the place in it; a different one starts from its first
// page.
void UiChestRewardQueueScreen::SetData(const List<Page>& pages) {
    if (_data.IsSame(pages)) return;
    _data = pages;
    _showIndex = 0;
}

void UiChestRewardQueueScreen::SetDataQueue(const Page& rewards) {
    List<Page> pages;
    for (const Ref<ChestsRewardDef>& reward : rewards) pages.Add(Page{reward});
    SetData(pages);
}

void UiChestRewardQueueScreen::OnEnabled() {
    UIExtensions::DestroyChildren(*_rewardContainer);
    _capture->SetActive(useCapture);
    if (std::exchange(_isWaitingForItsTurn, false)) Show(_completeHandler);
}

void UiChestRewardQueueScreen::Show(std::function<void()> completeHandler) {
    if (std::exchange(_isProcessed, true)) return;
    _completeHandler = std::move(completeHandler);
    Owner().SetActive(true);
    StartRoutine(Begin());
}

Routine UiChestRewardQueueScreen::Begin() {
    // The callers of Queue set the rewards after it returns, so the first page has to wait until
    // they are there.
    co_await EndOfFrame();
    _isProcessed = false;
    ShowNextOrClose();
}

void UiChestRewardQueueScreen::ShowNextOrClose() {
    if (_isProcessed || _data.IsNull()) return;
    _isProcessed = true;
    _claimButton->SetInteractable(false);
    // With two pages, the first two calls show them and the third closes the screen.
    if (_showIndex < _data.Count())
        ShowPage(_data[_showIndex++]);
    else
        PlayClosing();
}

void UiChestRewardQueueScreen::ShowPage(const Page& page) {
    UIExtensions::DestroyChildren(*_rewardContainer);
    Sound::Play("reward_01");
    // The button and the flag are released together when the punch ends, so a page can't be
    // skipped before that.
    Tween::Punch(_claimButton, Vec3(1), 0.5f, 6, 0.7f).OnDone(this, [this] {
        _claimButton->SetInteractable(true);
        _isProcessed = false;
    });
    for (const Ref<ChestsRewardDef>& reward : page) _rewardVisualizer->AddTo(*_rewardContainer, reward, _style);
}

// _isProcessed stays set here, so further presses do nothing during the closing.
void UiChestRewardQueueScreen::PlayClosing() {
    Tween::Scale(_claimButton, Vec3(0.8f), 0.05f).OnDone(this, [this] { _claimButton->Owner().SetActive(false); });
    _capture->Find<Animator>(Own, AlsoInactive)->SetBool("Close", true);
    CallLater(0.5f, [this] {
        // The handler is taken out before it runs, so it is called once at most and is no longer
        // stored in the screen that it closes.
        if (auto handler = std::exchange(_completeHandler, {})) handler();
    });
}
