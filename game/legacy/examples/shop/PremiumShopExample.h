// Two examples of buying without the game around it: `keldrath --dev --scene PremiumShopExample` shows the plain shop
// and starts a purchase after five seconds; SuperSimpleInapp is the shortest way to one. Their player lives in memory.
#pragma once

#include "game/legacy/examples/Harness.h"

namespace TavrinLib::PremiumShop {

class Initializer : public Harness::Driver {
public:
    static inline Ref<Initializer> Instance;

protected:
    void OnCreated() override;

private:
    void OnComplete();
    static engine::Routine BuySomething();

    Ref<engine::Object> _scene; // switched on once its services are there
};

class SuperSimpleInapp : public engine::Behaviour {
protected:
    void OnStarted() override { StartRoutine(Buy()); }

private:
    engine::Routine Buy();

    String _productId = "com.example.othergame.coins"; // the local store does not know it
};

} // namespace TavrinLib::PremiumShop
