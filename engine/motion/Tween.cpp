/*
 * Makes tweens and sets them up. Each maker packs a way to read and write one property, or a
 * function of share and beginning, into a TweenState that TweenRunner keeps; the Tween is only a
 * handle to it. The settings look the state up again, do nothing when it is gone, and return the
 * handle so that calls can be chained. A sequence is a tween without an action of its own, to
 * which others are added at a start time.
 */
#include "engine/motion/Tween.h"

#include "engine/maths/Maths.h"
#include "engine/motion/TweenRunner.h"
#include "engine/ui/canvas/CanvasGroup.h"
#include "engine/ui/layout/UiTransform.h"
#include "engine/ui/widgets/Image.h"

#include <numbers>

namespace engine {

Tween Tween::Make(const Referable* owner, float seconds, std::function<void(float, bool)> apply) {
    Tween made = TweenRunner::New();
    TweenState& state = *TweenRunner::Find(made);
    // Kept apart from the weak reference, which is empty both when there never was an owner and
    // when the owner is gone.
    state.owned = owner != nullptr;
    state.owner = WeakRef<const Referable>(owner);
    state.seconds = std::max(seconds, 0.f);
    state.apply = std::move(apply);
    return made;
}

Tween Tween::LocalMove(TweenTarget target, Vec3 to, float seconds) {
    // The functions below hold this bare pointer, which keeps nothing alive; the object is
    // therefore also passed as the owner, to which the state has a weak reference.
    Object* object = target;
    return Value(
        object, [object] { return object->Place().LocalPosition(); },
        [object](Vec3 at) { object->Place().SetLocalPosition(at); }, to, seconds);
}
Tween Tween::LocalX(TweenTarget target, float to, float seconds) {
    Object* object = target;
    auto set = [object](float x) {
        // The other axes are read afresh at each step, so LocalX and LocalY can run on one object
        // at the same time.
        Vec3 at = object->Place().LocalPosition();
        object->Place().SetLocalPosition({x, at.y, at.z});
    };
    return Value(
        object, [object] { return object->Place().LocalPosition().x; }, set, to, seconds);
}
Tween Tween::LocalY(TweenTarget target, float to, float seconds) {
    Object* object = target;
    auto set = [object](float y) {
        Vec3 at = object->Place().LocalPosition();
        object->Place().SetLocalPosition({at.x, y, at.z});
    };
    return Value(
        object, [object] { return object->Place().LocalPosition().y; }, set, to, seconds);
}
Tween Tween::Move(TweenTarget target, Vec3 to, float seconds) {
    Object* object = target;
    return Value(
        object, [object] { return object->Place().Position(); }, [object](Vec3 at) { object->Place().SetPosition(at); },
        to, seconds);
}
Tween Tween::Anchored(TweenTarget target, Vec2 to, float seconds) {
    Object* object = target;
    return Value(
        object, [object] { return UiTransform::Of(*object).AnchoredPosition(); },
        [object](Vec2 at) { UiTransform::Of(*object).SetAnchoredPosition(at); }, to, seconds);
}
Tween Tween::SizeDelta(TweenTarget target, Vec2 to, float seconds) {
    Object* object = target;
    return Value(
        object, [object] { return UiTransform::Of(*object).SizeDelta(); },
        [object](Vec2 size) { UiTransform::Of(*object).SetSizeDelta(size); }, to, seconds);
}
Tween Tween::Scale(TweenTarget target, Vec3 to, float seconds) {
    Object* object = target;
    return Value(
        object, [object] { return object->Place().LocalScale(); },
        [object](Vec3 scale) { object->Place().SetLocalScale(scale); }, to, seconds);
}
Tween Tween::Rotate(TweenTarget target, Vec3 to, float seconds) {
    Object* object = target;
    return Make(object, seconds, [object, to = Quat::Euler(to), from = Quat()](float share, bool begins) mutable {
        // The start is taken when the tween begins, not when it is made, so one that waits or
        // comes later in a sequence sets out from where the object is by then. The lambda is
        // mutable to keep it between calls.
        if (begins) from = object->Place().LocalRotation();
        object->Place().SetLocalRotation(Slerp(from, to, share));
    });
}
Tween Tween::Turn(TweenTarget target, Vec3 by, float seconds) {
    Object* object = target;
    return Make(object, seconds, [object, by, from = Quat()](float share, bool begins) mutable {
        if (begins) from = object->Place().LocalRotation();
        // The angles are scaled before they become a rotation, so whole rounds work: 360 degrees
        // is at 180 for share 0.5. Rotate, which blends between two rotations, would not move at
        // all for 360.
        object->Place().SetLocalRotation(from * Quat::Euler(by * share));
    });
}
Tween Tween::Alpha(TweenTarget target, float to, float seconds) {
    // A CanvasGroup goes before a Graphic on the same object. In both cases the owner is the
    // component found, not the object.
    if (Ref<CanvasGroup> group = target->Find<CanvasGroup>()) {
        CanvasGroup* faded = group.TryGet();
        return Value(
            faded, [faded] { return faded->Alpha(); }, [faded](float alpha) { faded->SetAlpha(alpha); }, to, seconds);
    }
    Graphic* faded = target->Find<Graphic>().TryGet();
    // Thrown before a tween is made, so nothing is left running.
    if (!faded) throw Error(fmt::format("{} has nothing to fade", target->Path()));
    return Value(
        faded, [faded] { return faded->Colour().a; }, [faded](float alpha) { faded->SetAlpha(alpha); }, to, seconds);
}
Tween Tween::Fill(TweenTarget target, float to, float seconds) {
    Image* image = target->Find<Image>().TryGet();
    if (!image) throw Error(fmt::format("{} has no image to fill", target->Path()));
    return Value(
        image, [image] { return image->Fill(); }, [image](float share) { image->SetFill(share); }, to, seconds);
}
Tween Tween::Punch(TweenTarget target, Vec3 amount, float seconds, int vibrato, float elasticity) {
    Object* object = target;
    auto swing = [object, amount, vibrato, elasticity, from = Vec3()](float share, bool begins) mutable {
        if (begins) from = object->Place().LocalScale();
        // `vibrato` counts half waves, which shrink towards the end. With 4 of them, share 0.125
        // gives 1 * 0.875 outwards; share 0.375 gives -0.625, which an elasticity of 0.5 makes
        // -0.3125.
        float out = std::sin(share * static_cast<float>(vibrato) * std::numbers::pi_v<float>) * (1 - share);
        // The end writes the first scale itself, so no rounding of the sine stays behind.
        object->Place().SetLocalScale(share >= 1 ? from : from + amount * (out < 0 ? out * elasticity : out));
    };
    return Make(object, seconds, swing).Ease(engine::Ease::Linear);
}

Tween Tween::Sequence() {
    // It starts with no owner, no action and no length. The linear ease keeps its time even, so
    // that the tweens inside run at their own pace.
    Tween made = Make(nullptr, 0, {});
    TweenState& state = *TweenRunner::Find(made);
    state.isSequence = true;
    state.ease = engine::Ease::Linear;
    return made;
}
Tween Tween::Append(Tween next) const {
    // The present length is the start of the next one: after 2 seconds of tweens it begins at 2.
    if (TweenState* state = TweenRunner::Find(*this)) TweenRunner::Add(*this, state->seconds, next);
    return *this;
}
Tween Tween::Join(Tween beside) const {
    // Starts at `lastFrom` instead of the end, so it runs beside the one before it.
    if (TweenState* state = TweenRunner::Find(*this)) TweenRunner::Add(*this, state->lastFrom, beside);
    return *this;
}
Tween Tween::Insert(float seconds, Tween one) const {
    TweenRunner::Add(*this, std::max(seconds, 0.f), one);
    return *this;
}
Tween Tween::Pause(float seconds) const {
    // Only the length grows, and with it the start of the next Append: 1 second and a pause of 0.5
    // put it at 1.5.
    if (TweenState* state = TweenRunner::Find(*this)) state->seconds += std::max(seconds, 0.f);
    return *this;
}

Tween Tween::Ease(engine::Ease ease) const {
    // Drops a curve set before, so that the later of two calls to Ease counts. The other overload
    // leaves `ease` as it is.
    if (TweenState* state = TweenRunner::Find(*this)) state->ease = ease, state->curve = {};
    return *this;
}
Tween Tween::Ease(Curve curve) const {
    if (TweenState* state = TweenRunner::Find(*this)) state->curve = std::move(curve);
    return *this;
}
Tween Tween::Delay(float seconds) const {
    if (TweenState* state = TweenRunner::Find(*this)) state->delay = std::max(seconds, 0.f);
    return *this;
}
Tween Tween::Loop(int times, LoopKind kind) const {
    // Negative times mean endless; 0 is raised to 1, so the tween plays at least once.
    if (TweenState* state = TweenRunner::Find(*this))
        state->loops = times < 0 ? Endless : std::max(times, 1), state->pingPong = kind == LoopKind::PingPong;
    return *this;
}
Tween Tween::RealTime() const {
    if (TweenState* state = TweenRunner::Find(*this)) state->real = true;
    return *this;
}
Tween Tween::OnDone(const Referable* owner, std::function<void()> call) const {
    // A second OnDone replaces the first. The owner is held weakly and asked only at the end: if
    // it is gone by then, or was null from the start, nothing is called.
    if (TweenState* state = TweenRunner::Find(*this))
        state->onDone = [owner = WeakRef<const Referable>(owner), call = std::move(call)] {
            if (owner) call();
        };
    return *this;
}

void Tween::Kill() const {
    if (TweenState* state = TweenRunner::Find(*this)) TweenRunner::End(*state, false);
}
void Tween::Finish() const {
    if (TweenState* state = TweenRunner::Find(*this)) TweenRunner::Finish(*state);
}
bool Tween::IsPlaying() const { return TweenRunner::Find(*this); }

Ref<Ending> Tween::Ended() const {
    TweenState* state = TweenRunner::Find(*this);
    if (!state) {
        // For a tween that is already over, an Ending that has ended too is given, so nobody waits
        // for something that can't come.
        auto over = New<Ending>();
        over->End();
        return over;
    }
    // Made when first asked for, then shared by all who ask.
    if (!state->ended) state->ended = New<Ending>();
    return state->ended;
}

} // namespace engine
