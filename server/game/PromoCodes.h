// Promotion codes of assets/tables/server/PromoCodes.json and who used them. One that was handed out but not yet
// redeemed by its command is handed out again, so that a lost answer costs nothing.
#pragma once

#include "server/Database.h"
#include "sharedlogic/layouts/ServerRecords.h"

namespace server {

class PromoCodes {
public:
    PromoCodes(Database& database, const std::filesystem::path& tables);
    S::UsePromoResponse Use(const Guid& player, const String& typed);
    bool IsGiven(const Guid& player, const String& code, const String& function, const String& parameter);
    void MarkRedeemed(const Guid& player, const String& code);

private:
    struct Code {
        std::string code, function, parameter;
        int64_t limit = 0;
    };
    const Code* Find(std::string_view typed) const; // trimmed, without case

    Database& _db;
    std::vector<Code> _codes;
};

} // namespace server
