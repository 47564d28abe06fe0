/*
 * Loads the promotion codes at start and tracks in promo_uses who was given which. Use records the
 * player and tells what the code does, IsGiven later confirms that a claimed function and
 * parameter match such a record, and MarkRedeemed closes it. All three look the typed text up
 * through Find and store the spelling of the table, so different ways of typing one code share a
 * record.
 */
#include "server/game/PromoCodes.h"

#include "base/Log.h"

#include <fstream>
#include <nlohmann/json.hpp>

namespace server {

PromoCodes::PromoCodes(Database& database, const std::filesystem::path& tables) : _db(database) {
    std::ifstream file(tables / "server/PromoCodes.json");
    try {
        // Code and Function are required; a row lacking one ends the loading, and the codes before
        // it stay usable. A row without a Limit gets 0, which Use reports as used up.
        for (const auto& row : nlohmann::json::parse(file))
            _codes.push_back(
                {row.at("Code"), row.at("Function"), row.value("Parameter", ""), row.value("Limit", int64_t(0))});
    } catch (const std::exception& error) {
        Log::Error("No promotion codes: {}", error.what());
    }
}

// Ignores blanks at both ends and upper or lower case. The result points into _codes, so it holds
// as long as that list is unchanged.
const PromoCodes::Code* PromoCodes::Find(std::string_view typed) const {
    auto isBlank = [](char c) { return c == ' ' || c == '\t' || c == '\n' || c == '\r'; };
    while (!typed.empty() && isBlank(typed.front())) typed.remove_prefix(1);
    while (!typed.empty() && isBlank(typed.back())) typed.remove_suffix(1);
    auto isSame = [](char a, char b) {
        // The casts are needed because toupper is undefined for negative values, which a plain
        // char may hold.
        return std::toupper(static_cast<unsigned char>(a)) == std::toupper(static_cast<unsigned char>(b));
    };
    for (const Code& code : _codes)
        if (std::equal(typed.begin(), typed.end(), code.code.begin(), code.code.end(), isSame)) return &code;
    return nullptr;
}

S::UsePromoResponse PromoCodes::Use(const Guid& player, const String& typed) {
    using enum S::PromoCodeResponseCode;
    const Code* code = typed.IsNull() ? nullptr : Find(typed.View());
    if (!code) return {.PromoResponseCode = NO_PROMO};
    S::UsePromoResponse given{.PromoResponseCode = ACTIVATED,
                              .Function = code->function,
                              .Parameter = code->parameter,
                              .PromoCode = code->code};
    {
        Rows used = _db.Ask("select redeemed from promo_uses where code = ? and player = ?", code->code, player);
        // Asked before the limit, so a player who was given the code but has not redeemed it gets
        // the same answer again, even once the code is used up, and takes no second place.
        if (used.Next()) return used.Get<bool>(0) ? S::UsePromoResponse{.PromoResponseCode = ALREADY} : given;
    }
    Rows count = _db.Ask("select count(*) from promo_uses where code = ?", code->code);
    // With a limit of 100, the player who finds 99 records still gets the code and the next new
    // one does not.
    if (count.Next() && count.Get<int64_t>(0) >= code->limit) return {.PromoResponseCode = LIMIT_MAX};
    _db.Run("insert into promo_uses (code, player) values (?, ?)", code->code, player);
    return given;
}

// Does not look at the redeemed flag, so it stays true after MarkRedeemed.
bool PromoCodes::IsGiven(const Guid& player, const String& typed, const String& function, const String& parameter) {
    const Code* code = typed.IsNull() ? nullptr : Find(typed.View());
    return code && function == code->function.c_str() && parameter == code->parameter.c_str() &&
           _db.Ask("select 1 from promo_uses where code = ? and player = ?", code->code, player).Next();
}
// From here on Use answers ALREADY to this player. An unknown code changes nothing.
void PromoCodes::MarkRedeemed(const Guid& player, const String& typed) {
    if (const Code* code = Find(typed.View()))
        _db.Run("update promo_uses set redeemed = 1 where code = ? and player = ?", code->code, player);
}

} // namespace server
