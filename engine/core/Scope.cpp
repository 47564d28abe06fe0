/*
 * Keeps clean-up calls on a stack and runs them last first when the scope ends. A nested scope is
 * one such call in the outer scope, withdrawn if the inner one ends earlier.
 */
#include "engine/core/Scope.h"

#include "base/Log.h"

namespace engine {

ScopeStack::~ScopeStack() { Dispose(); }

int ScopeStack::Subscribe(std::function<void()> call) {
    if (_state != Open) {
        call();
        // Numbers start at 1, so 0 matches no entry.
        return 0;
    }
    _cleanUps.push_back({++_lastNumber, std::move(call)});
    return _lastNumber;
}

void ScopeStack::Unsubscribe(int number) {
    if (_state != Open) return Log::Warning("Cannot unsubscribe during or after disposal");
    std::erase_if(_cleanUps, [number](const CleanUp& one) { return one.number == number; });
}

void ScopeStack::Dispose() {
    if (_state != Open) return;
    _state = Ending;
    while (!_cleanUps.empty()) {
        std::function<void()> call = std::move(_cleanUps.back().call);
        // Off the list before it runs, so that a call that throws is not run again.
        _cleanUps.pop_back();
        try {
            call();
        } catch (const std::exception& error) { // the others still have to run
            Log::Write(LogKind::Exception, Format("Clean-up of a scope: {}", error.what()));
        }
    }
    _state = Over;
}

Ref<IScope> Scope::New() { return ::New<ScopeStack>(); }

Ref<IScope> Scope::SubScope(const Ref<IScope>& outer) {
    Ref<ScopeStack> inner = ::New<ScopeStack>();
    if (!outer) return inner;
    // If the outer scope is ending or over, this disposes the inner one at once, and it is
    // returned in that state.
    int number = outer->Subscribe([inner] { inner->Dispose(); });
    // Weak, since the outer list already holds the inner scope and a strong reference would close
    // a cycle.
    inner->Subscribe([number, outer = WeakRef<IScope>(outer)] { // the outer one need not keep it any longer
        if (outer && !outer->Disposing() && !outer->Disposed()) outer->Unsubscribe(number);
    });
    return inner;
}

Routine CoroutineExtensions::BreakOn(Routine routine, Ref<IScope> scope) {
    if (routine._handle) routine._handle.promise().scope = std::move(scope);
    return routine;
}

} // namespace engine
