/*
 * Checks a level by asking the physics world and the bots' navigation grid about it, and reports
 * what is wrong as test failures instead of returning a result. A constructor either loads a level
 * or takes the scene that is already running, and UseSeabed can then replace its ground and grid.
 * The checks gather places by the names of their parent objects, so a root that a level lacks adds
 * nothing to the list. CheckMarks looks at each place by itself and then hands the list to
 * CheckReach, which searches ways between them. Fairness uses the same search, while cameras,
 * cover and missions rest mainly on rays and swept spheres.
 */
#include "tests/game/scenery/CheckedLevel.h"

#include "engine/core/Frame.h"
#include "engine/core/Scenes.h"
#include "engine/core/Tags.h"
#include "engine/maths/Random.h"
#include "engine/motion/Path.h"
#include "engine/physics/Physics.h"
#include "game/battle/navigation/GridBase.h"
#include "game/battle/navigation/MovingPath.h"
#include "game/battle/navigation/PathfindMaster.h"
#include "game/scenery/terrain/Landscape.h"
#include "game/scenery/terrain/RandomizeHeights.h"

#include <gtest/gtest.h>

#include <set>

namespace levelChecker {

using engine::Physics, engine::Scenes, engine::Transform, engine::Triggers;

// Half extents: the box laid around a mark is 90 wide, 44 high and 90 deep, with the mark at its
// centre.
constexpr Vec3 BoatHalf{45, 22, 45};
constexpr float FightingDepth = -140;

engine::LayerSet Solid() { return engine::Layers::Of("Foreground"); }
// A filter for rays that makes them pass through the collider named LevelCollider, so that it does
// not count as cover.
bool IsNoWall(engine::Collider& collider) { return collider.Owner().Name() != "LevelCollider"; }
float GroundBelow(Vec3 p) { return landscape::GroundAt(*engine::Terrain::Active(), {p.x, p.z}).y; }
Vec3 PlaceOf(const char* name) { return Scenes::FindNamed(name, engine::AlsoInactive)->Place().Position(); }

// True if a sphere of this radius gets from one point to the other without touching anything
// solid; the direction is normalised because the length is passed separately.
bool Sweeps(Vec3 from, Vec3 to, float radius) {
    return !Physics::Sphere(from, radius, (to - from).Normalized(), Distance(from, to), Solid(), Triggers::Ignore);
}

// Takes direct children only, in the order of the roots given, and finds inactive roots too.
// CheckReach relies on that order when it starts from the first spawn.
std::vector<Ref<Transform>> ChildrenOf(std::initializer_list<const char*> roots) {
    std::vector<Ref<Transform>> children;
    for (const char* name : roots)
        if (Ref<engine::Object> root = Scenes::FindNamed(name, engine::AlsoInactive))
            for (Transform* child : root->Place().Children()) children.push_back(child);
    return children;
}

// The length of the way that bots would take, or none.
std::optional<float> WayBetween(Vec3 from, Vec3 to) {
    Node *start = GridBase::GetInstance()->FindWalkable(from), *goal = GridBase::GetInstance()->FindWalkable(to);
    Pathfinder search(start, goal, {});
    search.FindPath();
    // An empty path is a failure only between different cells. Two points in one cell need no
    // path, and their way is the straight distance added at the end.
    if (search.foundPath.empty() && start != goal) return {};
    float length = 0;
    // The exchange hands out the previous point and moves on to this cell. From x = 0 over cells
    // at 10 and 20 to a goal at 25 this adds 10 and 10, and the last step adds 5.
    for (Node* cell : search.foundPath)
        length += Distance(std::exchange(from, cell->worldPosition), cell->worldPosition);
    return length + Distance(from, to);
}

// The share of the open cells that no boat can get to: those inside large hollow meshes.
float ShareCutOff(Vec3 from) {
    NodeGrid& grid = *GridBase::GetInstance()->Cells();
    std::vector<Node*> reached{GridBase::GetInstance()->FindWalkable(from)};
    std::set<Node*> known{reached[0]};
    // A flood fill: the list grows while it is walked, so it is read by index and its size is
    // asked anew each round.
    for (size_t i = 0; i < reached.size(); i++)
        for (int k = 0; k < 27; k++) {
            // The number k counts through the 3 x 3 x 3 block around the cell: k = 0 is the offset
            // (-1, -1, -1), k = 5 is (1, 0, -1), and k = 13 is the cell itself, which is already
            // known.
            Node* next = grid.At(reached[i]->x + k % 3 - 1, reached[i]->y + k / 3 % 3 - 1, reached[i]->z + k / 9 - 1);
            if (next->isWalkable && known.insert(next).second) reached.push_back(next);
        }
    // With 995 of 1000 walkable cells reached, the share cut off is 0.005.
    return 1 - static_cast<float>(reached.size()) /
                   static_cast<float>(std::ranges::count_if(grid.cells, &Node::isWalkable));
}

} // namespace levelChecker

CheckedLevel::CheckedLevel() : _name(engine::Scenes::Active().Name()) {
    PathfindMaster::GetInstance()->EndThread(); // two searches cannot share the grid
}

CheckedLevel::CheckedLevel(const String& level) : _name(level) {
    using namespace levelChecker;
    Scenes::LoadNow(level);
    engine::Frame::Run(0);
    // All three are switched off only after a first frame has run with them, and the result of the
    // search is used untested, so a level has to contain each of them.
    for (const char* needsRoom : {"Level/Battle", "Level/GameMode", "Level/SpawnSystem"})
        Scenes::FindNamed(needsRoom, engine::AlsoInactive)->SetActive(false);
    engine::Frame::Run(0);
}

void CheckedLevel::UseSeabed(int32_t seed) {
    engine::Random::Shared().Seed(seed);
    engine::Scenes::Find<RandomizeHeights>()->Generate();
    // The grid belongs to the old ground, so its object is replaced by a copy. It is switched off
    // before copying, which keeps the copy asleep until the old one is destroyed and the two never
    // run side by side.
    Ref<engine::Object> navigation = &GridBase::GetInstance()->Owner();
    navigation->SetActive(false);
    Ref<engine::Object> anew = navigation->Copy({.parent = navigation->Parent()});
    navigation->DestroyNow();
    anew->SetActive(true);
    engine::Frame::Run(0);
    _isSeeded = true;
}

// One list serves battle levels, the lesson and missions alike, as absent roots are skipped.
std::vector<Ref<engine::Transform>> CheckedLevel::Spawns() const {
    return levelChecker::ChildrenOf({"Marks/Teams", "Marks/Stations", "Lesson/Arrivals", "Mission/Stations"});
}

std::vector<CheckedLevel::Mark> CheckedLevel::Marks() const {
    using namespace levelChecker;
    std::vector<Ref<Transform>> places = Spawns();
    std::ranges::copy(ChildrenOf({"Marks/Zones", "Marks/GrabsA", "Marks/GrabsB", "Marks/GrabsMiddle", "Marks/Lesson",
                                  "Mission/Pickups"}),
                      std::back_inserter(places));
    // The berth is itself the mark, not its children, and unlike the roots above it is not looked
    // for among inactive objects.
    if (Ref<engine::Object> berth = Scenes::FindNamed("Mission/Berth")) places.push_back(&berth->Place());

    std::vector<Mark> marks;
    // These names are left out of the marks only. Spawns still returns them, so CheckMarks also
    // tests the way ahead of them.
    for (const Ref<Transform>& place : places)
        if (place->Owner().Name() != "Arrivals" && !place->Owner().Name().StartsWith("Observer"))
            marks.push_back({place->Owner().Path(), place->Position()});
    // Points of a route have no object whose path could name them, so their x and z do.
    if (Ref<engine::Path> route = Scenes::Find<engine::Path>())
        for (Vec3 point : route->Points()) marks.push_back({Format("route at {},{}", point.x, point.z), point});
    return marks;
}

void CheckedLevel::CheckMarks() const {
    using namespace levelChecker;
    SCOPED_TRACE(_name.Std());
    const std::vector<Mark> marks = Marks();
    for (const Mark& mark : marks) {
        // Each collider that is touched is a failure of its own, so one run names all that stands
        // in the way of a mark.
        for (const auto& touched : Physics::Box(mark.at, BoatHalf, {}, Solid(), Triggers::Ignore))
            ADD_FAILURE() << mark.name.Std() << " touches " << touched->Owner().Path().Std();
        EXPECT_GT(mark.at.y, GroundBelow(mark.at)) << mark.name.Std() << " lies under the ground";
    }
    // Only spawns are tested ahead, for 150 units along the direction they face.
    for (const Ref<Transform>& spawn : Spawns())
        EXPECT_TRUE(Sweeps(spawn->Position(), spawn->Position() + spawn->Forward() * 150, 18))
            << "no way ahead from " << spawn->Owner().Path().Std();
    CheckReach(marks);
}

void CheckedLevel::CheckReach(const std::vector<Mark>& marks) const {
    using namespace levelChecker;
    const Vec3 start = Spawns().at(0)->Position();
    // What counts is whether the optional holds a value: the start's way to itself is 0 long and
    // still passes.
    for (const Mark& mark : marks) EXPECT_TRUE(WayBetween(start, mark.at)) << "no way to " << mark.name.Std();
    EXPECT_LT(ShareCutOff(start), 0.01f);
}

void CheckedLevel::CheckCameras() const {
    using namespace levelChecker;
    SCOPED_TRACE(_name.Std());
    const auto observers = engine::Tags::All("ObserverCamera");
    // Two observers are demanded only where Marks/Teams exists; elsewhere none are needed, but
    // those found are tested all the same.
    EXPECT_GE(observers.size(), Scenes::FindNamed("Marks/Teams") ? 2u : 0u);
    for (const Ref<engine::Object>& observer : observers)
        EXPECT_FALSE(
            Physics::Ray(observer->Place().Position(), observer->Place().Forward(), 200, Solid(), Triggers::Ignore))
            << observer->Path().Std() << " faces rock";
}

void CheckedLevel::CheckFairness() const {
    using namespace levelChecker;
    SCOPED_TRACE(_name.Std());
    // A seabed made from a seed need not be symmetrical, so after UseSeabed only the lengths of
    // the ways are compared.
    if (!_isSeeded) {
        const engine::Terrain& terrain = *engine::Terrain::Active();
        const std::vector<float>& heights = terrain.Heights();
        float worst = 0; // half a turn reverses the list
        // In a 3 x 3 field the entry 1, in the middle of the first row, meets entry 7, in the
        // middle of the last. The heights are shares of the terrain's height, hence the factor.
        for (size_t i = 0; i < heights.size(); i++)
            worst = std::max(worst, std::abs(heights[i] - heights[heights.size() - 1 - i]) * terrain.Size().y);
        EXPECT_LT(worst, 0.01f) << "the heights differ under a half turn";
    }
    // Both teams are measured to ZoneB, then each to the zone that is its counterpart: A to ZoneA,
    // B to ZoneC.
    for (auto [zoneOfA, zoneOfB] : {std::pair{"ZoneB", "ZoneB"}, {"ZoneA", "ZoneC"}}) {
        // With no way at all, value() throws and ends the test here, as there would be nothing to
        // compare.
        const float a = WayBetween(PlaceOf("TeamA1"), PlaceOf(zoneOfA)).value();
        const float b = WayBetween(PlaceOf("TeamB1"), PlaceOf(zoneOfB)).value();
        // The allowance is a twentieth of the shorter way: 400 against 419 passes, 400 against 421
        // does not.
        EXPECT_LT(std::abs(a - b), 0.05f * std::min(a, b)) << "the teams' ways to " << zoneOfA << " and " << zoneOfB;
    }
}

void CheckedLevel::CheckCover() const {
    using namespace levelChecker;
    SCOPED_TRACE(_name.Std());
    std::vector<Vec3> open;
    // The depth is compared exactly, so one layer of the grid has to lie precisely at
    // FightingDepth.
    for (const Node& cell : GridBase::GetInstance()->Cells()->cells)
        if (cell.isWalkable && cell.worldPosition.y == FightingDepth) open.push_back(cell.worldPosition);

    // Rock is what rises to the depth at which boats fight; the floor below them is none.
    auto hasCover = [](Vec3 at) {
        // These are 72 level rays, 5 degrees apart. At their full 150 units neighbours are about
        // 13 apart, so a thinner rock can slip between them.
        for (float turn = 0; turn < 360; turn += 5)
            if (Physics::Ray(at, Quat::Euler(0, turn, 0) * Vec3::Forward(), 150, Solid(), Triggers::Ignore, IsNoWall))
                return true;
        return false;
    };
    EXPECT_GE(static_cast<float>(std::ranges::count_if(open, hasCover)) / static_cast<float>(open.size()), 0.7f);

    constexpr int Lines = 1000;
    // A generator of its own with a fixed seed draws the same lines in each run and leaves the
    // shared one untouched.
    engine::Random random(1);
    auto anywhere = [&] { return open[static_cast<size_t>(random.Range(0, static_cast<int>(open.size())))]; };
    int blocked = 0;
    // The header does not count up, because pairs that are too near or too far are drawn again and
    // must not use up one of the 1000 lines.
    for (int lines = 0; lines < Lines;) {
        const Vec3 from = anywhere(), to = anywhere();
        if (Distance(from, to) < 300 || Distance(from, to) > 620) continue;
        lines++;
        // Unlike the rays for cover, these lines have no filter, so LevelCollider would stop them
        // too.
        blocked += Physics::Line(from, to, Solid(), Triggers::Ignore).has_value();
    }
    EXPECT_GE(blocked, Lines * 0.15) << "too few shots are blocked";
    EXPECT_LE(blocked, Lines * 0.4) << "too many shots are blocked";
}

void CheckedLevel::CheckMission() const {
    using namespace levelChecker;
    SCOPED_TRACE(_name.Std());
    if (Ref<engine::Path> route = Scenes::Find<engine::Path>())
        for (float step = 0, steps = 60; step < steps; step++) {
            const Vec3 from = route->PointAt(step / steps);
            EXPECT_TRUE(Sweeps(from, route->PointAt((step + 1) / steps), 28))
                << "the route is blocked after " << from.x << "," << from.z;
        }
    // A patrol has to lie within its own search distance of at least one station. A mission
    // without patrols passes.
    for (const Ref<MovingPath>& patrol : Scenes::All<MovingPath>())
        EXPECT_TRUE(std::ranges::any_of(ChildrenOf({"Mission/Stations"}),
                                        [&](const Ref<Transform>& station) {
                                            return Distance(station->Position(), patrol->Place().Position()) <
                                                   MovingPath::SearchDisatance;
                                        }))
            << patrol->Owner().Path().Std() << " lies at no station";
}
