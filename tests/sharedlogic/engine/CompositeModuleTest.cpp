/*
 * Checks how a composite module keeps the states of the modules inside it. The profile holds the
 * Cupboard's state as bytes, and that state holds in turn the bytes of each Shelf under its name.
 * Cupboard names two shelves and gives each name a service of its own; the test stores just one of
 * them, beside an entry that no shelf has.
 */
#include "sharedlogic/engine/CompositeModule.h"

#include "base/MessagePack.h"
#include "sharedlogic/engine/DefaultStateFactory.h"
#include "sharedlogic/engine/ModuleType.h"
#include "sharedlogic/engine/SharedLogicDefault.h"

#include <gtest/gtest.h>

RECORD(compositetest, ShelfState, (0, Label, String))

namespace compositetest {

class Shelf : public SharedLogicModule<ShelfState> {
public:
    void MakeDefaultState() override { State = New<ShelfState>({.Label = _label->Get(0) + "!"}); }

private:
    struct LabelService : Referable {
        explicit LabelService(String label) : label(std::move(label)) {}
        String Get(int) const { return label; }
        String label;
    };
    Service<LabelService> _label;
    // LabelService is private here, and Cupboard has to name it to register it.
    friend class Cupboard;
};

class Cupboard : public CompositeModule<Shelf> {
protected:
    List<String> GetModuleNames() override { return {"beta", "Alpha"}; }
    // A Shelf made anew puts the label into its state, which shows whose container served it.
    void CustomizeDependencyInjectionContainer(const String& name, Container& container) override {
        container.RegisterInstance<Shelf::LabelService>(New<Shelf::LabelService>(name));
    }
};
const ModuleRegistration<Cupboard> cupboard("Cupboard");

struct NoTables : IGameDefinitions {
    void OnAfterDeserialize() override {}
    void Register(Container&) const override {}
};

TEST(CompositeModuleTest, KeepsTheStatesOfItsModules) {
    auto profile = DefaultStateFactory::MakeDefaultState(Guid());
    CompositeModuleState stored;
    // These bytes are no packed ShelfState, so the entry has to pass through unread.
    stored.ModulesDict.Set("gone", Bytes("kept"));
    stored.ModulesDict.Set("beta", MessagePack::Write(ShelfState{"stored"}));
    profile->ModulesDict.Set("Cupboard", MessagePack::Write(stored));

    SharedLogicDefault<NoTables> host(profile, New<NoTables>(), nullptr, {&cupboard.type});
    auto state = MessagePack::Read<CompositeModuleState>(host.GetModule<Cupboard>()->SerializedState());
    // Stored names keep their places and the missing one comes last.
    EXPECT_EQ(state.ModulesDict.Keys(), (List<String>{"gone", "beta", "Alpha"}));
    auto label = [&](const char* name) { return MessagePack::Read<ShelfState>(state.ModulesDict.At(name)).Label; };
    EXPECT_EQ(label("beta"), "stored");
    EXPECT_EQ(label("Alpha"), "Alpha!"); // missing, so it starts anew, with a service of its own
}

} // namespace compositetest
