// A still battle, with the camera on the enemy ahead and short ways to the parts of the interface.
#pragma once

#include "engine/core/Scenes.h"
#include "engine/physics/Body.h"
#include "engine/render/Camera.h"
#include "game/battle/cameras/CameraTargetingControl.h"
#include "game/battle/hud/frame/UIPanelsBehaviour.h"
#include "game/core/Utilities.h"
#include "tests/game/battle/StillBattle.h"

struct HudBattle : StillBattle {
    explicit HudBattle(QuickBattle battle = {}, const std::function<void()>& inHangar = {})
        : StillBattle(battle, inHangar) {
        PutInSight(enemy, {0, 0, 200});
    }

    // At the height of the camera, where a level look finds it.
    void PutInSight(const Ref<PlayerController>& vessel, Vec3 fromMe) {
        Vec3 point = me->Place().Position() + fromMe;
        point.y = Utilities::GetCamera()->Place().Position().y;
        vessel->Rigidbody()->Teleport(point, vessel->Place().Rotation());
        Run(0.1f);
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
