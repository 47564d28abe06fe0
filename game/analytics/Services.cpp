/*
 * Registers five singletons with the container it is given, all with the same arguments, so type
 * alone tells one registration from another. A new service of this folder needs its own line in
 * RegisterServices.
 */
#include "game/analytics/Services.h"

#include "game/analytics/AbTesting.h"
#include "game/analytics/AdsManager.h"
#include "game/analytics/FlurryIntegration.h"
#include "game/analytics/GameAnalyticsIntegration.h"
#include "game/analytics/StatisticTracker.h"
#include "game/core/ContainerExtensions.h"

void analytics::RegisterServices(Container& container) {
    RegisterEngineSingleton<Keldrath::AbTesting>(container, "", true);
    RegisterEngineSingleton<Keldrath::AdsManager>(container, "", true);
    RegisterEngineSingleton<Keldrath::FlurryIntegration>(container, "", true);
    RegisterEngineSingleton<Keldrath::GameAnalyticsIntegration>(container, "", true);
    RegisterEngineSingleton<StatisticTracker>(container, "", true);
}
