// Objects that come and go often: effects, projectiles, marks. Returned ones wait inactive for their next use, which
// runs `OnEnabled` again, but neither `OnCreated` nor `OnStarted`. A scene change returns everything.
#pragma once

#include "engine/core/Object.h"

namespace engine {

// An object taken from a pool. Empty once that one went back, also when it is in use again.
class Pooled {
public:
    Pooled() = default;
    explicit operator bool() const { return TryGet(); }
    Object* operator->() const { return Get(); }
    Object& operator*() const { return *Get(); }
    Object* Get() const; // throws when empty
    Object* TryGet() const;
    void Return() const; // nothing through an old handle

private:
    friend class Pool;
    Pooled(Ref<Object> object, int use) : _object(std::move(object)), _use(use) {}
    Ref<Object> _object;
    int _use = 0;
};

class Pool : public Referable {
public:
    // The shared pool of the templates in assets/templates/pools/NAME/: "Particles", "Projectiles", "UI".
    static Pool& Of(std::string_view name);

    Pool();
    explicit Pool(Ref<Object> made, int startCount = 0); // one template, for the component that owns the pool
    ~Pool();

    Pooled Take(std::string_view name, const Spawn& spawn = {}); // placed, then activated; empty for an unknown name
    Pooled Take(const Spawn& spawn = {});                        // of a pool with one template
    void Return(const Ref<Object>& object);                      // nothing when it is not out
    void ReturnAll();
    void Purge(std::string_view name); // destroys the waiting ones
    static void PurgeEverywhere(std::string_view name);
    bool Has(std::string_view name) const;
    int CountOut() const;

private:
    friend class Pooled;
    struct Shelf;
    struct Parts;
    int UseOf(const Object& object) const; // 0 when it is not out
    std::unique_ptr<Parts> _parts;
};

} // namespace engine
