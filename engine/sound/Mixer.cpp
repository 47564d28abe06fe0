#include "engine/sound/Mixer.h"

#include "base/Log.h"
#include "engine/core/App.h"
#include "engine/platform/Preferences.h"

#include <cmath>
#include <fstream>
#include <nlohmann/json.hpp>

namespace engine {

namespace mixing {

struct Bus {
    std::string name;
    std::optional<float> stored;
    float now = 1, from = 1, to = 1; // of the snapshot
};
static std::vector<Bus> buses;
static nlohmann::json snapshots;
static float master = 1, passed = 0, length = 0;
static constexpr const char* MasterKey = "Sound.Master";

static std::string KeyOf(const Bus& bus) { return "Sound.Bus." + bus.name; }
static Bus* Find(std::string_view name) {
    for (Bus& bus : buses)
        if (bus.name == name) return &bus;
    return nullptr;
}

} // namespace mixing

using namespace mixing;

void Mixer::Start() {
    std::filesystem::path path = App::AssetFolder() / "sounds/mixer.json";
    std::ifstream file(path);
    auto json = nlohmann::json::parse(file, nullptr, false);
    if (!json.is_object()) Log::Error("{} is missing or damaged", path.string());
    buses = {Bus{""}};
    if (json.is_object()) {
        for (const auto& name : json.value("buses", nlohmann::json::array()))
            if (name.is_string()) buses.push_back(Bus{name});
        snapshots = json.value("snapshots", nlohmann::json::object());
    }
    master = Preferences::Float(MasterKey, 1);
    for (Bus& bus : buses)
        if (Preferences::Has(KeyOf(bus))) bus.stored = Preferences::Float(KeyOf(bus), 1);
}

void Mixer::Stop() {
    buses.clear();
    snapshots = {};
    master = 1;
    length = passed = 0;
}

float Mixer::Master() { return master; }
void Mixer::SetMaster(float volume) { Preferences::SetFloat(MasterKey, master = std::max(volume, 0.f)); }

std::optional<float> Mixer::BusVolume(std::string_view name) {
    Bus* bus = Find(name);
    return bus ? bus->stored : std::nullopt;
}
void Mixer::SetBusVolume(std::string_view name, float volume) {
    Bus* bus = Find(name);
    if (!bus) return Log::Warning("The mixer has no bus \"{}\"", name);
    bus->stored = std::max(volume, 0.f);
    Preferences::SetFloat(KeyOf(*bus), *bus->stored);
}

Mixer::State Mixer::Snapshot(std::string_view name) {
    State state;
    state._name = String(name);
    return state;
}
void Mixer::State::Go(float seconds) const {
    auto volumes = snapshots.find(_name.Std());
    if (volumes == snapshots.end() || !volumes->is_object())
        return Log::Warning("The mixer has no snapshot \"{}\"", _name);
    for (Bus& bus : buses) {
        auto to = volumes->find(bus.name);
        bus.from = bus.now;
        bus.to = to != volumes->end() && to->is_number() ? to->get<float>() : 1;
    }
    passed = 0;
    length = seconds;
    Mixer::Advance(0);
}

float Mixer::FromDecibels(float decibels) { return decibels <= -80 ? 0 : std::pow(10.f, decibels / 20); }

int Mixer::BusNumber(std::string_view name) {
    for (size_t i = 0; i < buses.size(); i++)
        if (buses[i].name == name) return static_cast<int>(i);
    return 0;
}
// Above the recorded volume each step adds less.
static float Bounded(float volume) { return volume <= 1 ? volume : std::pow(Mixer::Loudest, 1 - 1 / volume); }
float Mixer::FactorOf(int bus) {
    const Bus& its = buses[static_cast<size_t>(bus)];
    return Bounded(master * its.stored.value_or(1)) * its.now;
}

void Mixer::Advance(float seconds) {
    if (passed < 0) return;
    passed += seconds;
    float share = length > 0 ? std::min(passed / length, 1.f) : 1;
    for (Bus& bus : buses) bus.now = bus.from + (bus.to - bus.from) * share;
    if (share >= 1) passed = -1;
}

} // namespace engine
