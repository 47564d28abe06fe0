/*
 * Simulates particles on the CPU and hands them to the draw list, either as one mesh of
 * camera-facing pictures or as copies of a given mesh. Once a frame `AdvanceAll` steps each
 * enabled system: `Advance` moves the living particles, releases new ones for the time that
 * passed, and measures the bounds. `Add` makes each particle; births, deaths and hits can make
 * other systems emit through `EmitAt`, which takes world positions. Particles are kept in world
 * space, or in the object's space if `local` is set, so each exchange with the outside converts
 * them.
 */
#include "engine/render/ParticleSystem.h"

#include "engine/core/Behaviour.h"
#include "engine/core/Frame.h"
#include "engine/core/Time.h"
#include "engine/maths/Random.h"
#include "engine/render/EnabledOf.h"
#include "engine/render/ParticleContact.h"

namespace engine {

namespace {

Random particleRandom(20481); // of its own, so that effects never change what players agree on
float From(Vec2 range) { return range.x == range.y ? range.x : particleRandom.Range(range.x, range.y); }

// Two parabolas that are within 0.06 of the sine of a positive angle: thousands of bubbles sway in every frame.
float Wave(float radians) {
    // `x` is the fraction of the turn less 0.5. A quarter turn gives x = -0.25 and -0.25 * (4 - 8)
    // = 1, as the sine does. The cast cuts towards zero, which is why the angle must not be
    // negative.
    float turns = radians / (360 * Radians), x = turns - static_cast<float>(static_cast<int>(turns)) - 0.5f;
    return x * (16 * std::abs(x) - 8);
}

const Frame::Hook advanceParticles(Step::Particles, &ParticleSystem::AdvanceAll);

} // namespace

void ParticleSystem::OnEnabled() {
    Renderer::OnEnabled();
    EnabledOf<ParticleSystem>().push_back(this);
    _bounds = {Place().Position(), {}};
    if (playsAtOnce) PlayAlone();
}

void ParticleSystem::OnDisabled() {
    std::erase(EnabledOf<ParticleSystem>(), this);
    StopAlone();
    ClearAlone();
    Renderer::OnDisabled();
}

void ParticleSystem::Play() {
    Owner().Each<ParticleSystem>(Down, OnlyActive, [](ParticleSystem& system) { system.PlayAlone(); });
}
void ParticleSystem::Stop() {
    Owner().Each<ParticleSystem>(Down, OnlyActive, [](ParticleSystem& system) { system.StopAlone(); });
}
void ParticleSystem::Clear() {
    Owner().Each<ParticleSystem>(Down, OnlyActive, [](ParticleSystem& system) { system.ClearAlone(); });
}

// Does nothing while already playing, so repeated calls do not restart the round. A negative
// `_time` counts the delay down, and only before the first round, since later ones start at 0.
// Taking the place anew keeps a move made while stopped from releasing particles by distance.
void ParticleSystem::PlayAlone() {
    if (_playing) return;
    _playing = true;
    _time = -delay;
    _due = 0;
    _lastPlace = Place().Position();
}

void ParticleSystem::AdvanceAll() {
    if (Time::Delta <= 0) return;
    static std::vector<Ref<ParticleSystem>> systems; // hits may call code that switches some off
    systems.assign(EnabledOf<ParticleSystem>().begin(), EnabledOf<ParticleSystem>().end());
    // Checked just before each step, because the step of an earlier system may have switched this
    // one off or destroyed it.
    for (const Ref<ParticleSystem>& system : systems)
        if (system && system->IsOn()) system->Advance(Time::Delta);
    systems.clear();
}

void ParticleSystem::Advance(float seconds) {
    // Comes before the release, so that particles released by this call are first drawn where they
    // were born.
    Move(seconds);
    while (_playing && seconds > 0) { // up to the end of this round, then into the next one
        // A long frame is split at the end of the round. With duration 5, `_time` 4.9 and 0.3
        // seconds, a looping system takes a step of 0.1, starts again at 0 and takes the other
        // 0.2.
        float before = _time, step = duration > 0 ? std::min(seconds, duration - before) : seconds;
        seconds -= step;
        _time += step;
        // Cuts off the part of the step that still belongs to the delay: from -0.1 to 0.2, only
        // 0.2 seconds from 0 on count.
        if (_time > 0) Release(std::max(0.f, before), std::min(step, _time));
        if (_time < duration) continue;
        _playing = loop;
        _time = 0;
    }
    MeasureBounds();
}

void ParticleSystem::Release(float before, float seconds) {
    Vec3 place = Place().Position();
    // The fraction is carried over, so low rates work at any frame rate: a rate of 10 at 60 frames
    // a second adds about 0.17 a frame and releases a particle in about every sixth.
    _due += rate * seconds + rateOverDistance * Distance(place, _lastPlace);
    _lastPlace = place;
    int count = static_cast<int>(std::min(_due, 10000.f));
    _due -= static_cast<float>(count);
    float after = before + seconds;
    for (const ParticleBurst& burst : bursts) {
        if (burst.every <= 0 || burst.times == 1) {
            // The span excludes its start and includes its end, so that a burst on the border of
            // two steps comes once. One at time 0 would be missed that way and is let in
            // separately.
            if (burst.time <= after && (burst.time > before || (before == 0 && burst.time == 0))) count += burst.count;
            continue;
        }
        // How many times it came up to a moment.
        auto upTo = [&](float time) {
            return time < burst.time ? 0 : static_cast<int>((time - burst.time) / burst.every) + 1;
        };
        auto most = [&](int times) { return burst.times > 0 ? std::min(times, burst.times) : times; };
        // Bursts up to the end less those up to the start. With time 1, every 0.5 and a step from
        // 1.4 to 2.2, that is 3 - 1 = 2; if `times` is 2, it is 2 - 1 = 1. At the start of a round
        // nothing is subtracted, so that a burst at 0 counts.
        count += burst.count * (most(upTo(after)) - (before == 0 ? 0 : most(upTo(before))));
    }
    Emit(count);
}

void ParticleSystem::Emit(int count) {
    for (int i = 0; i < count; i++) Add({});
}
void ParticleSystem::EmitAt(Vec3 world, int count) {
    for (int i = 0; i < count; i++) Add(world);
}

// A given world position replaces the one from the shape, but the direction still comes from the
// shape. When the system is full, the particle is dropped silently.
void ParticleSystem::Add(std::optional<Vec3> world) {
    if (static_cast<int>(_particles.size()) >= most) return;
    Vec3 at, way(0, 0, 1);
    switch (shape) {
    case ParticleShape::Point: way = particleRandom.OnSphere(); break;
    case ParticleShape::Sphere:
        at = particleRandom.InSphere() * radius;
        // The exact centre has no direction to normalize, so it gets a random one.
        way = at.LengthSquared() > 0 ? at.Normalized() : particleRandom.OnSphere();
        break;
    case ParticleShape::Cone: {
        Vec2 aside = particleRandom.InCircle();
        at = Vec3(aside * radius);
        // The farther from the axis a particle starts, the more it leans outwards; at a distance
        // of 1 before scaling it leans by the whole angle. The limit of 89 degrees keeps the
        // tangent finite.
        way = Vec3(aside * std::tan(std::min(cone, 89.f) * Radians), 1).Normalized();
        break;
    }
    case ParticleShape::Mesh:
        if (shapeMesh && !shapeMesh->vertices.empty()) {
            auto corner = static_cast<size_t>(particleRandom.Range(0, static_cast<int>(shapeMesh->vertices.size())));
            at = shapeMesh->vertices[corner];
            way = shapeMesh->normals.empty() ? particleRandom.OnSphere() : shapeMesh->normals[corner];
        }
        break;
    }
    Particle p;
    p.velocity = way * From(speed);
    if (!local) {
        p.position = Place().ToWorld(at);
        p.velocity = Place().DirectionToWorld(p.velocity);
        if (world) p.position = *world;
    } else {
        p.position = world ? Place().ToLocal(*world) : at;
    }
    // Later code divides the age by the life, so it must not be 0.
    p.life = std::max(0.001f, From(life));
    p.size = From(startSize);
    p.angle = From(angle);
    p.spin = From(spin);
    float mix = mixesColours ? particleRandom.Value() : 0;
    p.colour = colour * (1 - mix) + otherColour * mix;
    _particles.push_back(p);
    // A system named as its own follower would emit without end, so it is left out here, as for
    // deaths and hits.
    if (atBirth && atBirth.TryGet() != this) atBirth->EmitAt(local ? Place().ToWorld(p.position) : p.position);
}

void ParticleSystem::Move(float seconds) {
    Vec3 pull = force + Vec3(0, -9.81f * gravity, 0);
    // Drag takes a share of the speed, 2 over 0.1 seconds leaving 0.8. Without the lower limit, a
    // long frame would turn the velocity round.
    float keeps = std::max(0.f, 1 - drag * seconds);
    size_t alive = 0;
    for (size_t i = 0; i < _particles.size(); i++) {
        // Works on a copy, because hits and deaths run other code that may add to this list and
        // move it in memory. Survivors are written back from the front, which closes the gaps and
        // keeps their order.
        Particle p = _particles[i];
        p.age += seconds;
        Vec3 before = p.position;
        p.velocity = (p.velocity + pull * seconds) * keeps;
        p.position += p.velocity * seconds;
        if (sway > 0) {
            // The life shifts the phase, so that particles born together do not sway in step. The
            // second wave is slower and a quarter turn ahead, which makes the path wind instead of
            // swinging along a line.
            float phase = p.age * 3 + p.life * 40;
            p.position += Vec3(Wave(phase), 0, Wave(phase * 0.8f + 90 * Radians)) * (sway * seconds);
        }
        p.angle += p.spin * seconds;
        bool ends = p.age >= p.life;
        if (!ends && collides) ends = Collide(p, before);
        if (!ends)
            _particles[alive++] = p;
        else if (atDeath && atDeath.TryGet() != this)
            atDeath->EmitAt(local ? Place().ToWorld(p.position) : p.position);
    }
    _particles.resize(std::min(alive, _particles.size()));
}

// True when the hit ends the particle.
bool ParticleSystem::Collide(Particle& p, Vec3 before) {
    Vec3 from = local ? Place().ToWorld(before) : before, to = local ? Place().ToWorld(p.position) : p.position;
    std::optional<ParticleContact> contact = FindParticleContact(from, to, hits);
    if (!contact) return false;
    Vec3 normal = local ? Place().DirectionToLocal(contact->normal) : contact->normal;
    // Back to where the step began, so that the particle does not stay behind the surface. If the
    // hit ends it, `atDeath` emits from there too.
    p.position = before;
    // Mirrors the velocity at the surface, then scales it: (3, -4, 0) on a floor with normal (0,
    // 1, 0) becomes (3, 4, 0), and with bounce 0.5 (1.5, 2, 0).
    p.velocity = (p.velocity - normal * (2 * Dot(p.velocity, normal))) * bounce;
    if (atHit && atHit.TryGet() != this) atHit->EmitAt(contact->point);
    if (contact->object) {
        Ref<Object> hit = contact->object;
        Tell::ParticleHit(Owner(), *hit);
        // Asked again, because the first message may have led to the object's destruction.
        if (hit) Tell::ParticleHit(*hit, Owner());
    }
    return bounce <= 0;
}

float ParticleSystem::SizeOf(const Particle& p) const {
    float size = sizeOverLife.IsEmpty() ? p.size : p.size * sizeOverLife(p.age / p.life);
    // Fades the size in between two speeds: with (2, 6), a speed of 4 gives half. An empty or
    // reversed range switches this off and so avoids a division by 0.
    if (sizeBySpeed.y > sizeBySpeed.x)
        size *= std::clamp((p.velocity.Length() - sizeBySpeed.x) / (sizeBySpeed.y - sizeBySpeed.x), 0.f, 1.f);
    return size;
}

void ParticleSystem::MeasureBounds() {
    if (_particles.empty()) {
        _bounds = {Place().Position(), {}};
        return;
    }
    Vec3 low = _particles[0].position, high = low;
    float size = 0;
    for (const Particle& p : _particles) {
        low = Min(low, p.position);
        high = Max(high, p.position);
        size = std::max(size, stretch > 0 ? p.size + p.velocity.Length() * stretch : p.size);
    }
    _bounds = Bounds::Between(low - Vec3(size), high + Vec3(size));
    if (local) _bounds = _bounds.Under(Place().Matrix());
}

void ParticleSystem::AddTo(DrawList& list) {
    if (_particles.empty()) return;
    if (!mesh) {
        // The pictures are built in world space, hence the unit matrix even for local systems.
        BuildPictures(*list.view);
        list.Add(*_pictures, SharedMaterial, Mat4(), Block(), 0, OrderShift);
        return;
    }
    _copies.clear();
    for (const Particle& p : _particles) {
        Mat4 at = Mat4::Place(p.position, Quat::Euler(p.angle, p.angle * 0.7f, 0), Vec3(SizeOf(p)));
        _copies.push_back(local ? Place().Matrix() * at : at);
    }
    list.Add(*mesh, SharedMaterial, _copies);
}

void ParticleSystem::BuildPictures(const View& view) {
    if (!_pictures) _pictures = New<engine::Mesh>();
    engine::Mesh& m = *_pictures;
    size_t count = _particles.size();
    m.vertices.resize(count * 4);
    m.colours.resize(count * 4);
    while (m.uv.size() < count * 4) m.uv.insert(m.uv.end(), {{0, 0}, {0, 1}, {1, 1}, {1, 0}});
    m.uv.resize(count * 4);
    // Corners of the texture and triangles are the same for each picture, so only missing ones are
    // added and surplus ones cut off. The second picture starts at vertex 4 and gets 4, 5, 6 and
    // 4, 6, 7.
    while (m.triangles.size() < count * 6) {
        auto first = static_cast<uint32_t>(m.triangles.size() / 6 * 4);
        m.triangles.insert(m.triangles.end(), {first, first + 1, first + 2, first, first + 2, first + 3});
    }
    m.triangles.resize(count * 6);
    Vec3 cameraRight = view.viewInverse[0].XYZ(), cameraUp = view.viewInverse[1].XYZ(), eye = view.cameraPosition.XYZ();
    for (size_t i = 0; i < count; i++) {
        const Particle& p = _particles[i];
        Vec3 at = local ? Place().ToWorld(p.position) : p.position, right = cameraRight, up = cameraUp;
        float half = SizeOf(p) / 2, length = half;
        if (stretch > 0) {
            Vec3 way = local ? Place().DirectionToWorld(p.velocity) : p.velocity;
            // A stretched picture lies along its velocity and gets longer with speed. The cross
            // product with the direction to the eye turns its broad side to the camera; `angle`
            // has no effect then.
            length += way.Length() * stretch / 2;
            right = way.Normalized();
            up = Cross(right, (eye - at).Normalized()).Normalized();
        } else if (p.angle != 0) {
            float c = std::cos(p.angle * Radians), s = std::sin(p.angle * Radians);
            right = cameraRight * c + cameraUp * s;
            up = cameraUp * c - cameraRight * s;
        }
        Vec3 x = right * length, y = up * half;
        // The order of the corners must match that of the texture coordinates above: lower left,
        // upper left, upper right, lower right.
        m.vertices[i * 4] = at - x - y;
        m.vertices[i * 4 + 1] = at - x + y;
        m.vertices[i * 4 + 2] = at + x + y;
        m.vertices[i * 4 + 3] = at + x - y;
        Colour32 shown =
            colourOverLife.keys.empty() ? p.colour : Colour32(Colour(p.colour) * colourOverLife.At(p.age / p.life));
        std::fill_n(m.colours.begin() + static_cast<ptrdiff_t>(i * 4), 4, shown);
    }
    m.Changed();
}

DATA(ParticleBurst, FIELD(time), FIELD(count), FIELD(times), FIELD(every))
COMPONENT(ParticleSystem, BASE(Renderer), FIELD(rate), FIELD(rateOverDistance), FIELD(bursts), FIELD(duration),
          FIELD(delay), FIELD(loop), FIELD(playsAtOnce), FIELD(most), FIELD(life), FIELD(startSize), FIELD(speed),
          FIELD(angle), FIELD(spin), FIELD(colour), FIELD(otherColour), FIELD(mixesColours), FIELD(shape),
          FIELD(radius), FIELD(cone), FIELD(shapeMesh), FIELD(sizeOverLife), FIELD(colourOverLife), FIELD(sizeBySpeed),
          FIELD(force), FIELD(gravity), FIELD(drag), FIELD(sway), FIELD(local), FIELD(stretch), FIELD(mesh),
          FIELD(collides), FIELD(hits), FIELD(bounce), FIELD(atBirth), FIELD(atDeath), FIELD(atHit), HANDLER(Play),
          HANDLER(Stop), HANDLER(Clear), HANDLER(Emit))

} // namespace engine
