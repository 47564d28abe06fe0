// A still battle, with the camera on the enemy ahead and short ways to the parts of the interface.
#pragma once

#include "engine/core/Scenes.h"
#include "game/battle/cameras/CameraTargetingControl.h"
#include "game/battle/hud/frame/UIPanelsBehaviour.h"
#include "tests/game/battle/StillBattle.h"

struct HudBattle : StillBattle {
    explicit HudBattle(QuickBattle battle = {}, const std::function<void()>& inHangar = {})
        : StillBattle(battle, inHangar) {
        LookTowards(0);
    }

    void LookTowards(float yaw) {
        CameraTargetingControl::Instance->Reset(yaw);
        Run(0.2f);
    }
    void Play(const String& steps) { game.Play(steps); }
    bool Visible(const String& target) { return game.App().Visible(target); }
    std::string Print(const String& target) { return game.App().Print(target).Std(); }

    // By its path below "IngameCanvas", shown or not.
    template <class T> static T& Part(std::string_view path) {
        return *UIPanelsBehaviour::Instance->Owner().ChildNamed(path)->Find<T>();
    }
};
