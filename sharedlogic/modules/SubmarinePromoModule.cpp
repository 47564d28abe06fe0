#include "sharedlogic/modules/SubmarinePromoModule.h"

#include "sharedlogic/engine/ModuleType.h"
#include "sharedlogic/modules/MoneyModule.h"

#include <charconv>

MODULE(SubmarinePromoModule, PromoModule)

void SubmarinePromoModule::GivePromoBonusToPlayer(const String& function, const String& parameter) {
    if (function != "add_gold") return;
    int32_t amount = 0;
    std::string_view text = parameter;
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), amount);
    if (error != std::errc() || end != text.data() + text.size())
        throw FormatError(fmt::format("add_gold: \"{}\" is no whole number", parameter));
    _moneyModule->Add(MoneyType::MoneyTypeReal, amount, "UNDEFINED", "Promo");
}
