/*
 * Shows a model on its own object, with a child object for each screw. OnCreated collects the
 * screws, and OnFrame spins them while it turns the whole boat. A finger sets the boat's speed,
 * which otherwise eases back to idling in the direction last taken.
 */
#include "game/devtools/DemoBoat.h"

#include "engine/core/Time.h"
#include "engine/input/Input.h"
#include "engine/maths/Maths.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/Model.h"

COMPONENT(DemoBoat, FIELD(_model), FIELD(_paint))

void DemoBoat::OnCreated() {
    Ref<engine::Model> model = engine::Model::Named(_model);
    if (!model) return;
    auto show = [this](engine::Object& object, const Ref<engine::Mesh>& mesh) {
        object.Add<engine::MeshHolder>()->SharedMesh = mesh;
        object.Add<engine::MeshRenderer>()->SharedMaterial = _paint;
    };
    show(Owner(), model->Body());
    for (const engine::Model::Node& node : model->Nodes()) {
        if (!node.name.StartsWith("Screw")) continue;
        Ref<engine::Object> screw = engine::Object::Create(node.name, &Owner());
        screw->Place().SetLocalPosition(node.place[3].XYZ());
        show(*screw, node.mesh);
        _screws.emplace_back(&screw->Place());
    }
}

float DemoBoat::TouchedBy() const {
    // The first touch outside the interface decides, even if it has not moved, so a second finger
    // has no say.
    for (const engine::Touch& touch : engine::Input::Touches())
        if (!engine::Input::IsOverUi(touch.Id)) return touch.Delta.x;
    return 0;
}

void DemoBoat::OnFrame() {
    constexpr float DegreesAPixel = 0.4f, IdleSpeed = 12;
    // The floor keeps the division below from dividing by zero when no time has passed.
    float delta = std::max(engine::Time::Delta, 1e-3f);
    // With 10 pixels in 0.02 s the speed is -10 * 0.4 / 0.02 = -200 degrees a second, so this
    // frame turns by -4 degrees. Without movement it then eases towards -12, not 12.
    if (float moved = TouchedBy(); moved != 0)
        _speed = -moved * DegreesAPixel / delta;
    else
        _speed = engine::Lerp(_speed, std::copysign(IdleSpeed, _speed), delta * 2);
    Place().Turn({0, _speed * delta, 0}, engine::World);
    for (const Ref<engine::Transform>& screw : _screws) screw->Turn({0, 0, 240 * delta});
}
