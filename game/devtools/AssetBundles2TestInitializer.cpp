/*
 * Registers a small set of services just before the first scene, and only when that scene is the
 * models preview.
 */
#include "game/devtools/AssetBundles2TestInitializer.h"

#include "engine/core/App.h"
#include "engine/core/Frame.h"
#include "game/core/ContainerExtensions.h"
#include "game/services/BundleManager.h"
#include "game/services/VelkarisConfig.h"

static const engine::AppPart modelsPreviewPart(
    "models preview", [] { engine::App::OnBeforeFirstScene.Subscribe(&AssetBundles2TestInitializer::Init); }, nullptr);

void AssetBundles2TestInitializer::Init(const String& scene) {
    // Any other scene must leave here, or these registrations would be added to those of the
    // game's own start-up.
    if (scene != "ModelsPreview") return;
    Container& container = ContainerHolder::Get();
    RegisterEngineScriptableObject<VelkarisConfig>(container);
    AnswerWith<Config, VelkarisConfig>(container);
    RegisterEngineSingleton<BundleManager>(container, "", true);
}
