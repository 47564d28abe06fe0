/*
 * Copies object trees in two passes. The first makes all objects and components and marks each
 * original with its copy and the number of this run; the second copies the fields and uses those
 * marks to turn references within the tree towards the copy. It takes two passes because a field
 * may refer to a part that comes later in the tree. Records are copied on the way, when a
 * reference first leads to them. Neither pass runs callbacks: a tree is then either stored for
 * templates or placed, entered and woken.
 */
#include "engine/core/Copier.h"

#include "engine/core/Behaviour.h"
#include "engine/core/Life.h"
#include "engine/core/Scenes.h"
#include "engine/core/Tags.h"

#include <cstring>
#include <unordered_set>

namespace engine {

int NextComponentId();

// One list serves all copies, used like a stack: each copy remembers where its part begins and
// cuts the list back to there when done.
std::vector<Copier::Pair> Copier::_pairs;

namespace copying {

// Marks are not cleared after a copy. A mark from an earlier run carries another number and so
// counts as none.
static uint32_t lastNumber = 0;
static std::unordered_set<const ::detail::RefBlock*> shared;

} // namespace copying

void Copier::Share(const ::detail::RefBlock* record) { copying::shared.insert(record); }
void Copier::Unshare(const ::detail::RefBlock* record) { copying::shared.erase(record); }
bool Copier::IsShared(const ::detail::RefBlock* record) { return copying::shared.contains(record); }

// ---- authored calls

void AuthoredCalls::Run(void* calls, const void* argument) {
    auto& all = *static_cast<AuthoredCalls*>(calls);
    Value given;
    // Without an argument, or without a known type for it, the value given stays empty.
    if (argument && all.eventArgument) given = Value(*all.eventArgument, argument);
    for (size_t i = 0; i < all.calls.size(); i++) {
        const AuthoredCall& call = all.calls[i];
        // An authored argument wins over the event's own. With no component to call, the object is
        // switched instead, and a value that yields no bool switches it on.
        const Value& value = call.argument.IsEmpty() ? given : call.argument;
        if (call.component)
            (*call.handler)(*call.component, value);
        else if (call.object)
            call.object->SetActive(value.As<bool>().value_or(true));
    }
}

AuthoredCalls& AuthoredCalls::Of(const Type& event, void* member) {
    if (void* there = event.event->authored(member)) return *static_cast<AuthoredCalls*>(there);
    auto calls = std::make_shared<AuthoredCalls>();
    calls->eventArgument = event.event->argument;
    // The event must keep this shared pointer, since the returned reference leads to what it
    // holds.
    event.event->setAuthored(member, calls, &AuthoredCalls::Run);
    return *calls;
}

// ---- making

Component* Copier::Attach(Object& object, const Class& added) {
    Component* component = added.MakeComponent();
    if (!component) throw Error(fmt::format("{} cannot be made", added.FullName()));
    // Callbacks are looked up once per class, on the first component made of it.
    if (!added._callbacksKnown) added.FindCallbacks(*component);
    // Class and owner are set only after the constructor has run, so Owner() throws inside a
    // component's constructor.
    component->_class = &added;
    component->_owner = &object;
    component->_id = NextComponentId();
    // The object gathers the callbacks of all its components in one set.
    object._hears |= added.Callbacks();
    if (object._last)
        object._last->_next = component;
    else
        object._first = component;
    object._last = component;
    return component;
}

Component* Copier::Replace(Object& object, const Class& placeClass) {
    Transform* old = object._place;
    if (old->Described().Is(placeClass)) return old;
    Component* last = object._last;
    auto* place = static_cast<Transform*>(Attach(object, placeClass));
    // Attach put the new place at the end. A list old, A, B is now old, A, B, new; these lines
    // make it new, A, B with B last again. If the old place was alone, the new one is both first
    // and last.
    object._last = last == old ? place : last; // its rightful place is the first one
    last->_next = nullptr;
    place->_next = old->_next;
    object._first = object._place = place;
    place->TakeOver(*old);
    place->SetLocalPosition(old->_position);
    bool awake = old->_state & Component::Created;
    old->_next = nullptr;
    // The old place is already out of the list when its refs end and Life takes it over.
    old->_state |= Component::Dead;
    old->EndRefs();
    Life::Discard(*old);
    // Only a place whose predecessor had run OnCreated is reported as added; in a tree not yet
    // woken, waking is still to come.
    if (awake) Life::Added(*place);
    return place;
}

// ---- copying

Object* Copier::Tree(const Object& source) {
    auto* copy = new Object;
    copy->_name = source._name;
    copy->_active = source._active;
    copy->_layer = source._layer;
    copy->_tags = source._tags;
    // The source is const to callers, but it bears the marks by which Redirect finds the copy.
    const_cast<Object&>(source)._copy = copy;
    const_cast<Object&>(source)._copyNumber = _number;
    for (Component* from = source._first; from; from = from->_next) {
        // A component on its way out is neither copied nor marked, so references to it keep
        // leading to the original.
        if (from->_state & (Component::Leaving | Component::Dead)) continue;
        Component* to = Attach(*copy, *from->_class);
        if (from == source._place) copy->_place = static_cast<Transform*>(to);
        // Only the switched-off bit is carried over. Created, On and Started stay clear, since the
        // copy has had no callbacks yet.
        to->_state |= from->_state & Component::Off;
        from->_copy = to;
        from->_copyNumber = _number;
        _pairs.push_back({from, to});
    }
    // Only the first `_staying` children are copied: with five children and a count of three, the
    // copy gets three. Parent and child are linked directly, without Attach, so nobody is notified
    // of a half-made tree.
    if (size_t count = source._place->_staying) {
        copy->_place->_children.reserve(count);
        for (size_t i = 0; i < count; i++) {
            Object* child = Tree(source._place->_children[i]->Owner());
            child->_place->_parent = copy->_place;
            copy->_place->_children.push_back(child->_place);
        }
        copy->_place->_staying = count;
    }
    return copy;
}

Object* Copier::Copy(const Object& source) {
    Copier copier;
    copier._number = ++copying::lastNumber;
    copier._firstPair = _pairs.size();
    Object* copy = copier.Tree(source);
    for (size_t i = copier._firstPair; i < _pairs.size(); i++) {
        // The pair is taken by value and the loop goes by index, so both stay valid should the
        // list grow meanwhile.
        auto [from, to] = _pairs[i];
        copier.Fields(*to->_class, to, from);
    }
    _pairs.resize(copier._firstPair);
    return copy;
}

void Copier::Fields(const Class& type, void* to, const void* from) {
    for (const Field& field : type.Fields()) Copied(*field.type, field.In(to), field.In(from));
    for (const Field& event : type.Events()) Calls(event, event.In(to), event.In(from));
}

void Copier::CopyRecord(const Class& type, void* to, const void* from) {
    Copier copier;
    // Not deep: references keep their targets, while lists, maps and authored calls still become
    // the copy's own.
    copier._deep = false;
    copier.Fields(type, to, from);
}

void Copier::Copied(const Type& type, void* to, const void* from) {
    // The order of cases matters: plain bits are copied whole, records field by field, lists and
    // maps by element, and the rest, including null lists and maps, by assignment. A type that has
    // no assignment is left as it is.
    if (type.isBits) {
        std::memcpy(to, from, type.size);
        return;
    }
    const Class* record = type.shape == Type::Record ? *type.record : nullptr;
    if (record) return Fields(*record, to, from);
    if (type.shape == Type::ListOf && !type.list->element->assign) return;
    if (type.shape == Type::ListOf && !type.list->isNull(from)) {
        type.list->clear(to);
        Value item(*type.list->element, nullptr);
        for (size_t i = 0, count = type.list->count(from); i < count; i++) {
            Copied(*type.list->element, item.Data(), type.list->at(from, i));
            type.list->add(to, item.Data());
            // A fresh item for each element, so nothing of the previous one shows through where
            // Copied leaves a part untouched. Bits overwrite the item completely.
            if (!type.list->element->isBits) item = Value(*type.list->element, nullptr);
        }
        return;
    }
    if (type.shape == Type::MapOf && !type.map->isNull(from)) {
        type.map->clear(to);
        for (size_t i = 0, count = type.map->count(from); i < count; i++) {
            // Keys are taken over as they are; only values go through Copied and can be
            // redirected.
            Value key(*type.map->key, type.map->keyAt(from, i)), value(*type.map->value, nullptr);
            Copied(*type.map->value, value.Data(), type.map->valueAt(from, i));
            type.map->add(to, key.Data(), value.Data());
        }
        return;
    }
    if (!type.assign) return;
    type.assign(to, from);
    if (type.shape == Type::Reference && _deep) Redirect(type, to);
}

// A reference into the copied tree shall lead into the copy.
void Copier::Redirect(const Type& type, void* reference) {
    const ReferenceType& how = *type.reference;
    if (how.toObject) {
        auto& object = *static_cast<Ref<Object>*>(reference);
        // In run 7, a target marked 7 belongs to the tree and is replaced by its copy. One marked
        // 0 or 4 lies outside, and the reference stays.
        if (Object* target = object.TryGet(); target && target->_copyNumber == _number) object = target->_copy;
    } else if (Component* target = how.ComponentOf(reference)) {
        if (target->_copyNumber == _number) how.Set(reference, target->_copy);
    } else {
        Record(type, reference);
    }
}

void Copier::Calls(const Field& event, void* to, const void* from) {
    auto* authored = static_cast<const AuthoredCalls*>(event.type->event->authored(from));
    if (!authored) return;
    auto calls = std::make_shared<AuthoredCalls>(*authored);
    // A shallow copy walks an empty span, so its calls keep their targets.
    for (AuthoredCall& call : _deep ? std::span<AuthoredCall>(calls->calls) : std::span<AuthoredCall>()) {
        if (Component* target = call.component.TryGet(); target && target->_copyNumber == _number)
            call.component = target->_copy;
        if (Object* target = call.object.TryGet(); target && target->_copyNumber == _number)
            call.object = target->_copy;
        if (call.argument.ValueType() && call.argument.ValueType()->shape == Type::Reference)
            Redirect(*call.argument.ValueType(), call.argument.Data());
    }
    event.type->event->setAuthored(to, calls, &AuthoredCalls::Run);
}

// Records of the tree are copied with it, each once, however many fields refer to it.
void Copier::Record(const Type& type, void* reference) {
    ::detail::RefBlock* block = static_cast<Ref<Referable>*>(reference)->Block();
    // Empty and dead references and shared records stay as assigned.
    if (!block || !block->alive || !block->kind->type || IsShared(block)) return;
    const Class* record = Class::Tagged(block->kind->type);
    if (!record || record->IsComponent()) return;
    auto isOfBlock = [block](const RecordPair& pair) { return pair.from == block; };
    auto made = std::find_if(_records.begin(), _records.end(), isOfBlock);
    if (made == _records.end()) {
        RecordPair pair{block, static_cast<char*>(record->RecordIn(block)), nullptr, nullptr};
        pair.copy = static_cast<char*>(record->MakeRecord(pair.block));
        _records.push_back(pair); // first, since records may refer to each other in a circle
        Fields(*record, pair.copy, pair.original);
        // Searched again, because Fields may have added further records and moved the list's
        // contents.
        made = std::find_if(_records.begin(), _records.end(), isOfBlock);
    }
    // Every redirected reference gets its own hold. The copier drops one per record when it ends,
    // leaving those of the references.
    made->block->Hold();
    // A reference may point inside the record, so its offset is kept: original at 1000, target at
    // 1016 and copy at 5000 give 5016.
    type.reference->SetRecord(
        reference, made->copy + (static_cast<char*>(type.reference->Target(reference)) - made->original), made->block);
}

Copier::~Copier() {
    for (RecordPair& pair : _records) pair.block->Drop();
}

Object* Copier::MakeStored(String name, Object* parent, const Class& placeClass) {
    auto* object = new Object;
    object->_name = std::move(name);
    object->_stored = true;
    object->_place = static_cast<Transform*>(Attach(*object, placeClass));
    // SIZE_MAX as the index means the end of the parent's children.
    object->_place->Attach(parent ? parent->_place : nullptr, SIZE_MAX);
    return object;
}

Object* Copier::CopyStored(const Object& source, Object* parent) {
    Object* copy = Copy(source);
    Life::Store(*copy);
    copy->_place->Attach(parent ? parent->_place : nullptr, SIZE_MAX);
    return copy;
}

Ref<Object> Copier::Spawned(const Object& source, const Spawn& spawn) {
    Object* parent = spawn.parent.TryGet();
    Object* copy = Copy(source);
    Transform& place = copy->Place();
    if (!parent) copy->_scene = &Scenes::Active();
    place.Attach(parent ? parent->_place : nullptr, SIZE_MAX);
    // Set after attaching, so that the parent is already in place when they are applied.
    if (spawn.position) place.SetPosition(*spawn.position);
    if (spawn.rotation) place.SetRotation(*spawn.rotation);
    // Below a stored parent the copy becomes stored as well, instead of entering the tags.
    if (parent && parent->_stored)
        Life::Store(*copy);
    else
        Tags::EnterTree(*copy);
    if (parent) parent->_place->OnChildrenChanged();
    // Taken before foreign code runs: if `before` or a callback destroys the copy, the caller gets
    // an empty ref and not a dangling pointer.
    Ref<Object> result = copy;
    if (spawn.before) {
        try {
            spawn.before(*copy);
        } catch (...) {
            // A copy whose preparation failed is ended before it was ever woken, and the caller
            // gets the exception.
            Life::End(*copy);
            throw;
        }
    }
    Life::Wake(*copy);
    return result;
}

Ref<Object> Object::Copy(const Spawn& spawn) const { return Copier::Spawned(*this, spawn); }

} // namespace engine
