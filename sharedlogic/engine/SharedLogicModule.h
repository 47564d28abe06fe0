// Base of every module of the player state. A module has no constructor and fills nothing by hand:
//
//     class MoneyModule : public SharedLogicModule<MoneyModuleState> {
//     public:
//         ScheduledAction<MoneyType, int32_t> OnChangeAmount;
//         void BuyMoneyPacket(String packetId);                   // a command
//     private:
//         Service<Map<String, Ref<PriceDef>>> _pricesDict;        // a design table
//         Service<RandomModule> _random;                          // another module
//     };
//
// and in MoneyModule.cpp, which includes ModuleType.h:
//
//     MODULE(MoneyModule)                                         // SubmarineQuests names its base:
//     MODULE(SubmarineQuests, QuestModule) BIND_COMMAND(MoneyModule, BuyMoneyPacket)
#pragma once

#include "base/Json.h"
#include "sharedlogic/engine/ISharedLogic.h"
#include "sharedlogic/engine/ISharedLogicModule.h"

template <class T> class SharedLogicModule : public ISharedLogicModule {
public:
    using StateRecord = T;

    // A copy that the caller may change.
    virtual Ref<T> RawState() const { return Clone(State); }

    Bytes SerializedState() override { return Serializer().Serialize(State); }
    void SetSerializedState(const Bytes& state) override { State = Serializer().template Deserialize<Ref<T>>(state); }
    void MakeDefaultState() override { State = New<T>(); }
    String StateInJson() const override { return Json::Write(State, {.indented = true, .readable = true}); }

    void Log(const String& message) const { _sharedLogic->Log(message); }
    DateTime CommandTimestamp() const { return _sharedLogic->CommandTimestamp(); }
    // A deep copy of what the records' layouts carry.
    template <class TT> TT CloneMessagePackObject(const TT& object) const { return Clone(object); }

protected:
    ISharedLogic& SharedLogic() const { return *_sharedLogic; }
    ISerializer& Serializer() const { return _sharedLogic->Serializer(); }

    Ref<T> State; // none until the host has loaded or made it

private:
    Service<ISharedLogic> _sharedLogic;
};
