#include "engine/core/Headless.h"
#include "engine/render/Camera.h"
#include "engine/templates/Templates.h"
#include "game/battle/cameras/JX_GameSceneInitial.h"
#include "game/battle/targeting/GuidedWeaponAimingSystem.h"

#include <gtest/gtest.h>
#include <set>

TEST(Aiming, ParallelRaysMeetAtTheTargetsOrigin) {
    auto closest = &GuidedWeaponAimingSystem::GetClosestPointToRay;
    EXPECT_EQ(closest({}, {0, 0, 2}, {10, 3, 50}, {-2, 0, 0}), Vec3(0, 3, 50));
    EXPECT_EQ(closest({}, {0, 0, 2}, {10, 3, 50}, {0, 0, -1}), Vec3(10, 3, 50));
}

TEST(ObserverCameras, OneShowsAtATimeAndTheLastIsNeverDrawnFirst) {
    engine::Headless app;
    auto level = engine::Templates::FromText(R"(<object name="Level"><JX_GameSceneInitial GameCamera="#Eye"/>
        <object name="Eye"><Camera/></object><object name="A" tags="ObserverCamera"><Camera/></object>
        <object name="B" tags="ObserverCamera"><Camera/></object><object name="C" tags="ObserverCamera"><Camera/></object>
        </object>)")
                     ->Copy()
                     ->Find<JX_GameSceneInitial>();
    auto shown = [] {
        std::string names;
        for (const engine::Camera* camera : engine::Camera::All()) names += camera->Owner().Name().Std();
        return names;
    };
    EXPECT_EQ(shown(), "Eye");
    std::set<std::string> drawn;
    for (int i = 0; i < 50; i++) level->StartRandomObserve(false), drawn.insert(shown());
    EXPECT_EQ(drawn, (std::set<std::string>{"A", "B"}));
    level->CurrentObserveIndex = 1;
    for (const char* next : {"C", "A"}) {
        level->NextObserve();
        EXPECT_EQ(shown(), next);
    }
    level->StopObserve();
    EXPECT_EQ(shown(), "Eye");
}
