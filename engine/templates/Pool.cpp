#include "engine/templates/Pool.h"

#include "engine/core/Copier.h"
#include "engine/core/Frame.h"
#include "engine/core/Scenes.h"
#include "engine/templates/Templates.h"

#include <map>
#include <unordered_set>

namespace engine {

// All objects of one template, in use or waiting.
struct Pool::Shelf {
    Ref<Object> made;
    std::vector<Ref<Object>> waiting;
};

struct Pool::Parts {
    std::map<std::string, Shelf, std::less<>> shelves;
    struct Out {
        Ref<Object> object;
        Shelf* shelf;
        int use;
    };
    std::vector<Out> out;
    Ref<Object> home; // keeps the waiting ones, across scenes
    String name;

    Object& Home() {
        if (!home) {
            home = Object::Create(Format("Pool {}", name));
            home->SetActive(false);
            home->KeepAcrossScenes();
        }
        return *home;
    }
};

namespace pools {

static std::map<std::string, Ref<Pool>, std::less<>> shared;
static std::vector<Pool*> all;
static int lastUse = 0;

static void ReturnEverything() {
    for (size_t i = 0; i < all.size(); i++) all[i]->ReturnAll();
}
static const AppPart part(
    "pools", [] { Scenes::OnReplacing.Subscribe(&ReturnEverything); }, [] { shared.clear(); });

} // namespace pools

// ---- the handle

Object* Pooled::TryGet() const {
    if (!_object) return nullptr;
    for (Pool* pool : pools::all)
        if (pool->UseOf(*_object) == _use) return _object.Get();
    return nullptr;
}
Object* Pooled::Get() const {
    Object* object = TryGet();
    if (!object) throw NullError("this object went back to its pool");
    return object;
}
void Pooled::Return() const {
    Object* object = TryGet();
    if (!object) return;
    for (Pool* pool : pools::all)
        if (pool->UseOf(*object) == _use) return pool->Return(object);
}

// ---- the pool

Pool::Pool() : _parts(std::make_unique<Parts>()) { pools::all.push_back(this); }

Pool::Pool(Ref<Object> made, int startCount) : Pool() {
    if (!made) throw NullError("a pool needs a template");
    _parts->name = made->Name();
    Shelf& shelf = _parts->shelves[made->Name().Std()];
    shelf.made = made;
    for (int i = 0; i < startCount; i++) shelf.waiting.push_back(made->Copy({.parent = &_parts->Home()}));
}

Pool::~Pool() {
    std::erase(pools::all, this);
    for (Parts::Out& out : _parts->out)
        if (out.object) out.object->Destroy();
    if (_parts->home) _parts->home->Destroy();
}

Pool& Pool::Of(std::string_view name) {
    auto found = pools::shared.find(name);
    if (found != pools::shared.end()) return *found->second;
    Ref<Pool> pool = New<Pool>();
    pool->_parts->name = name;
    std::string folder = fmt::format("pools/{}/", name);
    for (const String& path : Templates::Names(folder)) {
        std::string file(path.View().substr(path.View().rfind('/') + 1));
        if (Ref<Object> made = Templates::Load(path)) pool->_parts->shelves[file].made = made;
    }
    if (pool->_parts->shelves.empty()) Log::Warning("No templates in {}", folder);
    return *pools::shared.emplace(name, pool).first->second;
}

bool Pool::Has(std::string_view name) const { return _parts->shelves.find(name) != _parts->shelves.end(); }
int Pool::CountOut() const { return static_cast<int>(_parts->out.size()); }

Pooled Pool::Take(const Spawn& spawn) {
    if (_parts->shelves.size() != 1)
        throw Error(fmt::format("the pool {} has several templates; name one", _parts->name));
    return Take(_parts->shelves.begin()->first, spawn);
}

Pooled Pool::Take(std::string_view name, const Spawn& spawn) {
    auto found = _parts->shelves.find(name);
    if (found == _parts->shelves.end()) {
        static std::unordered_set<std::string> reported;
        if (reported.insert(fmt::format("{}/{}", _parts->name, name)).second)
            Log::Error("The pool {} has no \"{}\"", _parts->name, name);
        return {};
    }
    Shelf& shelf = found->second;
    Ref<Object> object;
    while (!object && !shelf.waiting.empty()) { // some may have been destroyed
        object = std::move(shelf.waiting.back());
        shelf.waiting.pop_back();
    }
    if (!object) object = shelf.made->Copy({.parent = &_parts->Home()});
    int use = ++pools::lastUse;
    _parts->out.push_back({object, &shelf, use});
    object->SetActive(false);
    Transform &place = object->Place(), &like = shelf.made->Place();
    place.SetParent(spawn.parent ? &spawn.parent->Place() : nullptr, KeepLocal);
    Copier::CopyRecord(like.Described(), &place, &like); // whatever its last use did to it
    FieldsWritten(place);
    if (spawn.position) place.SetPosition(*spawn.position);
    if (spawn.rotation) place.SetRotation(*spawn.rotation);
    if (spawn.before) spawn.before(*object);
    object->SetActive(true);
    return Pooled(object, use);
}

int Pool::UseOf(const Object& object) const {
    for (const Parts::Out& out : _parts->out)
        if (out.object.TryGet() == &object) return out.use;
    return 0;
}

void Pool::Return(const Ref<Object>& object) {
    auto out = std::find_if(_parts->out.begin(), _parts->out.end(),
                            [&](const Parts::Out& one) { return one.object == object; });
    if (out == _parts->out.end()) return;
    Shelf* shelf = out->shelf;
    _parts->out.erase(out);
    if (!object || object->IsLeaving()) return;
    object->SetActive(false);
    object->Place().SetParent(&_parts->Home().Place(), KeepLocal);
    shelf->waiting.push_back(object);
}

void Pool::ReturnAll() {
    while (!_parts->out.empty()) Return(Ref<Object>(_parts->out.back().object)); // a copy: the entry is erased
}

void Pool::PurgeEverywhere(std::string_view name) {
    for (Pool* pool : pools::all) pool->Purge(name);
}

void Pool::Purge(std::string_view name) {
    auto found = _parts->shelves.find(name);
    if (found == _parts->shelves.end()) return;
    for (Ref<Object>& object : std::exchange(found->second.waiting, {}))
        if (object) object->Destroy();
}

} // namespace engine
