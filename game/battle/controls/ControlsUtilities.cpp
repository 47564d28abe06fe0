/*
 * Keeps the settings in one static object, `now`, from which the getters read without touching the
 * storage. `LoadSettings` fills it, and for a choice that was never saved it picks a first value
 * and saves that. Flags and choices go to the profile through `Stored`, while the sensitivity goes
 * to the engine's preferences. Before loading, the getters return the defaults written below.
 */
#include "game/battle/controls/ControlsUtilities.h"

#include "engine/core/Frame.h"
#include "engine/platform/Preferences.h"
#include "game/analytics/AbTesting.h"
#include "game/core/PlayerPrefsExtended.h"

namespace controlSettings {

// A flag or a choice that travels with the profile.
template <class T> struct Stored {
    const char* key;
    T value;

    // Choices are stored as their numbers, so renumbering an enum would turn a saved choice into
    // another one.
    void Save() const { PlayerPrefsExtended::SetInt(key, static_cast<int32_t>(value)); }
    void Set(T to) {
        value = to;
        Save();
    }
    // Tells whether the profile had the key. If not, the value stays as it was, and the caller can
    // settle a first choice.
    bool Load() {
        if (!PlayerPrefsExtended::HasKey(key)) return false;
        if constexpr (std::same_as<T, bool>)
            value = PlayerPrefsExtended::GetBool(key);
        else
            value = static_cast<T>(PlayerPrefsExtended::GetInt(key));
        return true;
    }
};

constexpr const char* SensitivityKey = "SENSITIVITY_SETTINGS"; // belongs to the device

static struct Settings {
    // The keys must keep their exact spelling: `Load` would take a changed one for a setting that
    // was never saved.
    Stored<bool> sonar{"SONAR_SETTINGS", true};
    Stored<bool> collision{"COLLISION_SETTINGS", false};
    Stored<bool> autoAim{"AUTO_AIM_SETTINGS", true};
    Stored<bool> acceleration{"ACCELERTATION_SETTINGS", false};
    Stored<PlayerControlsPresetId> controls{"CONTROLS_PRESET_SETTINGS", PlayerControlsPresetId::Undef};
    Stored<AimButtonPresetId> aimButton{"AIM_BUTTON_PRESET_SETTINGS", AimButtonPresetId::Middle};
    Stored<CamPresetId> camera{"CAM_PRESET_SETTINGS", CamPresetId::A};
    float sensitivity = 1;
} now;

// Assigning `{}` brings back the defaults above, `Undef` controls included, so `LoadSettings` has
// to run again after it.
static const engine::AppPart part("control settings", nullptr, [] { now = {}; });

} // namespace controlSettings

void ControlsUtilities::LoadSettings() {
    auto& now = controlSettings::now;
    // The result is ignored: a missing flag keeps its default and is not written to the profile.
    for (auto* flag : {&now.sonar, &now.collision, &now.autoAim, &now.acceleration}) flag->Load();
    now.sensitivity = engine::Preferences::Float(controlSettings::SensitivityKey, now.sensitivity);
    if (!now.controls.Load()) {
        bool playedBefore = PlayerPrefsExtended::GetInt("Currency.EXPIRIENCE") > 0;
        // Saved at once, so that the question is settled for good: a newcomer who gets the
        // joystick keeps it after earning experience.
        now.controls.Set(playedBefore ? PlayerControlsPresetId::Classic : PlayerControlsPresetId::Joystick);
    }
    // The leading `::` is needed because inside this class the plain name means the getter, not
    // the enum.
    if (!now.aimButton.Load()) now.aimButton.Set(::AimButtonPresetId::Middle);
    if (!now.camera.Load()) {
        // Asked only while no preset is saved; a later change of group does not move the player's
        // camera.
        bool inExperiment = ContainerHolder::Get().Resolve<Keldrath::AbTesting>()->IsInExperimentGroup();
        now.camera.Set(inExperiment ? ::CamPresetId::B : ::CamPresetId::A);
    }
}

bool ControlsUtilities::SonarSettings() { return controlSettings::now.sonar.value; }
bool ControlsUtilities::CollisionSettings() { return controlSettings::now.collision.value; }
float ControlsUtilities::Sensitivity() { return controlSettings::now.sensitivity; }
bool ControlsUtilities::AutoAim() { return controlSettings::now.autoAim.value; }
bool ControlsUtilities::Acceleration() { return controlSettings::now.acceleration.value; }
PlayerControlsPresetId ControlsUtilities::ControlsPresetId() { return controlSettings::now.controls.value; }
AimButtonPresetId ControlsUtilities::AimButtonPresetId() { return controlSettings::now.aimButton.value; }
CamPresetId ControlsUtilities::CamPresetId() { return controlSettings::now.camera.value; }

void ControlsUtilities::SetSonarSettings(bool on) { controlSettings::now.sonar.Set(on); }
void ControlsUtilities::SetCollisionSettings(bool on) { controlSettings::now.collision.Set(on); }
void ControlsUtilities::SetAutoAim(bool on) { controlSettings::now.autoAim.Set(on); }
void ControlsUtilities::SetAcceleration(bool on) { controlSettings::now.acceleration.Set(on); }
void ControlsUtilities::SetControlsPresetId(PlayerControlsPresetId id) { controlSettings::now.controls.Set(id); }
void ControlsUtilities::SetAimButtonPresetId(::AimButtonPresetId id) { controlSettings::now.aimButton.Set(id); }
void ControlsUtilities::SetCamPresetId(::CamPresetId id) { controlSettings::now.camera.Set(id); }
void ControlsUtilities::SetSensitivity(float sensitivity) {
    controlSettings::now.sensitivity = sensitivity;
    // Saving reads the value back through `Sensitivity()`, so it has to be assigned first.
    SaveSensitivity();
}

// These write the present value again without changing it; the setters above have already saved
// theirs.
void ControlsUtilities::SaveSonarSettings() { controlSettings::now.sonar.Save(); }
void ControlsUtilities::SaveCollisionSettings() { controlSettings::now.collision.Save(); }
void ControlsUtilities::SaveAutoAimSetting() { controlSettings::now.autoAim.Save(); }
void ControlsUtilities::SaveAccelerationSetting() { controlSettings::now.acceleration.Save(); }
void ControlsUtilities::SaveControlsPreset() { controlSettings::now.controls.Save(); }
void ControlsUtilities::SaveAimButtonPreset() { controlSettings::now.aimButton.Save(); }
void ControlsUtilities::SaveCamPreset() { controlSettings::now.camera.Save(); }
void ControlsUtilities::SaveSensitivity() {
    engine::Preferences::SetFloat(controlSettings::SensitivityKey, Sensitivity());
}
