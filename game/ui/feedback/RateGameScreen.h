// Asks for one to five stars. Five lead to the game's page in the store, fewer to the feedback form. Any answer but
// "later" is the last time that the player is asked.
#pragma once

#include "engine/core/Behaviour.h"

class RateGameScreen : public engine::Behaviour {
public:
    void Close() { RateLater(); }
    void RateLater();
    void NeverRate();
    void OnRatingStarClick(Ref<engine::Object> star);

protected:
    void OnEnabled() override;
    void OnFrame() override;

private:
    static constexpr float REDIRECT_DELAY = 0.2f;

    engine::Routine Redirect(bool toStore);
    void Leave();

    List<Ref<engine::Object>> _stars; // their lit pictures; set in the template
    float _timeShowing = 0;
    bool _isRated = false;
};
