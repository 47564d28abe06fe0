/*
 * Reads clips from their files, binds them to an object and writes the object's fields for a given
 * time. Key values stay text in the clip, which many objects may share; the ClipMotion constructor
 * finds each field and turns the text into its type. Apply then only searches and blends, and
 * RaiseEvents sends what lies between two times. Both take times that run on past the length and
 * bring them into the clip themselves.
 */
#include "engine/motion/MotionClip.h"

#include "engine/core/Frame.h"
#include "engine/motion/ClipFile.h"
#include "engine/templates/Assets.h"

#include <charconv>
#include <cmath>

namespace engine {

namespace clips {

static ClipFiles<MotionClip> read;
static const AppPart part("clips", nullptr, [] { read.clear(); });

static float Number(const SceneFile& file, pugi::xml_node at, std::string_view text) {
    float number = 0;
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    // The whole text has to be used up, so "0.4s" fails, as does the empty text of a missing
    // attribute. from_chars also accepts "inf" and "nan", which the last test turns away.
    if (error != std::errc() || end != text.data() + text.size() || !std::isfinite(number))
        file.Fail(at, fmt::format("\"{}\" is no number", text));
    return number;
}

static ClipTrack Track(const SceneFile& file, pugi::xml_node node) {
    std::string_view field = node.attribute("field").value();
    size_t dot = field.find('.');
    if (dot == field.npos) file.Fail(node, "a track's field is written Component.field");
    ClipTrack track{node.attribute("path").value(), String(field.substr(0, dot)), String(field.substr(dot + 1)), {}};
    std::string_view keys = node.attribute("keys").value();
    while (!keys.empty()) {
        std::string_view key = keys.substr(0, keys.find(' '));
        // The last key has no space after it, so the minimum keeps the cut within the text. Of
        // "0:0,0,0 0.3:1,1,1" the first round takes 7 characters and cuts 8, the second takes and
        // cuts 9. Doubled spaces give empty keys, which are skipped.
        keys.remove_prefix(std::min(keys.size(), key.size() + 1));
        if (key.empty()) continue;
        size_t colon = key.find(':');
        if (colon == key.npos) file.Fail(node, fmt::format("\"{}\" is no key: time:value", key));
        float time = Number(file, node, key.substr(0, colon));
        // Apply searches the times by halves and needs them sorted. Equal times are allowed and
        // make a jump: the later key holds from that time on.
        if (!track.keys.empty() && time < track.keys.back().time) file.Fail(node, "keys come in order of time");
        track.keys.push_back({time, String(key.substr(colon + 1))});
    }
    if (track.keys.empty()) file.Fail(node, "a track needs keys");
    return track;
}

} // namespace clips

Ref<MotionClip> MotionClip::Read(const SceneFile& file, std::string_view name) {
    pugi::xml_node root = file.document.document_element();
    if (std::string_view(root.name()) != "clip") file.Fail(root, "expected a clip");
    auto clip = New<MotionClip>();
    clip->name = String(name);
    clip->length = clips::Number(file, root, root.attribute("length").value());
    clip->loop = root.attribute("loop").as_bool();
    // Placed and RaiseEvents divide by the length of a looping clip.
    if (clip->length <= 0) file.Fail(root, "a clip's length is above 0");
    for (pugi::xml_node node : root.children()) {
        std::string_view kind = node.name();
        if (kind == "track") {
            clip->tracks.push_back(clips::Track(file, node));
        } else if (kind == "event") {
            pugi::xml_attribute argument = node.attribute("argument");
            // A missing argument stays a null String, apart from an empty one: RaiseEvents sends
            // an empty Value only for null.
            clip->events.push_back({clips::Number(file, node, node.attribute("time").value()),
                                    node.attribute("call").value(), argument ? String(argument.value()) : String()});
        } else {
            file.Fail(node, fmt::format("a clip has no \"{}\"", kind));
        }
    }
    // Events at the same time keep the order of the file.
    std::stable_sort(clip->events.begin(), clip->events.end(),
                     [](const ClipEvent& a, const ClipEvent& b) { return a.time < b.time; });
    return clip;
}

Ref<MotionClip> MotionClip::Named(std::string_view name) { return ClipFileNamed(name, clips::read); }

ClipMotion::ClipMotion(Ref<MotionClip> clip, Object& object) : _clip(std::move(clip)) {
    if (!_clip) return;
    for (const ClipTrack& track : _clip->tracks) {
        Ref<Object> moved = track.path == "" ? Ref<Object>(&object) : object.ChildNamed(track.path.View());
        Component* component = nullptr;
        if (const Class* wanted = Class::Named(track.component.View()); wanted && moved)
            for (const Ref<Component>& one : moved->All<Component>())
                if (one->Described().Is(*wanted)) component = component ? component : one.TryGet();
        const Field* field = component ? component->Described().FieldNamed(track.field.View()) : nullptr;
        if (!field) {
            Log::Warning("Clip {}: {} has no {}/{}.{}", _clip->name, object.Path(), track.path, track.component,
                         track.field);
            continue;
        }
        Moved& one = _moved.emplace_back(Moved{component, field, {}, {}, {}, {}});
        for (const ClipTrack::Key& key : track.keys) {
            engine::Value value = engine::Value(key.text).To(*field->type);
            // A key that doesn't convert is left out with a warning and the others still count.
            // Times grow only together with points or values, so one index fits both.
            if (value.IsEmpty()) {
                Log::Warning("Clip {}: \"{}\" is no value for {}.{}", _clip->name, key.text, track.component,
                             track.field);
                continue;
            }
            one.times.push_back(key.time);
            if (field->type->floats)
                std::memcpy(one.points.emplace_back().data(), value.Data(), field->type->floats * sizeof(float));
            else
                one.values.push_back(std::move(value));
        }
        // A track left without keys is dropped, because Apply reads at least one. `before` is
        // taken here, when the clip is bound, and is what a fade starts from.
        if (one.times.empty())
            _moved.pop_back();
        else if (field->type->floats)
            std::memcpy(one.before.data(), field->In(component), field->type->floats * sizeof(float));
    }
}

float ClipMotion::Placed(float time) const {
    if (!_clip || _clip->length <= 0) return 0;
    // With length 0.4 a time of 1 becomes 0.2 when looping, and 0.4 when not.
    return _clip->loop ? time - std::floor(time / _clip->length) * _clip->length : std::clamp(time, 0.f, _clip->length);
}

void ClipMotion::Apply(float time, float weight) {
    time = Placed(time);
    for (size_t i = 0; i < _moved.size(); i++) {
        Moved& moved = _moved[i];
        Component* component = moved.component.TryGet();
        if (!component) continue;
        // `after` is the first key later than the time, `before` its neighbour. For keys at 0 and
        // 0.3, time 0.15 gives 1 and 0 with a share of 0.5. Before the first key and from the last
        // one on both are the same key, the gap is 0 and its value is held.
        size_t after =
            static_cast<size_t>(std::upper_bound(moved.times.begin(), moved.times.end(), time) - moved.times.begin());
        size_t before = after ? after - 1 : 0;
        void* member = moved.field->In(component);
        if (!moved.field->type->floats) {
            // What can't blend ignores the weight and changes at once, even during a fade.
            moved.field->type->assign(member, moved.values[before].Data());
        } else {
            after = std::min(after, moved.times.size() - 1);
            float gap = moved.times[after] - moved.times[before],
                  share = gap > 0 ? std::max(time - moved.times[before], 0.f) / gap : 0;
            float* to = static_cast<float*>(member);
            float length = 0;
            for (int f = 0; f < moved.field->type->floats; f++) {
                float at = moved.points[before][f] + (moved.points[after][f] - moved.points[before][f]) * share;
                to[f] = moved.before[f] + (at - moved.before[f]) * weight;
                length += to[f] * to[f];
            }
            // Blending the four numbers one by one shortens a rotation. `length` is still the
            // squared length, hence the root.
            if (*moved.field->type == TypeOf<Quat>() && length > 0) // blended rotations stay rotations
                for (int f = 0; f < 4; f++) to[f] /= std::sqrt(length);
        }
        // The component is told once after a row of tracks that move it, when their fields are all
        // written.
        if (i + 1 == _moved.size() || _moved[i + 1].component != moved.component) FieldsWritten(*component);
    }
}

void ClipMotion::RaiseEvents(float from, float to, Object& object) const {
    if (!_clip || _clip->events.empty() || to <= from) return;
    Ref<MotionClip> clip = _clip; // a handler may start another one
    Ref<Object> still(&object);
    // The start of the round in which `from` lies; the -1 of a fresh start counts as 0. For a loop
    // of 0.4 with an event at 0.1, going from 0.35 to 0.55 tries 0.1, which is past, then 0.5,
    // which is sent.
    float round = clip->loop ? std::floor(std::max(from, 0.f) / clip->length) * clip->length : 0;
    for (; round <= to; round += clip->length) {
        for (const ClipEvent& event : clip->events) {
            float at = round + event.time;
            if (at <= from || at > to || !still) continue;
            object.Send(event.call.CStr(), event.argument.IsNull() ? engine::Value() : engine::Value(event.argument));
        }
        if (!clip->loop) return;
    }
}

} // namespace engine
