/*
 * Converts metres and tonnes only when the current locale is exactly en_US, so 3.048 metres become
 * 10 feet. The locale is read on each call; without a localization service the values stay metric.
 */
#include "game/kit/widgets/ValueLocalization.h"

#include "base/Container.h"
#include "game/services/texts/ILocalization.h"

namespace Keldrath {

static bool ReaderIsAmerican() {
    Ref<ILocalization> localization = ContainerHolder::Get().Resolve<ILocalization>();
    return localization && localization->CurrentLocale() == "en_US";
}

float ValueLocalization::SetLenght(float metres) { return ReaderIsAmerican() ? metres / FOOT : metres; }
float ValueLocalization::SetMass(float tonnes) { return ReaderIsAmerican() ? tonnes / LONGTON : tonnes; }

} // namespace Keldrath
