// The markers that hover over capture zones and grab points: a ring that fills in the colour of a team, as the local
// player sees it, around a sign that turns yellow while both teams are inside.
#pragma once

#include "engine/core/Behaviour.h"

namespace engine {
class Image;
class Text;
} // namespace engine

class UIPointIcon : public engine::Behaviour {
public:
    static void SetColor(const Ref<engine::Image>& image, Colour colour); // of one that a template may leave out

protected:
    void ShowTeam(int team, bool conflicted, const Ref<engine::Image>& icon,
                  const Ref<engine::Image>& background) const;
    void ShowProgress(float value) const;

private:
    Ref<engine::Image> _progressIcon;
    Colour _team0Color, _team1Color; // the player's team; any other, also none
    Colour _conflictedColor;
};

class UICapturePointIcon : public UIPointIcon {
public:
    void SetTeam(int team, bool conflicted, const String& label) const;
    void SetCaptureProgress(float value) const { ShowProgress(value); }

protected:
    void OnEnabled() override; // the tutorial shows the label in place of the image

private:
    Ref<engine::Text> _pointLabel;
    Ref<engine::Text> _pointBadge;                         // optional: the same letter, small, as a part of the image
    Ref<engine::Image> _captureIconImage, _captureBgImage; // optional
};

class UIGrabPointIcon : public UIPointIcon {
public:
    void SetTeam(int team, bool conflicted) const { ShowTeam(team, conflicted, _grabIconImage, _grabBgImage); }
    void SetGrabProgress(float value) const { ShowProgress(value); }

private:
    Ref<engine::Image> _grabIconImage, _grabBgImage; // optional
};
