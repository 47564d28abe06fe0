// The grid, the search and its worker, on a small field: 9 × 3 × 9 cells of 10 around the origin, over a floor at −20.
#include "engine/core/Headless.h"
#include "engine/core/Scenes.h"
#include "engine/templates/Templates.h"
#include "game/battle/navigation/CreateAvoidNode.h"
#include "game/battle/navigation/GridBase.h"
#include "game/battle/navigation/MovingPath.h"
#include "game/battle/navigation/PathfindMaster.h"
#include "game/battle/navigation/PathfinderNodes.h"
#include "game/battle/weapons/AdvancedMissile.h"

#include <gtest/gtest.h>

namespace {

using namespace engine;

class Navigation : public testing::Test {
protected:
    static std::string Rock(const char* position, const char* size) {
        return fmt::format(R"(<object name="Rock" layer="Foreground" pos="{}"><BoxCollider size="{}"/></object>)",
                           position, size);
    }
    void Build(const std::string& content, const std::string& gridFields = R"(terrainColliders="#/Floor")",
               const Ref<PathfinderNodes>& cache = {}) {
        if (field) field->DestroyNow();
        std::string text = fmt::format(R"(<object name="Field">
            <GridBase maxX="9" maxY="3" maxZ="9" scale="10,10,10" scaleCollisionOffset="4,4,4" layerMask="Foreground" {}/>
            <PathfindMaster/>
            <object name="Floor" pos="-5,-25,0"><BoxCollider size="80,10,100"/></object>{}</object>)",
                                       gridFields, content);
        field = Templates::FromText(text)->Copy();
        grid = field->Find<GridBase>();
        grid->PathfinderNodesArray = cache;
        app.Frames();
    }
    bool IsWalkable(Vec3 position) const { return grid->FindNodeByPosition(position)->isWalkable; }
    std::vector<Vec3> Way(Vec3 from, Vec3 to) const {
        Pathfinder search(grid->FindNodeByPosition(from), grid->FindNodeByPosition(to), {});
        search.FindPath();
        std::vector<Vec3> way;
        for (const Node* cell : search.foundPath) way.push_back(cell->worldPosition);
        return way;
    }

    Headless app{AppOptions{.mode = AppMode::Headless, .stepped = true}};
    Ref<Object> field;
    Ref<GridBase> grid;
};

TEST_F(Navigation, CellsAreOpenAboveGroundAndClearOfRock) {
    Build(Rock("0,0,0", "10,10,10") + R"(<object name="Hill" pos="-30,-15,0"><BoxCollider size="8,20,8"/></object>
          <object name="Ice" pos="-30,15,30"><BoxCollider size="8,20,8"/></object>)",
          R"(terrainColliders="#/Floor #/Hill" roofColliders="#/Ice")");
    const struct {
        const char* where;
        Vec3 position;
        bool walkable;
    } cases[] = {{"open water", {20, 0, 20}, true},        {"in a rock", {0, 0, 0}, false},
                 {"in a hill", {-30, -10, 0}, false},      {"above it", {-30, 0, 0}, true},
                 {"in the roof", {-30, 10, 30}, false},    {"below it", {-30, 0, 30}, true},
                 {"beyond the terrain", {40, 0, 0}, false}};
    for (const auto& one : cases) EXPECT_EQ(IsWalkable(one.position), one.walkable) << one.where;

    EXPECT_EQ(grid->FindNodeByPosition({14, 900, -9999})->worldPosition, Vec3(10, 10, -40));
    EXPECT_EQ(grid->FindWalkable({3, 0, 1})->worldPosition, Vec3(10, 0, 0));
    Build(Rock("0,0,0", "200,200,200"));
    EXPECT_EQ(grid->FindWalkable({}), nullptr);
}

TEST_F(Navigation, TheWayLeadsAroundAWallAndCutsNoCorner) {
    Build(Rock("0,0,-20", "8,40,48"));
    std::vector<Vec3> around{{-10, 0, 10}, {0, 0, 10}, {10, 0, 10}, {10, 0, 0}};
    EXPECT_EQ(Way({-10, 0, 0}, {10, 0, 0}), around);
    EXPECT_TRUE(Way({-10, 0, 0}, {-10, 0, 0}).empty());

    Build(Rock("0,-10,0", "8,28,200"));
    std::vector<Vec3> over{{0, 10, 0}, {10, 0, 0}};
    EXPECT_EQ(Way({-10, 0, 0}, {10, 0, 0}), over);

    Build(Rock("0,0,0", "8,40,200"));
    EXPECT_TRUE(Way({-10, 0, 0}, {10, 0, 0}).empty());
}

TEST_F(Navigation, ACachedGridAsksNoCollider) {
    Ref<PathfinderNodes> cache = New<PathfinderNodes>();
    const std::string floor = R"(terrainColliders="#/Floor")";
    Build(Rock("0,0,0", "10,10,10"), floor, cache);
    Build("", floor, cache);
    EXPECT_FALSE(IsWalkable({}));

    Build("", floor + R"( OverridePathfinderNodesArray="true")", cache);
    Build(Rock("0,0,0", "10,10,10"), floor, cache);
    EXPECT_TRUE(IsWalkable({})) << "the override wrote the cache anew";
}

TEST_F(Navigation, AnswersComeInOrderInTheNextFrameAndEndWithTheLevel) {
    Build("");
    std::vector<size_t> lengths;
    auto ask = [&](
                   float x, std::function<void()> then = [] {}) {
        PathfindMaster::GetInstance()->RequestPathfind(grid->FindNodeByPosition({}),
                                                       grid->FindNodeByPosition({x, 0, 0}),
                                                       [&lengths, then](const NodePath& path, int64_t, Colour) {
                                                           lengths.push_back(path.size());
                                                           then();
                                                       });
    };
    ask(-40, [&] { ask(10); });
    ask(40); // not walkable
    ask(20);
    EXPECT_TRUE(lengths.empty());
    app.Frames();
    EXPECT_EQ(lengths, (std::vector<size_t>{4, 0, 2}));
    app.Frames();
    EXPECT_EQ(lengths.size(), 4u);

    ask(20);
    field->DestroyNow();
    app.Frames(2);
    EXPECT_EQ(lengths.size(), 4u);
    EXPECT_FALSE(GridBase::GetInstance());
}

TEST_F(Navigation, APatrolWalksItsWaypointsThereAndBack) {
    Build(Rock("20,0,0", "8,8,8") + R"(<object name="Route"><MovingPath/>
        <object name="A" pos="-21,0,2"/><object name="B" pos="0,0,0"/><object name="InRock" pos="17,0,0"/></object>)");
    Ref<MovingPath> route = field->Find<MovingPath>(Down);
    Vec3 at = route->NextNode({0, 0, 40});
    for (float x : {-20, 0, 10, 0, -20, 0}) {
        EXPECT_EQ(at, Vec3(x, 0, 0));
        at = route->NextNode(at);
    }
}

TEST_F(Navigation, AMissileIsLedPastAnObstacleAndThenAtItsTarget) {
    Build(Rock("0,0,0", "10,10,10") +
          R"(<object name="Missile" pos="2,0,-40"><AdvancedMissile/><CreateAvoidNode/></object>
        <object name="Target" pos="2,0,40"><BoxCollider/></object>)");
    Ref<Object> missile = field->ChildNamed("Missile"), target = field->ChildNamed("Target");
    missile->Find<CreateAvoidNode>()->SetParamator(10, 1, 0, false);
    missile->Find<CreateAvoidNode>()->SetTarget(target);
    app.Frames();
    EXPECT_GT(missile->Find<AdvancedMissile>()->target->Place().Position().x, 5);

    missile->Place().SetPosition({20, 0, 0});
    app.Frames();
    EXPECT_EQ(missile->Find<AdvancedMissile>()->target, target);
    EXPECT_EQ(Scenes::FindNamed("AllAvoidNode")->Place().ChildCount(), 0);
}

} // namespace
