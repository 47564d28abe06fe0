#include "game/start/TaskInitDependencyInjection.h"

#include "game/analytics/Services.h"
#include "game/battle/match/Services.h"
#include "game/battle/player/Services.h"
#include "game/core/ContainerExtensions.h"
#include "game/core/Services.h"
#include "game/devtools/DebugProbes.h"
#include "game/kit/framework/Services.h"
#include "game/kit/widgets/Services.h"
#include "game/legacy/examples/leagues/LeaguesExampleGameInterface.h"
#include "game/legacy/premium/ZYV_PremiumShop.h"
#include "game/net/rooms/Services.h"
#include "game/notifications/PushNotificationsDispatcher.h"
#include "game/services/Services.h"
#include "game/shop/Services.h"
#include "game/social/Services.h"
#include "game/start/Initializer.h"
#include "game/ui/hangar/stage/Services.h"
#include "game/ui/profile/LockerUtils.h"
#include "game/ui/ratings/RankIconsHolder.h"
#include "game/ui/ratings/VanityState.h"
#include "game/ui/results/DedovododiRavizuDazudoveRozazuz.h"

namespace Keldrath {

void TaskInitDependencyInjection::Run() {
    Container& container = ContainerHolder::Get();
    container.IgnoreResolveErrors = true; // much is registered only later, or only while a battle runs
    container.OnErrorLog.Subscribe([](const String& text) { Log::Error(text); });
    container.OnInjectedException.Subscribe(
        [](const std::exception& error) { Log::Error("Error in OnInjected: {}", error.what()); });

    core::RegisterServices(container);
    services::RegisterServices(container);
    netshared::RegisterServices(container);
    framework::RegisterServices(container);
    hangarstage::RegisterServices(container);
    widgets::RegisterServices(container);
    analytics::RegisterServices(container);
    shop::RegisterServices(container);
    PushNotificationsDispatcher::RegisterServices(container);
    battlematch::RegisterServices(container);
    social::RegisterServices(container);
    LeaguesExampleGameInterface::RegisterServices(container);
    container.RegisterSingleton<LockerUtils>();
    participants::RegisterServices(container);
    RegisterEngineSingleton<DedovododiRavizuDazudoveRozazuz>(container, "", true);
    RegisterEngineSingleton<RankIconsHolder>(container, "", true);
    RegisterEngineSingleton<ZYV_PremiumShop>(container, "", true);
    RegisterEngineSingleton<VanityState>(container, "", true);
    RegisterEngineSingleton<DebugDrawPlayerProfile>(container, "", false);

    auto config = container.Resolve<VelkarisConfig>();
    if (Initializer::ConfigOverrides) Initializer::ConfigOverrides(*config);
    OnComplete(*this);
}

} // namespace Keldrath
