// Stands for an advert: covers the whole screen for two seconds, whatever the game's time scale. The player may close
// it before.
#pragma once

#include "engine/core/Behaviour.h"

namespace engine {

class Image;
class Text;

class AdvertPanel : public Behaviour {
public:
    Event<bool> OnEnded; // whether it was seen to its end
    bool Paused = false;

    void Begin(bool rewarded);
    void Close() { End(false); }

protected:
    void OnFrame() override;

private:
    void End(bool seen);

    static constexpr float Seconds = 2;
    Ref<Image> _progress;  // set in the template
    Ref<Text> _rewardNote; // the same
    float _shown = 0;
};

} // namespace engine
