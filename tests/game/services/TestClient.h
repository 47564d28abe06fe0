// The services of one client, made from what lies in the player's folder, without scenes or start-up queue. Destroying
// it is like killing the game: nothing gets a chance to save.
#pragma once

#include "game/services/IMessageBoxes.h"
#include "game/services/VelkarisConfig.h"
#include "game/services/gameserver/CommandProcessor.h"
#include "sharedlogic/engine/SharedLogicCore.h"

#include <functional>

// Remembers what the player was told.
class TestBoxes : public Referable, public IMessageBoxes {
public:
    Ref<Referable> Show(const ServiceMessage& message) override {
        Shown.push_back(message);
        Open++;
        return New<Box>();
    }
    void Close(const Ref<Referable>&) override { Open--; }
    void ShowStatus(const String& text) override { Status = text; }
    void HideStatus() override { Status = nullptr; }

    std::vector<ServiceMessage> Shown;
    int Open = 0;
    String Status;

private:
    class Box : public Referable {};
};

class TestClient {
public:
    explicit TestClient(const std::function<void(VelkarisConfig&)>& configure = {});
    ~TestClient();
    TestClient(const TestClient&) = delete;

    static Ref<Definitions> Tables(); // the shipped ones

    // Takes the profile from the store or from the server, as the game does at its start. False when no answer comes.
    bool LogIn(const std::function<void()>& oneFrame);
    void UseHost(const Ref<UserProfile>& profile);

    Ref<Container> Services = New<Container>();
    Ref<VelkarisConfig> Settings = New<VelkarisConfig>();
    Ref<TestBoxes> Boxes = New<TestBoxes>();
    Ref<RequestQueue> Queue;
    Ref<CommandProcessor> Processor;
    Ref<SharedLogicCore> Host;

private:
    Ref<Container> _before{&ContainerHolder::Get()};
};
