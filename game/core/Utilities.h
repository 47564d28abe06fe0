// What many screens and battle classes ask for by name: the present scene, the battle's camera, camera shakes, the way
// into another scene, and numbers of boats' weapons.
#pragma once

#include "engine/core/Object.h"
#include "sharedlogic/tables/TableEnums.h"

class CameraControl;
namespace engine {
class Camera;
class CameraShake;
} // namespace engine

class Utilities {
public:
    // ---- scenes. These three change before the objects of a new scene are made. Only for reading.
    static inline bool IsMainMenu = false;      // the scene is "hangar"
    static inline bool IsTutorialScene = false; // "Level_Tutorial"
    static inline bool IsBattleScene = false;   // none of the hangar, the menus and the loading scene
    static inline int HangarVisits = 0;         // since the run began, or somebody left a battle
    static String GetLoadSceneName();           // of the active scene

    // Goes to a level through the loading scene, with a mission's scene on top of it. Returns at once. Names may come
    // from other players: only scenes that ship with the game are loaded.
    static void LoadScene(const String& scene, const String& additiveScene = "");
    static inline String SceneToLoad = "", AdditiveSceneToLoad = ""; // what the loading scene is to load
    // The shipped scene that is meant, whatever the case of its letters; null when there is none.
    static String FindShippedScene(const String& name);
    static inline Event<> OnLevelNotLoaded; // the loading scene goes back to the hangar: leave the room

    // ---- the battle
    static S::RoundType GetRoundType() { return _roundType; } // until a game mode's first frame ends, the last battle's
    static void SetRoundType(S::RoundType type) { _roundType = type; }
    static int GetPlayerLevel();
    static bool IsMobilePlatform();
    static bool IsinternetEnabled(); // false only when somebody knows that there is none

    // ---- cameras. The battle's camera rig says that it is there; without one the main camera counts.
    static void SetCameraControl(const Ref<CameraControl>& rig, const Ref<engine::Camera>& camera);
    static Ref<CameraControl> GetCameraControl() { return _cameraControl; }
    static Ref<engine::Camera> GetCamera();
    static Ref<engine::CameraShake> GetCameraShake();
    static void ShakeCamera(int numbersOfShake, Vec3 shakeAmount, Vec3 rotationAmount, float distance, float speed,
                            float decay,
                            float uiShake); // the decay is always 0.5
    // Whether an effect there is worth its cost: it can be seen, and the picture's quality is not among the lower two.
    static bool IsPositionForSpawnEffect(Vec3 position, const String& effectName, bool ignoreGraphicSettings = false);

    // ---- small things
    // The object and all below it. Their colliders go off. With the flag, objects with particles
    // keep their layer.
    static void SetLayerRecursively(const Ref<engine::Object>& object, int newLayer, bool ignoreParticles = false);
    static float GetRandomFloat(float min, float max);
    static bool IsUnituInRect(float x, float y) { return x >= 0 && x <= 1 && y >= 0 && y <= 1; }
    static const String& ConverToTimer(float seconds); // "01:05"
    static String ColorToHex(Colour colour);           // "RRGGBB"
    static bool AdsIsEnabled();
    static void DisabledAds();
    static bool Cense(const String& text); // whether it holds an offensive word

    // ---- what weapons and their projectiles are worth; 0 for an id that is no weapon
    static int CalculateShipFirepowerForItem(const String& weaponId);
    static int CalculateShipFirepower(const List<String>& weaponIds);
    static int CalculateShipSpeedForItem(const String& weaponId);
    static int CalculateShipFirerangeForItem(const String& weaponId);
    // The best sum of a boat's equipment with the item in place of one of its entries.
    static int CalculateBestFirepowerForItem(const List<String>& equipmentList, const String& itemId);

private:
    static inline S::RoundType _roundType = S::RoundType::NONE;
    static inline Ref<CameraControl> _cameraControl;
    static inline Ref<engine::Camera> _battleCamera;
    static inline Ref<engine::CameraShake> _cameraShake;
};
