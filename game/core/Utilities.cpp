/*
 * Answers questions about the scene, cameras, player and weapons from static state and from
 * services in the container. The scene flags follow the engine's scene event, to which the
 * application part below subscribes; its second function puts them, the scene names and the round
 * type back to their defaults. Where a service, table entry or camera is absent, the answers fall
 * back to a plain value such as 0, so callers need no check of their own.
 */
#include "game/core/Utilities.h"

#include "base/Container.h"
#include "engine/core/App.h"
#include "engine/core/Frame.h"
#include "engine/core/Scenes.h"
#include "engine/maths/Random.h"
#include "engine/motion/CameraShake.h"
#include "engine/physics/Collider.h"
#include "engine/platform/Device.h"
#include "engine/render/Camera.h"
#include "engine/render/ParticleSystem.h"
#include "engine/render/Screen.h"
#include "game/core/Censure.h"
#include "game/core/IInternetReachability.h"
#include "game/core/PlayerPrefsExtended.h"
#include "sharedlogic/modules/ExperienceModule.h"
#include "sharedlogic/tables/PseudoDefinitions.h"

#include <set>

using engine::Object, engine::Scenes;

// ---- scenes

static void OnSceneChanged(const String&, const String& scene) {
    // A scene that is not named here counts as a battle, so a new menu scene has to be added. The
    // case of letters matters too: "Hangar" would be a battle. "Level_Tutorial" is absent, so the
    // tutorial sets both its own flag and the battle flag.
    static const std::set<std::string_view> OtherScenes{"hangar",           "MainMenu",  "Preloader",
                                                        "VK_LoadingScreen", "initScene", "SkillTree"};
    Utilities::IsMainMenu = scene == "hangar";
    Utilities::IsTutorialScene = scene == "Level_Tutorial";
    Utilities::IsBattleScene = !OtherScenes.contains(scene);
}

static const engine::AppPart utilitiesPart(
    "utilities", [] { Scenes::OnActiveChanged.Subscribe(&OnSceneChanged); },
    [] {
        Utilities::IsMainMenu = Utilities::IsTutorialScene = Utilities::IsBattleScene = false;
        Utilities::SceneToLoad = Utilities::AdditiveSceneToLoad = "";
        Utilities::SetRoundType(S::RoundType::NONE);
    });

String Utilities::GetLoadSceneName() { return Scenes::Active().Name(); }

void Utilities::LoadScene(const String& scene, const String& additiveScene) {
    // Both names are stored before the loading scene is asked for, since it reads them from here.
    // Leaving out the additive scene clears the one from an earlier call.
    SceneToLoad = scene;
    AdditiveSceneToLoad = additiveScene;
    Scenes::Load("VK_LoadingScreen");
}

String Utilities::FindShippedScene(const String& name) {
    if (name.IsNullOrEmpty()) return nullptr;
    // The tutorial has a second name, which is mapped to its file. Other names are only lowered
    // for the comparison, and the result has the spelling of the file. The wanted name is compared
    // with listed files and never becomes part of a path.
    String wanted = name == "battle_tutorial" ? "level_tutorial" : name.ToLower();
    // With an error code, a folder that cannot be opened gives an empty listing, and so null,
    // instead of an exception.
    std::error_code error;
    for (const auto& file : std::filesystem::directory_iterator(engine::App::AssetFolder() / "scenes", error))
        if (String shipped = file.path().stem().string();
            file.path().extension() == ".xml" && shipped.ToLower() == wanted)
            return shipped;
    return nullptr;
}

// ---- the battle

int Utilities::GetPlayerLevel() {
    auto experience = ContainerHolder::Get().Resolve<ExperienceModule>();
    return experience ? experience->Level() : 0;
}

bool Utilities::IsMobilePlatform() { return engine::Device::IsMobile; }

bool Utilities::IsinternetEnabled() {
    auto reachability = ContainerHolder::Get().Resolve<IInternetReachability>();
    return !reachability || reachability->HasInternet();
}

// ---- cameras

void Utilities::SetCameraControl(const Ref<CameraControl>& rig, const Ref<engine::Camera>& camera) {
    _cameraControl = rig;
    _battleCamera = camera;
}

Ref<engine::Camera> Utilities::GetCamera() { return _battleCamera ? _battleCamera : engine::Camera::Main(); }

Ref<engine::CameraShake> Utilities::GetCameraShake() {
    // As long as none is found, each call searches the scenes again.
    if (!_cameraShake) _cameraShake = Scenes::Find<engine::CameraShake>();
    return _cameraShake;
}

void Utilities::ShakeCamera(int numbersOfShake, Vec3 shakeAmount, Vec3 rotationAmount, float distance, float speed,
                            float, float uiShake) {
    constexpr float Decay = 0.5f;
    if (Ref<engine::CameraShake> shake = GetCameraShake())
        shake->Shake(numbersOfShake, shakeAmount, rotationAmount, distance, speed, Decay, uiShake);
}

bool Utilities::IsPositionForSpawnEffect(Vec3 position, const String&, bool ignoreGraphicSettings) {
    // The cheap test comes first: at quality 0 or 1 the camera is not even asked for, unless the
    // caller ignores the setting.
    if (engine::Quality::Level <= 1 && !ignoreGraphicSettings) return false;
    Ref<engine::Camera> camera = GetCamera();
    if (!camera) return false;
    Vec3 seen = camera->WorldToViewport(position);
    // The picture spans 0 to 1 in x and y. A point behind the camera can land in that range as
    // well, so its depth is tested too: (0.5, 0.5, -3) is refused.
    return seen.z >= 0 && IsUnituInRect(seen.x, seen.y);
}

// ---- small things

void Utilities::SetLayerRecursively(const Ref<Object>& object, int newLayer, bool ignoreParticles) {
    if (!object) return;
    if (auto collider = object->Find<engine::Collider>()) collider->SetEnabled(false);
    // The flag spares only the object that has the particle system itself. Its children are still
    // visited, and those without particles change their layer.
    if (!ignoreParticles || !object->Find<engine::ParticleSystem>()) object->SetLayer(newLayer);
    for (engine::Transform* child : object->Place().Children())
        SetLayerRecursively(&child->Owner(), newLayer, ignoreParticles);
}

float Utilities::GetRandomFloat(float min, float max) { return engine::Random::Shared().Range(min, max); }

// The reference is to one text shared by all callers. A call with another whole second changes it,
// so whoever wants to keep the text must copy it.
const String& Utilities::ConverToTimer(float seconds) {
    static int lastSeconds = -1;
    static String lastText;
    int whole = std::max(0, static_cast<int>(seconds));
    // The text is formatted only when the whole second changes; the starting value -1 makes the
    // first call do so. 65.9 gives 65 and "01:05", negative times give "00:00", and an hour shows
    // as "60:00".
    if (whole != std::exchange(lastSeconds, whole)) lastText = Format("{:02}:{:02}", whole / 60, whole % 60);
    return lastText;
}

String Utilities::ColorToHex(Colour colour) {
    // Clamping keeps each channel within two digits. 0.5 becomes 127.5, is rounded to 128 and
    // printed as "80".
    auto byte = [](float channel) { return static_cast<int>(std::lround(std::clamp(channel, 0.f, 1.f) * 255)); };
    return Format("{:02X}{:02X}{:02X}", byte(colour.r), byte(colour.g), byte(colour.b));
}

// Only the presence of the key counts, not the value stored under it.
bool Utilities::AdsIsEnabled() { return !PlayerPrefsExtended::HasKey("disableads"); }
void Utilities::DisabledAds() { PlayerPrefsExtended::SetBool("disableads", true); }
bool Utilities::Cense(const String& text) { return Keldrath::Censure::Instance().IsMatches(text); }

// ---- weapons

struct WeaponInTables {
    Ref<S::WeaponDef> weapon;
    Ref<S::ProjectileDef> projectile;
};
static WeaponInTables FindWeaponInTables(const String& id) {
    auto tables = ContainerHolder::Get().Resolve<PseudoDefinitions>();
    Ref<S::WeaponDef> weapon = tables ? tables->GetWeaponDef(id) : nullptr;
    // A weapon can only have been found through `tables`, so the pointer is not null when the
    // projectile is looked up.
    return {weapon, weapon ? tables->GetProjectileDef(weapon->ProjectileDefId()) : nullptr};
}

int Utilities::CalculateShipFirepowerForItem(const String& weaponId) {
    auto [weapon, projectile] = FindWeaponInTables(weaponId);
    // A weapon with damage 10 and a projectile with damage 25 count 35; without the projectile it
    // is 10.
    return (weapon ? weapon->Damage() : 0) + (projectile ? projectile->Damage() : 0);
}

int Utilities::CalculateShipFirepower(const List<String>& weaponIds) {
    int sum = 0;
    // An id that stands in the list twice is counted twice.
    for (const String& id : weaponIds) sum += CalculateShipFirepowerForItem(id);
    return sum;
}

int Utilities::CalculateShipSpeedForItem(const String& weaponId) {
    auto projectile = FindWeaponInTables(weaponId).projectile;
    // The cast drops the fraction: 12.9 becomes 12.
    return projectile ? static_cast<int>(projectile->Speed()) : 0;
}

int Utilities::CalculateShipFirerangeForItem(const String& weaponId) {
    auto projectile = FindWeaponInTables(weaponId).projectile;
    return projectile ? static_cast<int>(projectile->FireRange()) : 0;
}

int Utilities::CalculateBestFirepowerForItem(const List<String>& equipmentList, const String& itemId) {
    if (equipmentList.IsNull()) {
        Log::Error("No equipment or ship ref");
        return 0;
    }
    int weakest = INT32_MAX;
    for (const String& id : equipmentList) weakest = std::min(weakest, CalculateShipFirepowerForItem(id));
    int sum = CalculateShipFirepower(equipmentList);
    // The item takes the place of the weakest entry. Entries worth 10, 30 and 20 with an item
    // worth 25 give 60 - 10 + 25 = 75. An item worth 5 is put in as well and gives 55. An empty
    // list returns its sum of 0, since `weakest` would still be INT32_MAX.
    return equipmentList.IsEmpty() ? sum : sum - weakest + CalculateShipFirepowerForItem(itemId);
}
