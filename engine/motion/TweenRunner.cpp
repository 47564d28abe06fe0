/*
 * Plays tweens from one step, hooked on Step::Motion. States lie in slots that are used again, and
 * a handle fits only while its number agrees with that of its slot. Step walks _playing and calls
 * PlayTo, which for a sequence passes the time on to its parts through PlayParts, to any depth.
 * End only marks a tween as over, so callbacks may make or end tweens during the walk; Step frees
 * the slots afterwards.
 */
#include "engine/motion/TweenRunner.h"

#include "engine/core/Frame.h"
#include "engine/core/Time.h"

namespace engine {

static const Frame::Hook moveTweens(Step::Motion, &TweenRunner::Step);
static const AppPart tweensPart("tweens", nullptr, &TweenRunner::Stop);

// A default handle has number 0, which fits nothing, as slots begin with 1. Once slot 3 with
// number 1 is freed it has number 2, so the old handle finds none.
TweenState* TweenRunner::Find(const Tween& tween) {
    if (!tween._number || tween._slot >= _tweens.size()) return nullptr;
    TweenState& found = _tweens[tween._slot];
    return found.number == tween._number && !found.over ? &found : nullptr;
}

Tween TweenRunner::New() {
    uint32_t slot = static_cast<uint32_t>(_tweens.size());
    if (_free.empty())
        _tweens.emplace_back();
    else
        slot = _free.back(), _free.pop_back();
    TweenState& made = _tweens[slot];
    made.over = false;
    made.madeInFrame = Time::FrameNumber;
    _playing.push_back(slot);
    return Tween(slot, made.number);
}

void TweenRunner::Free(uint32_t slot) {
    TweenState& old = _tweens[slot];
    for (const TweenState::Part& part : old.parts) Free(part.slot);
    uint32_t next = old.number + 1;
    old = TweenState();
    old.number = next;
    _free.push_back(slot);
}

void TweenRunner::Stop() {
    DropParts();
    for (uint32_t slot : std::exchange(_playing, {})) Free(slot);
}

// Their sequence frees them. They leave the list first: once freed they no longer say that they were parts.
void TweenRunner::DropParts() {
    std::erase_if(_playing, [](uint32_t slot) { return _tweens[slot].within; });
}

float TweenRunner::LengthOf(const TweenState& tween) {
    return tween.delay + tween.seconds * static_cast<float>(std::max(tween.loops, 1));
}

void TweenRunner::Add(const Tween& sequence, float from, const Tween& part) {
    TweenState* whole = Find(sequence);
    TweenState* added = Find(part);
    if (!whole || !added || !whole->isSequence || added->within || added == whole) return;
    added->within = true; // leaves the list of those that play by themselves
    if (added->loops == Endless) added->loops = 1;
    // Parts stay sorted by start, as PlayParts stops at the first that begins later. Among equal
    // starts the new one comes last.
    auto after = std::upper_bound(whole->parts.begin(), whole->parts.end(), from,
                                  [](float time, const TweenState::Part& p) { return time < p.from; });
    whole->parts.insert(after, {from, part._slot, false});
    whole->lastFrom = from;
    whole->seconds = std::max(whole->seconds, from + LengthOf(*added));
}

// `owned` tells a tween that never had an owner from one whose owner is gone. Parts that are done
// count too.
bool TweenRunner::IsAlive(const TweenState& tween) {
    if (tween.owned && !tween.owner) return false;
    return std::all_of(tween.parts.begin(), tween.parts.end(),
                       [](const TweenState::Part& part) { return IsAlive(_tweens[part.slot]); });
}

// With a delay of 0.5 and three rounds of 2 seconds, time 4 gives 3.5 / 2 = 1.75: round 1, share
// 0.75, or 0.25 with ping-pong. During the delay nothing is applied, so no start value is read
// yet.
bool TweenRunner::PlayTo(TweenState& tween, float time) {
    time -= tween.delay;
    if (time < 0) return false;
    float cycles = tween.seconds > 0 ? time / tween.seconds : static_cast<float>(std::max(tween.loops, 1));
    int cycle = static_cast<int>(cycles);
    bool over = tween.loops != Endless && cycle >= tween.loops;
    float share = over ? 1 : cycles - static_cast<float>(cycle);
    // Back to the last round that exists, so that ping-pong knows its direction: two rounds end at
    // share 0, where they began.
    if (over) cycle = tween.loops - 1;
    if (tween.pingPong && cycle % 2) share = 1 - share;
    if (tween.isSequence) {
        if (cycle != tween.cycle && !tween.pingPong) { // to the end and back to the start of the next round
            PlayParts(tween, tween.seconds);
            PlayParts(tween, 0);
        }
        tween.cycle = cycle;
        PlayParts(tween, (tween.curve.IsEmpty() ? Eased(tween.ease, share) : tween.curve(share)) * tween.seconds);
    } else if (tween.apply) {
        tween.apply(tween.curve.IsEmpty() ? Eased(tween.ease, share) : tween.curve(share),
                    !std::exchange(tween.begun, true));
    }
    return over;
}

void TweenRunner::PlayParts(TweenState& sequence, float time) {
    if (time >= sequence.at) {
        for (TweenState::Part& part : sequence.parts) {
            if (part.from > time) break;
            if (part.done || !PlayTo(_tweens[part.slot], time - part.from)) continue;
            part.done = true;
            if (auto call = _tweens[part.slot].onDone) call();
            if (sequence.over) return;
        }
    } else {
        // In reverse, so that of parts that move the same value the earliest writes last. Parts
        // that never began are skipped, as playing them would read their start value now. The
        // lower limit puts a part that lies ahead again at its start.
        for (auto part = sequence.parts.rbegin(); part != sequence.parts.rend(); ++part) {
            TweenState& tween = _tweens[part->slot];
            if (!tween.begun && !tween.isSequence) continue;
            PlayTo(tween, std::max(time - part->from, tween.delay));
            part->done = false;
        }
    }
    sequence.at = time;
}

// `over` is set before the callback runs, so that another End from inside it does nothing.
void TweenRunner::End(TweenState& tween, bool done) {
    if (tween.over) return;
    tween.over = true;
    std::function<void()> onDone = std::move(tween.onDone);
    Ref<Ending> ended = std::move(tween.ended);
    try {
        if (done && onDone) onDone();
    } catch (...) {
        if (ended) ended->End(); // who waits goes on all the same
        throw;
    }
    if (ended) ended->End();
}

void TweenRunner::Finish(TweenState& tween) {
    if (!IsAlive(tween)) return End(tween, false);
    // An endless tween needs a last round to be over: for a sequence the present one, for others
    // the first, as only sequences keep `cycle`.
    if (tween.loops == Endless) tween.loops = tween.cycle + 1;
    // One second beyond the end, so that rounding cannot leave it just short.
    PlayTo(tween, LengthOf(tween) + 1);
    End(tween, true);
}

void TweenRunner::Step() {
    size_t count = _playing.size(); // those made meanwhile begin with the next frame
    for (size_t i = 0; i < count; i++) {
        TweenState& tween = _tweens[_playing[i]];
        if (tween.over || tween.within || tween.madeInFrame == Time::FrameNumber) continue;
        try {
            if (!IsAlive(tween))
                End(tween, false);
            else if (PlayTo(tween, tween.time += tween.real ? Time::RealDelta : Time::Delta))
                End(tween, true);
        } catch (const std::exception& error) {
            Log::Error("A tween ended by an exception: {}", error.what());
            // Does nothing when the exception came out of End, which had set `over` already.
            End(tween, false);
        }
    }
    DropParts();
    std::erase_if(_playing, [](uint32_t slot) {
        if (!_tweens[slot].over) return false;
        Free(slot);
        return true;
    });
}

} // namespace engine
