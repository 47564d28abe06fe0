// Shows rewards that were granted already, page by page; each press of its button leads to the next. After the last one
// it fades, and its owner closes it from the handler given to `Show`.
#pragma once

#include "engine/ui/widgets/Button.h"
#include "game/services/texts/LocalizeText.h"
#include "game/ui/rewards/ChestsRewardVisualizer.h"

class UiChestRewardQueueScreen : public engine::Behaviour {
public:
    using Page = List<Ref<ChestsRewardDef>>;

    // Queues one with all rewards on one page among the pop-ups; it closes itself and then calls `closed`.
    static void Announce(const Page& rewards, std::function<void()> closed = {}, const String& titleKey = nullptr);
    static void AnnounceEach(const Page& rewards); // the same with a page for each

    void SetData(const List<Page>& pages);
    void SetDataList(const Page& rewards) { SetData(List<Page>{rewards}); }
    void SetDataQueue(const Page& rewards); // a page each
    void Show(std::function<void()> completeHandler);
    void ShowNextOrClose();

    bool useCapture = true; // the blurred screen behind it

protected:
    void OnEnabled() override;

private:
    static Ref<UiChestRewardQueueScreen> Queue(std::function<void()> closed);
    engine::Routine Begin();
    void ShowPage(const Page& page);
    void PlayClosing();

    Ref<engine::Transform> _rewardContainer;
    String _style = "chest_reward_new";
    Ref<engine::Button> _claimButton;
    Ref<LocalizeText> _title;
    Ref<engine::Object> _capture;
    List<Page> _data = nullptr;
    int _showIndex = -1;
    std::function<void()> _completeHandler;
    bool _isProcessed = false; // busy: presses are ignored
    bool _isWaitingForItsTurn = false;
    Service<ChestsRewardVisualizer> _rewardVisualizer;
};
