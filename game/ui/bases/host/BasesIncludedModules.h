// The services that the flows of the bases read, and what they often ask of them.
#pragma once

#include "base/Container.h"
#include "game/services/texts/ILocalization.h"
#include "sharedlogic/modules/BasesModule.h"
#include "sharedlogic/modules/RuzivevedoModule.h"

// These types are only declared here, so code that calls through their services has to include
// their headers itself.
class CustomizationModule;
class Definitions;
class TutorialModule;
namespace TavrinLib::UI {
class SpritesDatabase;
}

namespace Keldrath {

class AdsManager;

struct BasesIncludedModules {
    // The leading :: reaches the global class, because the member carries the same name inside
    // this struct.
    Service<::CustomizationModule> CustomizationModule;
    Service<ILocalization> LocalizationData;
    Service<::BasesModule> BasesModule;
    Service<::RuzivevedoModule> RuzivevedoModule;
    Service<VeridirozOzovodedAvizuz> SettingsModule;
    Service<TavrinLib::UI::SpritesDatabase> SpriteDatabase;
    Service<::RandomModule> RandomModule;
    Service<::MoneyModule> MoneyModule;
    Service<::Definitions> Definitions;
    Service<TutorialModule> Tutorial;
    Service<Keldrath::AdsManager> AdsManager;

    String Text(const String& key) const { return LocalizationData->Get(key); }
    String BoatName(const SubmarineItem& boat) const;
    int32_t SlotsAtLevel(int32_t level) const;
    // With 2 slots at level 1 and 3 at level 2, level 1 gives true. If the next level reads as the
    // fallback 0, the answer is false.
    bool HasMoreAtNextLevel(int32_t level) const { return SlotsAtLevel(level + 1) > SlotsAtLevel(level); }
    // The flags are fixed here, so callers of this method get figures that can be compared.
    int32_t PowerOf(const List<Ref<SubmarineItem>>& boats) const {
        return BasesModule->CalculatePower(boats, true, false);
    }
};

} // namespace Keldrath
