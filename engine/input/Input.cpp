/*
 * Answers questions about input from the state that `InputState` holds for this frame, and turns
 * named axes into numbers or buttons. Names lead through `BindingOf` to bindings that are read
 * from the config on first use; key questions pass through `KeyState`, which hides typing keys
 * while a text field has the focus. That focus is a weak reference here, so a field that is gone
 * stops typing by itself.
 */
#include "engine/input/Input.h"

#include "base/Log.h"
#include "engine/core/Component.h"
#include "engine/core/Frame.h"
#include "engine/input/InputState.h"
#include "engine/templates/Assets.h"

#include <nlohmann/json.hpp>

#include <map>

namespace engine {

namespace input {

// How keys and the wheel make one number.
struct Binding {
    std::vector<Key> positive, negative;
    float wheel = 0; // a notch
};
// The transparent comparison lets `find` take a `string_view` without building a string.
static std::map<std::string, Binding, std::less<>> bindings;
static bool bindingsRead = false;
static WeakRef<const Component> typingField;
static Rect caret;

static const AppPart part(
    "input bindings", [] {},
    [] {
        bindings.clear();
        bindingsRead = false;
        typingField = nullptr;
    });

template <class E> static E Named(const nlohmann::json& name) {
    auto value = EnumFrom<E>(name.template get<std::string>());
    if (!value) throw FormatError("unknown name " + name.dump());
    return *value;
}

static Binding ReadBinding(const nlohmann::json& from) {
    Binding binding;
    for (const auto& key : from.value("positive", nlohmann::json::array())) binding.positive.push_back(Named<Key>(key));
    for (const auto& key : from.value("negative", nlohmann::json::array())) binding.negative.push_back(Named<Key>(key));
    binding.wheel = from.value("wheel", 0.f);
    return binding;
}

static void ReadBindings() {
    // Set before anything can fail, so that a missing or broken file is reported once and not at
    // every question.
    bindingsRead = true;
    String text = Assets::Text("input");
    if (text.IsNull()) return Log::Error("assets/config/input.json is missing: all axes stay at 0");
    try {
        const nlohmann::json axes = nlohmann::json::parse(text.View());
        // An axis that fails to read ends the loop: those stored before it stay, while it and the
        // rest count as unknown names.
        for (const auto& [name, axis] : axes.items()) bindings[name] = ReadBinding(axis);
    } catch (const std::exception& error) {
        Log::Error("assets/config/input.json: {}", error.what());
    }
}

static const Binding& BindingOf(std::string_view name) {
    if (!bindingsRead) ReadBindings();
    if (auto found = bindings.find(name); found != bindings.end()) return found->second;
    Log::Warning("No input axis \"{}\"", name);
    return bindings[std::string(name)]; // so that it is told once
}

// Null stands for a key that is not to be seen now, and callers take it as not pressed. The range
// check also guards the index into `keys`.
static const InputState::Button* KeyState(Key key) {
    if (key <= Key::None || key >= Key::Count || (IsTypingKey(key) && Input::IsTyping())) return nullptr;
    return &InputState::Now().keys[static_cast<int>(key)];
}

} // namespace input

const std::vector<Touch>& Input::Touches() { return InputState::Now().touches; }

bool Input::MouseHeld(int button) { return button >= 0 && button < 3 && InputState::Now().buttons[button].held; }
bool Input::MouseDown(int button) { return button >= 0 && button < 3 && InputState::Now().buttons[button].down; }
bool Input::MouseUp(int button) { return button >= 0 && button < 3 && InputState::Now().buttons[button].up; }

bool Input::KeyHeld(Key key) {
    auto* state = input::KeyState(key);
    return state && state->held;
}
bool Input::KeyDown(Key key) {
    auto* state = input::KeyState(key);
    return state && state->down;
}
bool Input::KeyUp(Key key) {
    auto* state = input::KeyState(key);
    return state && state->up;
}

// Several held keys of one side count once, and both sides together cancel out. With a positive
// key held, two notches and a `wheel` of 0.5 the result is 1 + 2 * 0.5 = 2.
float Input::Axis(std::string_view name) {
    const input::Binding& binding = input::BindingOf(name);
    if (IsTyping()) return 0;
    auto held = [](const std::vector<Key>& keys) { return std::any_of(keys.begin(), keys.end(), &Input::KeyHeld); };
    float value = static_cast<float>(held(binding.positive)) - static_cast<float>(held(binding.negative));
    return value + Wheel * binding.wheel;
}

// These three ask key by key, so while typing they lose only the typing keys, whereas `Axis` falls
// to 0 altogether.
bool Input::Pressed(std::string_view name) { return std::ranges::any_of(input::BindingOf(name).positive, &KeyDown); }
bool Input::Held(std::string_view name) { return std::ranges::any_of(input::BindingOf(name).positive, &KeyHeld); }
bool Input::Released(std::string_view name) { return std::ranges::any_of(input::BindingOf(name).positive, &KeyUp); }
Key Input::KeyOf(std::string_view name) {
    const std::vector<Key>& keys = input::BindingOf(name).positive;
    return keys.empty() ? Key::None : keys.front();
}

void Input::CapturePointer() { InputState::Now().captureWanted = true; }
bool Input::IsPointerCaptured() { return InputState::Now().captured; }

void Input::StartTyping(const Component& field, Rect caret) {
    input::typingField = &field;
    input::caret = caret;
}
// A field may stop after another has already started; the comparison keeps it from taking the
// focus away from that one.
void Input::StopTyping(const Component& field) {
    if (input::typingField.TryGet() == &field) input::typingField = nullptr;
}
bool Input::IsTyping() { return !!input::typingField; }
Rect Input::Caret() { return input::caret; }
const std::vector<Typed>& Input::Typing() { return InputState::Now().typing; }

} // namespace engine
