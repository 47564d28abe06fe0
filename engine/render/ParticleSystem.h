// Bubbles, silt, sparks, debris: many small things that are born, move and fade. Plays when enabled unless told
// otherwise. Pairs such as `life` are ranges from which each particle draws its own value.
#pragma once

#include "engine/core/Layers.h"
#include "engine/maths/Curve.h"
#include "engine/render/ColourCurve.h"
#include "engine/render/Renderer.h"

namespace engine {

ENUM_HERE(ParticleShape, Point,
          Sphere, // outwards from within `radius`
          Cone,   // forward, up to `cone` degrees aside, from a disc of `radius`
          Mesh)   // from the surface of `shapeMesh`, along its normals

struct ParticleBurst {
    float time = 0;
    int count = 10;
    int times = 1; // 0: for ever
    float every = 1;
};

struct Particle {
    Vec3 position, velocity; // in the world, or in the system when that is `local`
    float age = 0, life = 1;
    float size = 1;
    float angle = 0, spin = 0; // degrees, and per second
    Colour32 colour;
};

class ParticleSystem : public Renderer {
public:
    float rate = 10;            // a second
    float rateOverDistance = 0; // a metre that the system moves
    std::vector<ParticleBurst> bursts;
    float duration = 5, delay = 0;
    bool loop = true, playsAtOnce = true;
    int most = 300; // alive at once

    Vec2 life{2, 2}, startSize{1, 1}, speed{1, 1}, angle{0, 0}, spin{0, 0};
    Colour colour, otherColour; // each particle lies between them; the other one counts when `mixesColours`
    bool mixesColours = false;
    ParticleShape shape = ParticleShape::Cone;
    float radius = 0.5f, cone = 25;
    Ref<engine::Mesh> shapeMesh;

    Curve sizeOverLife; // factor over 0..1; none: 1
    ColourCurve colourOverLife;
    Vec2 sizeBySpeed;         // factor 0 at the first speed, 1 at the second
    Vec3 force;               // acceleration in the world
    float gravity = 0;        // share of the usual one; negative: rises
    float drag = 0, sway = 0; // share of the speed lost a second; unrest in metres a second
    bool local = false;       // moves with the system
    float stretch = 0;        // seconds of movement that a picture is drawn out to
    Ref<engine::Mesh> mesh;   // in place of pictures

    bool collides = false;
    LayerSet hits = Layers::Everything;
    float bounce = 0.3f;                         // share of the speed kept; 0 ends the particle
    Ref<ParticleSystem> atBirth, atDeath, atHit; // each gives off one particle there

    // These three include the systems on the children.
    void Play();
    void Stop(); // no new ones; those alive live on
    void Clear();
    void PlayAlone();
    void StopAlone() { _playing = false; }
    void ClearAlone() { _particles.clear(); }
    bool IsPlaying() const { return _playing || !_particles.empty(); }
    void Emit(int count);
    void EmitAt(Vec3 world, int count = 1);
    std::vector<Particle>& Particles() { return _particles; }

    Bounds WorldBounds() const override { return _bounds; }
    void AddTo(DrawList& list) override;
    static void AdvanceAll(); // once a frame

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    void Advance(float seconds);
    void Release(float before, float seconds);
    void Move(float seconds);
    bool Collide(Particle& particle, Vec3 before);
    void Add(std::optional<Vec3> world);
    float SizeOf(const Particle& particle) const;
    void MeasureBounds();
    void BuildPictures(const View& view);

    std::vector<Particle> _particles;
    bool _playing = false;
    float _time = 0, _due = 0;
    Vec3 _lastPlace;
    Bounds _bounds;
    Ref<engine::Mesh> _pictures;
    std::vector<Mat4> _copies;
};

} // namespace engine
