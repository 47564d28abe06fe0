// What the host knows of a module of the player state: a state that it loads, saves and starts anew.
#pragma once

#include "base/Bytes.h"
#include "base/String.h"

class ISharedLogicModule : public Referable {
public:
    virtual ~ISharedLogicModule() = default;
    virtual Bytes SerializedState() = 0;
    virtual void SetSerializedState(const Bytes& state) = 0;
    virtual void MakeDefaultState() = 0;
    virtual String StateInJson() const = 0; // for reading, without secrets
    // States are set in falling order, so that a default state may use the modules in front of it.
    virtual int MakeDefaultStatePriority() const { return 1; }
};
