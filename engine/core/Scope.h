// Scopes bound routines and clean-up: whoever opens something subscribes its closing, and the end of the scope runs all
// of that, last first. A scope ends when it is disposed or destroyed, the second time without effect.
#pragma once

#include "engine/core/Routine.h"

namespace engine {

class IScope : public Referable {
public:
    virtual ~IScope() = default;
    virtual int Subscribe(std::function<void()> call) = 0; // runs at once when the scope is ending or over
    virtual void Unsubscribe(int number) = 0;              // the number that Subscribe gave
    virtual void Dispose() = 0;
    virtual bool Disposing() const = 0;
    virtual bool Disposed() const = 0;
};

class ScopeStack : public IScope {
public:
    ~ScopeStack() override;
    int Subscribe(std::function<void()> call) override;
    void Unsubscribe(int number) override;
    void Dispose() override;
    bool Disposing() const override { return _state == Ending; }
    bool Disposed() const override { return _state == Over; }

private:
    enum State { Open, Ending, Over };
    struct CleanUp {
        int number;
        std::function<void()> call;
    };
    std::vector<CleanUp> _cleanUps;
    int _lastNumber = 0;
    State _state = Open;
};

namespace Scope {
Ref<IScope> New();
Ref<IScope> SubScope(const Ref<IScope>& outer); // ends with the outer one, in its place in that list
} // namespace Scope

class CoroutineExtensions {
public:
    // Tests the scope before each step of that routine, the first included. Nested routines need their own.
    static Routine BreakOn(Routine routine, Ref<IScope> scope);
};

} // namespace engine
