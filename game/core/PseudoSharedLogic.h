// The shell of an older module framework: it holds the battle tables and two small modules whose state is the older
// save. Battle code reads the tables through `Defs`.
#pragma once

#include "game/core/SavedData.h"
#include "sharedlogic/tables/PseudoDefinitions.h"

class PseudoContext;
class PseudoSharedLogic;

class PseudoBaseModule : public Referable {
public:
    explicit PseudoBaseModule(::PseudoSharedLogic& shell) : PseudoSharedLogic(shell) {}

    const Ref<S::LegacyUserProfile>& State() const { return SavedData::Instance()->LegacyUserProfile(); }
    const Ref<PseudoDefinitions>& Defs() const;
    ::PseudoContext& PseudoContext() const;
    void Log(const String& message) const { ::Log::Info(message); }

    ::PseudoSharedLogic& PseudoSharedLogic;
};

class PropertyModule : public PseudoBaseModule {
public:
    using PseudoBaseModule::PseudoBaseModule;
};

// The older generator, in single precision. RandomModule is the one that the player's state uses.
class RandomModuleOld : public PseudoBaseModule {
public:
    using PseudoBaseModule::PseudoBaseModule;
    float Random() const; // at least 0, below 1
    int32_t RandomInt(int32_t max) const { return static_cast<int32_t>(Random() * static_cast<float>(max)); }
    int32_t RandomInt(int32_t min, int32_t max) const { return min + RandomInt(max - min); }
    float RandomFloat(float min, float max) const;
};

class PseudoContext : public Referable {
public:
    explicit PseudoContext(PseudoSharedLogic& shell)
        : PropertyModule(New<::PropertyModule>(shell)), RandomModule(New<RandomModuleOld>(shell)) {}

    Ref<::PropertyModule> PropertyModule;
    Ref<RandomModuleOld> RandomModule;
};

class PseudoSharedLogic : public Referable {
public:
    explicit PseudoSharedLogic(Ref<PseudoDefinitions> defs)
        : Defs(std::move(defs)), PseudoContext(New<::PseudoContext>(*this)) {}

    Ref<PseudoDefinitions> Defs;
    Ref<::PseudoContext> PseudoContext;
};
