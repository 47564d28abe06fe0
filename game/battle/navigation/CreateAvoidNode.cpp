/*
 * Steers a missile around whatever blocks the straight line to its target. While the line is
 * blocked, Steer sets nodes around the obstacle's corners, lets ChooseRoute pick one or two of
 * them and aims the missile at the first; once the way is free, the nodes are dropped. The route
 * refers to objects of the node list, so Initialize clears both together.
 */
#include "game/battle/navigation/CreateAvoidNode.h"

#include "engine/core/Scenes.h"
#include "engine/core/Time.h"
#include "engine/debug/DebugWindows.h"
#include "engine/maths/Maths.h"
#include "engine/physics/Physics.h"
#include "game/battle/weapons/AdvancedMissile.h"

using namespace engine;

COMPONENT(CreateAvoidNode)

namespace {

constexpr int AvoidPasses = 5;

Vec3 PositionOf(const Ref<Object>& object) { return object->Place().Position(); }

// The last of the nearest nodes that pass the test, or none.
template <class Test> Ref<Object> NearestAvoidNode(const std::vector<Ref<Object>>& nodes, Vec3 to, Test passes) {
    Ref<Object> nearest;
    for (const Ref<Object>& node : nodes)
        if ((!nearest || Distance(PositionOf(node), to) <= Distance(PositionOf(nearest), to)) && passes(node))
            nearest = node;
    return nearest;
}

} // namespace

void CreateAvoidNode::SetParamator(float distance, float interval, float /*switchDistance*/, bool isDrawRoute) {
    distanceBetweenObstacle = distance;
    createInterval = interval;
    this->isDrawRoute = isDrawRoute;
}

void CreateAvoidNode::OnCreated() {
    // All missiles share one parent for their nodes; the first to find none makes it.
    parentNode = Scenes::FindNamed("AllAvoidNode");
    if (!parentNode) parentNode = Object::Create("AllAvoidNode");
    advancedMissile = Find<AdvancedMissile>();
}

// The nodes hang under the shared parent and not under the missile, so they would outlast it.
void CreateAvoidNode::OnDestroyed() { Initialize(); }

void CreateAvoidNode::Initialize() {
    for (const Ref<Object>& node : nodes)
        if (node) node->Destroy(); // they may have gone with their scene
    nodes.clear();
    routeList.clear();
    interval = 0;
}

void CreateAvoidNode::OnFrame() {
    if (!target) return;
    interval += Time::Delta;
    Steer();
    if (isDrawRoute) DrawRoute();
}

// Each pass that finds the way to its own choice blocked aims at that node, and plans again.
void CreateAvoidNode::Steer() {
    Vec3 here = Place().Position();
    std::optional<Hit> obstacle = Physics::Line(here, PositionOf(target));
    // The way counts as free when the line hits nothing or the target itself.
    if (!obstacle || obstacle->Object() == target) {
        if (obstacle) advancedMissile->SetTarget(target);
        isCreate = false;
        return Initialize();
    }

    Vec3 aim = PositionOf(target);
    for (int pass = 0; pass < AvoidPasses; ++pass) {
        // A pass makes new nodes if the one before it made none, or if the interval has run out;
        // otherwise it keeps those there are.
        isCreate = !isCreate || interval > createInterval;
        // Each pass surrounds the obstacle first hit; only the aim changes between passes.
        if (isCreate) SurroundObstacle(obstacle->collider->Bounds());
        if (!ChooseRoute(aim)) return;

        // A copy of the position, since Initialize below destroys the node it comes from.
        aim = PositionOf(routeList.front());
        std::optional<Hit> inTheWay = Physics::Line(here, aim);
        // A missile in the way, this one or another, does not count as blocking.
        if (!inTheWay || inTheWay->Object()->Find<AdvancedMissile>())
            return advancedMissile->SetTarget(routeList.front());
        Initialize();
        if (pass >= 2) Log::Info("OverHit = {}", inTheWay->Object()->Name());
    }
}

// Leaves out corners that lie between the missile and the obstacle, and then the farthest.
void CreateAvoidNode::SurroundObstacle(const Bounds& obstacle) {
    Initialize();
    // The centre is taken at the missile's own height, so all nodes lie level with it.
    Vec3 here = Place().Position(), centre(obstacle.centre.x, here.y, obstacle.centre.z);
    std::vector<Vec3> points;
    for (Vec3 side : {Vec3(1, 0, 1), Vec3(1, 0, -1), Vec3(-1, 0, 1), Vec3(-1, 0, -1)}) {
        Vec3 corner = obstacle.half * side;
        // Pushes the corner outwards along its diagonal. With half sizes of 3 and 4 the diagonal
        // is 5 long; a distance of 10 adds 6 and 8, so the point lies 9 and 12 from the centre.
        Vec3 point = centre + corner + corner.Normalized() * distanceBetweenObstacle;
        // The angle at the point between the obstacle's centre and the missile is 180 degrees when
        // the point lies exactly between them; beyond 150 it is dropped.
        if (Angle(centre - point, here - point) <= 150) points.push_back(point);
    }
    // At most three of the four corners remain.
    if (!points.empty()) points.erase(std::ranges::max_element(points, {}, [&](Vec3 p) { return Distance(p, here); }));
    for (Vec3 point : points) {
        Ref<Object> node = nodes.emplace_back(Object::Create("Node_", parentNode));
        // Named only now, because the name contains the object's own id.
        node->SetName(Format("Node_{}", node->Id()));
        node->Place().SetPosition(point);
    }
}

// To the node nearest to the aim, by way of another when it cannot be reached in a straight line.
bool CreateAvoidNode::ChooseRoute(Vec3 aim) {
    routeList.clear();
    Ref<Object> nearest = NearestAvoidNode(nodes, aim, [](const Ref<Object>&) { return true; });
    if (!nearest) return false;
    Vec3 here = Place().Position();
    if (Physics::Line(here, PositionOf(nearest))) {
        auto seesIt = [&](const Ref<Object>& node) { return !Physics::Line(PositionOf(node), PositionOf(nearest)); };
        // If no node sees the nearest one, the route is that node alone, and Steer tests the way
        // to it.
        if (Ref<Object> detour = NearestAvoidNode(nodes, here, seesIt)) routeList.push_back(detour);
    }
    routeList.push_back(nearest);
    return true;
}

void CreateAvoidNode::DrawRoute() const {
    if (routeList.empty()) return;
    const Colour red(1, 0, 0, 1);
    Vec3 from = Place().Position();
    for (const Ref<Object>& node : routeList)
        DebugWindows::Line(std::exchange(from, PositionOf(node)), PositionOf(node), red);
    DebugWindows::Line(from, PositionOf(target), red);
}
