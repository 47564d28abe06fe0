// Examines the definition of a conflict, and tells its author all that is wrong at once.
#pragma once

#include "sharedlogic/layouts/GlobalConflictRecords.h"

ENUM(ServerShared::GlobalConflict, MessageLevel, Error, Warning)

namespace ServerShared::GlobalConflict {

struct ValidatorMesage {
    MessageLevel Level;
    String Message;
};

struct ValidatorMessageCollection : std::vector<ValidatorMesage> {
    void Add(MessageLevel level, const String& message) { push_back({level, message}); }
    int CountByLevel(MessageLevel level) const;
    int Errors() const { return CountByLevel(MessageLevel::Error); }
    int Warnings() const { return CountByLevel(MessageLevel::Warning); }
};

struct IGlobalConflictValidator {
    virtual ~IGlobalConflictValidator() = default;
    // Adds what it finds. True when `messages` then holds no error, earlier ones included.
    virtual bool IsValid(const GlobalConflictState& state, ValidatorMessageCollection& messages) const = 0;
};

// One rule each. They throw when a part of the definition is missing altogether.
struct ValidateBasics : IGlobalConflictValidator {
    bool IsValid(const GlobalConflictState& state, ValidatorMessageCollection& messages) const override;
};
struct ValidateBaseNodeForTeam : IGlobalConflictValidator {
    bool IsValid(const GlobalConflictState& state, ValidatorMessageCollection& messages) const override;
};
struct ValidateTeams : IGlobalConflictValidator {
    bool IsValid(const GlobalConflictState& state, ValidatorMessageCollection& messages) const override;
};
struct ValidateDonationBonusLevels : IGlobalConflictValidator {
    bool IsValid(const GlobalConflictState& state, ValidatorMessageCollection& messages) const override;
};
struct ValidateStages : IGlobalConflictValidator {
    bool IsValid(const GlobalConflictState& state, ValidatorMessageCollection& messages) const override;
};
struct ValidatePointOfInterest : IGlobalConflictValidator {
    bool IsValid(const GlobalConflictState& state, ValidatorMessageCollection& messages) const override;
};
struct ValidateQuests : IGlobalConflictValidator {
    bool IsValid(const GlobalConflictState& state, ValidatorMessageCollection& messages) const override;
};

// Runs all rules. One that throws becomes a message too.
class GlobalConflictValidatorDummy : public IGlobalConflictValidator {
public:
    GlobalConflictValidatorDummy();
    bool IsValid(const GlobalConflictState& state, ValidatorMessageCollection& messages) const override;

private:
    std::vector<std::pair<const char*, std::unique_ptr<IGlobalConflictValidator>>> _validator; // with their names
};

} // namespace ServerShared::GlobalConflict
