// The shorter steps of the start-up, in the order in which they run. The Initializer queues them.
#pragma once

#include "engine/core/Class.h"
#include "engine/core/Routine.h"
#include "game/core/Task.h"

namespace Keldrath {

class TaskAskForPermissions : public Task {
public:
    void Run() override; // goes on with any answer
};

class TaskSetupSerialization : public Task {
public:
    void Run() override;
};

// Starts both analytics services, and reports the first launch on this device as soon as they can take it.
class TaskInitGameStatistics : public Task {
public:
    void Run() override;

private:
    static engine::Routine WaitInitialize();
};

class TaskInitAppsFlyer : public Task {
public:
    void Run() override;
};

// Asks the game server for settings that replace the shipped ones. No answer, or none in time, changes nothing.
class TaskLoadConfig : public Task {
public:
    void Run() override;

private:
    engine::Routine Load();
};

// Makes an object of its own for a component that lives as long as the game.
class TaskCreateImmortal : public Task {
public:
    TaskCreateImmortal(const engine::Class& type, bool fromResources) : _type(type), _fromResources(fromResources) {}
    template <class T> static Ref<Task> Of(bool fromResources = false) {
        return New<TaskCreateImmortal>(engine::Class::Of<T>(), fromResources);
    }
    void Run() override;
    std::string Name() const override { return "TaskCreateImmortal " + _type.FullName(); }

private:
    const engine::Class& _type;
    bool _fromResources;
};

// Profiles from before the player had a secret get one.
class TaskStateMigration : public Task {
public:
    void Run() override;
};

// Connects to the friends server, which admits only players who have logged in to the game server.
class TaskInitFriends : public Task {
public:
    void Run() override;
};

class TaskDelayOneFrame : public Task {
public:
    void Run() override;
};

// Sound and picture as the player chose them.
class TaskInitScene : public Task {
public:
    void Run() override;
};

class TaskShowAgreementPopup : public Task {
public:
    static constexpr const char* AcceptedKey = "AgreementAccepted"; // in the preferences
    void Run() override;                                            // once a device; goes on when the player accepts
};

} // namespace Keldrath
