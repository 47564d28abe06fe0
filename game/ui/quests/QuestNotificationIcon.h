// Two pieces for any screen that wants to tell of quests: an icon for a button, and a banner. The hub has a mark of its
// own.
#pragma once

#include "base/Container.h"
#include "engine/motion/Tween.h"
#include "engine/ui/widgets/Image.h"
#include "engine/ui/widgets/Text.h"

#include <queue>

class QuestModule;
class SharedTime;

namespace TavrinLib::Quests {

// One picture pulses while a quest waits to be claimed; otherwise another shows while some are under way.
class QuestNotificationIcon : public engine::Behaviour {
public:
    void UpdateIcon();

protected:
    void OnStarted() override;
    void OnEnabled() override { UpdateIcon(); }

private:
    void TryToKillSeq() { _seq.Kill(); }

    Ref<engine::Image> _questDoneImage, _questActiveImage;
    engine::Tween _seq;
    Service<QuestModule> _questModule;
    Service<SharedTime> _sharedTime;
};

// Slides one text after the other in and out.
class QuestNotificationScreen : public engine::Behaviour {
public:
    void ShowMessage(const String& message);
    void KillTween() { _seq.Kill(); }

private:
    void UpdateQueue();

    Ref<engine::Text> _text;
    Ref<engine::UiTransform> _animRoot;
    Vec2 _animatedOffset; // where it hides
    engine::Tween _seq;
    std::queue<String> _messagesToShow;
};

} // namespace TavrinLib::Quests
