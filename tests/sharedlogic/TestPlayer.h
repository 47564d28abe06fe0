// A player whose commands run at once on a host of their own, at times that the test says.
#pragma once

#include "sharedlogic/commands/SharedLogicCommand.h"
#include "sharedlogic/engine/DefaultStateFactory.h"
#include "sharedlogic/engine/SharedLogicCore.h"
#include "sharedlogic/layouts/PirateBoxResult.h"
#include "tools/tablecheck/ShippedTables.h"

#include <gtest/gtest.h>

class TestPlayer {
public:
    explicit TestPlayer(Ref<Definitions> definitions = ShippedDefinitions(),
                        Guid id = Guid::Parse("01234567-89ab-cdef-0123-456789abcdef"))
        : _host(New<SharedLogicCore>(DefaultStateFactory::MakeDefaultState(id), definitions)) {}

    DateTime now{2025, 3, 3, 12, 0, 0};

    template <CommandRecord C> typename C::Described_::Result Run(const C& command) {
        using Result = typename C::Described_::Result;
        auto stamped = New<Command>({.Timestamp = now.Ticks(),
                                     .SerialNumber = _host->CommandSerialNumber() + 1,
                                     .SerializedCommandData = PackCommand(command)});
        if constexpr (std::is_void_v<Result>) {
            _host->Process(stamped, {});
            _host->OnExecuteScheduled();
        } else {
            Result result = record::Mark<Result>::First();
            _host->Process(stamped, CommandResult::Into(result));
            _host->OnExecuteScheduled();
            return result;
        }
    }
    // Inside of what a command would do, for operations that only other modules call.
    template <class M> M& Get() const { return *_host->GetModule<M>(); }
    SharedLogicCore& Host() const { return *_host; }

private:
    Ref<SharedLogicCore> _host;
};

// The shipped tables with changes of the test's own.
template <class Change> Ref<Definitions> ChangedDefinitions(Change change) {
    Ref<Definitions> changed = ReadShippedDefinitions();
    change(*changed);
    changed->OnAfterDeserialize();
    return changed;
}
