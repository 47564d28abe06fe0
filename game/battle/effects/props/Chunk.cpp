/*
 * Gets one random push and spin at the start, both in its own axes, and a timer then calls Remove.
 * It needs a Body from the start.
 */
#include "game/battle/effects/props/Chunk.h"

#include "engine/maths/Random.h"
#include "engine/physics/Body.h"

COMPONENT(Chunk, FIELD(SfxAppear, "sfxAppear"), FIELD(ForcesMultiplayer, "forcesMultiplayer"),
          FIELD(VelocityX, "velocityX"), FIELD(VelocityY, "velocityY"), FIELD(VelocityZ, "velocityZ"),
          FIELD(_delaytime), HANDLER(Remove))

void Chunk::OnStarted() {
    engine::Random& random = engine::Random::Shared();
    auto within = [&](Vec2 range) { return random.Range(range.x, range.y); };
    auto spin = [&] { return static_cast<float>(random.Range(-500, 500)); };
    Ref<engine::Body> body = Find<engine::Body>();
    body->AddForce(Vec3{within(VelocityX), within(VelocityY), within(VelocityZ)} * ForcesMultiplayer,
                   engine::Continuous, engine::Local);
    // There is no spin about its x axis; the multiplier scales the spin as well as the push.
    body->AddTorque(Vec3{0, spin(), spin()} * ForcesMultiplayer, engine::Continuous, engine::Local);
    CallLater(_delaytime, [this] { Remove(); });
}

void Chunk::Remove() {
    // The puff takes its place and rotation from the piece, so it is made before the piece is
    // destroyed.
    if (SfxAppear) SfxAppear->Copy({.position = Place().Position(), .rotation = Place().Rotation()});
    Owner().Destroy();
}

// Neither argument counts: the push is a random 40 to 50 backwards, and ForcesMultiplayer does not
// scale it.
void Chunk::AddImpact(Vec3, float) {
    Find<engine::Body>()->AddForce({0, 0, engine::Random::Shared().Range(-50.f, -40.f)}, engine::Continuous,
                                   engine::Local);
}
