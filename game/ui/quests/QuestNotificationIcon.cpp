/*
 * Keeps an icon in step with the quest module and shows banner messages one at a time. The icon
 * works out its whole state anew on each event, whatever the event carries. The banner queues its
 * texts, and the end of one animation starts the next.
 */
#include "game/ui/quests/QuestNotificationIcon.h"

#include "game/services/gameserver/SharedTime.h"
#include "sharedlogic/modules/QuestModule.h"

using namespace engine;

namespace TavrinLib::Quests {

COMPONENT(QuestNotificationIcon, FIELD(_questDoneImage), FIELD(_questActiveImage))
COMPONENT(QuestNotificationScreen, FIELD(_text), FIELD(_animRoot), FIELD(_animatedOffset), HANDLER(ShowMessage))

void QuestNotificationIcon::OnStarted() {
    _questModule->OnQuestCompleted.Subscribe(this, [this](Ref<QuestDef>) { UpdateIcon(); });
    _questModule->OnListChanged.Subscribe(this, [this] { UpdateIcon(); });
    _questModule->OnNewQuest.Subscribe(this, [this](String) { UpdateIcon(); });
}

void QuestNotificationIcon::UpdateIcon() {
    bool isDone = _questModule->AnyCompletedQuests();
    _questDoneImage->SetEnabled(isDone);
    // A finished quest takes precedence: the active picture shows only when nothing waits to be
    // claimed.
    _questActiveImage->SetEnabled(!isDone && _questModule->HasActiveQuests(_sharedTime->Now()));
    // The old pulse must end before a new one starts, or both would drive the same alpha.
    TryToKillSeq();
    if (!isDone) return;
    _seq = Tween::Sequence()
               .Append(Tween::Alpha(_questDoneImage, 1, 0.55f))
               .Append(Tween::Alpha(_questDoneImage, 0.2f, 1.25f))
               .Loop();
}

void QuestNotificationScreen::ShowMessage(const String& message) {
    _messagesToShow.push(message);
    UpdateQueue();
}

void QuestNotificationScreen::UpdateQueue() {
    // A message arriving during an animation just waits; OnDone comes back here for it. Each one
    // takes 5 seconds: 0.5 in, 4 still, 0.5 out.
    if (_messagesToShow.empty() || _seq.IsPlaying()) return;
    _text->SetText(_messagesToShow.front());
    _messagesToShow.pop();
    _animRoot->SetAnchoredPosition(_animatedOffset);
    _seq = Tween::Sequence()
               .Append(Tween::Anchored(_animRoot, {}, 0.5f))
               .Pause(4)
               .Append(Tween::Anchored(_animRoot, _animatedOffset, 0.5f))
               .OnDone(this, [this] {
                   // Cleared first, so that the finished sequence cannot count as playing and hold
                   // up the next message.
                   _seq = {};
                   UpdateQueue();
               });
}

} // namespace TavrinLib::Quests
