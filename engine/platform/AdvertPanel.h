// Stands for an advert: covers the whole screen for two seconds, whatever the game's time scale. The player may close
// it before.
#pragma once

#include "engine/ui/widgets/BackKey.h"

namespace engine {

class Image;
class Text;

class AdvertPanel : public Behaviour, public IBackKey {
public:
    Event<bool> OnEnded; // whether it was seen to its end
    bool Paused = false;

    void Begin(bool rewarded);
    void Close() { End(false); }

protected:
    void OnFrame() override;
    bool OnBackKey() override; // not where it would cost the reward

private:
    void End(bool seen);

    static constexpr float Seconds = 2;
    Ref<Image> _progress;  // set in the template
    Ref<Text> _rewardNote; // the same
    float _shown = 0;
    bool _isRewarded = false;
};

} // namespace engine
