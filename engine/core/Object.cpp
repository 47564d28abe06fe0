/*
 * Implements a node of the hierarchy: how it is created, found by path, given components, searched
 * and torn down. Create attaches a place first, since nearly all the rest reaches parents and
 * children through it, and hands the finished node to Life, which also takes over activation and
 * destruction. Typed searches run through Walk, which asks a Casts table whether a component fits
 * and passes hits to a visitor. Only a root stores its scene; others look it up at their root.
 */
#include "engine/core/Object.h"

#include "engine/core/Copier.h"
#include "engine/core/Frame.h"
#include "engine/core/Life.h"
#include "engine/core/Memory.h"
#include "engine/core/Scenes.h"
#include "engine/core/Tags.h"

namespace engine {

static int lastObjectId = 0, lastComponentId = 0;

// A game that starts again in one process counts anew, so that a seed takes the same course as in a fresh one.
static const AppPart idsPart(
    "ids", [] {}, [] { lastObjectId = lastComponentId = 0; }, -100);

int NextComponentId() { return ++lastComponentId; }

Object::Object() : _id(++lastObjectId) {}

// Children go first: their list lies in the place, which is itself one of the components deleted
// by the second loop. The exchange moves on to the next component before the current one is freed.
Object::~Object() {
    for (Transform* child : _place->_children) delete &child->Owner();
    for (Component* component = _first; component;) Life::Delete(std::exchange(component, component->_next));
}

void* Object::operator new(size_t size) { return TakeMemory(size); }
void Object::operator delete(void* memory, size_t size) { GiveMemory(memory, size); }

// The parent's place decides the class of the new place; a root gets a plain Transform. Life is
// told last, when name, place and parent are set.
Ref<Object> Object::Create(String name, Ref<Object> parent) {
    auto* object = new Object;
    object->_name = std::move(name);
    const Class& placeClass = parent ? parent->_place->ChildPlaceClass() : Class::Of<Transform>();
    object->_place = static_cast<Transform*>(Copier::Attach(*object, placeClass));
    if (parent)
        object->_stored = parent->_stored;
    else
        object->_scene = &Scenes::Active();
    object->_place->Attach(parent ? parent->_place : nullptr, SIZE_MAX);
    if (parent) parent->_place->OnChildrenChanged();
    Life::Wake(*object);
    return object;
}

String Object::Path() const {
    std::string path;
    for (const Transform* place = _place; place; place = place->Parent())
        path = "/" + place->Owner()._name.Std() + path;
    return path;
}

void Object::SetActive(bool active) { Life::SetActive(*this, active); }
void Object::Destroy() { Life::Leave(*this); }
void Object::DestroyNow() { Life::End(*this); }

// Does nothing for templates, leaving objects and those already kept. The scene is changed between
// Detach and Attach, so that each runs with the scene it concerns.
void Object::KeepAcrossScenes() {
    if (_stored || _leaving || _scene == &Scenes::Kept()) return;
    if (_place->_parent) {
        Log::Warning("{} is no root object and cannot be kept across scenes", Path());
        return;
    }
    _place->Detach();
    _scene = &Scenes::Kept();
    _place->Attach(nullptr, SIZE_MAX);
}

Ref<Object> Object::Parent() const { return _place->_parent ? Ref<Object>(&_place->_parent->Owner()) : Ref<Object>(); }
engine::Scene* Object::Scene() const { return _place->Root().Owner()._scene; }

// Compares one path segment per level. For "Panel/Ok" the name is "Panel", and the child is asked
// for the rest from index 6, "Ok". If several siblings are called "Panel", the next is tried when
// the first has no "Ok".
Ref<Object> Object::ChildNamed(std::string_view path) const {
    std::string_view name = path.substr(0, path.find('/'));
    for (Transform* child : _place->Children()) {
        Object& object = child->Owner();
        if (object._name != name) continue;
        if (name.size() == path.size()) return &object;
        if (Ref<Object> found = object.ChildNamed(path.substr(name.size() + 1))) return found;
    }
    return {};
}

void Object::SetLayer(int layer) {
    // Checked before the cast, which would otherwise turn 256 into layer 0.
    if (layer < 0 || layer > 31) ::detail::ThrowRange("layers", layer, 32);
    _layer = static_cast<int8_t>(layer);
}

bool Object::HasTag(std::string_view tag) const {
    for (const String& own : _tags)
        if (own == tag) return true;
    return false;
}

Component* Object::AddComponent(const Class& added) {
    if (_buried) throw NullError(fmt::format("{} was destroyed; nothing can be added", _name));
    if (!added.IsComponent() || added.IsAbstract())
        throw Error(fmt::format("{} cannot be added to an object", added.FullName()));
    if (added.Is(Class::Of<Transform>())) return Copier::Replace(*this, added);
    // The place is exchanged before the component is attached, so that the component starts out on
    // the kind of place it wants.
    if (const Class* wanted = added.PlaceClass(); wanted && !_place->Described().Is(*wanted))
        Copier::Replace(*this, *wanted);
    Component* component = Copier::Attach(*this, added);
    // Components of a template are attached but not announced to Life.
    if (!_stored) Life::Added(*component);
    return component;
}

void* Object::Casts::operator()(Component* component) {
    auto index = static_cast<size_t>(component->_class->Index());
    // Classes get their entry when first met: index 7 in an empty table makes eight entries, all
    // Unknown. The reference below is taken afterwards, because resizing may move them.
    if (index >= _offsets.size()) _offsets.resize(index + 1, Unknown);
    int32_t& offset = _offsets[index];
    if (offset == Unknown) {
        void* as = _cast(component);
        // An offset of 0 is a valid hit, so a miss needs its own mark. If the T lies 16 bytes into
        // the component, 16 is kept and added for later components of that class.
        offset = as ? static_cast<int32_t>(static_cast<char*>(as) - reinterpret_cast<char*>(component)) : No;
    }
    return offset == No ? nullptr : reinterpret_cast<char*>(component) + offset;
}

// Visits this object first, then its parents or its children. False means that the visitor asked
// to stop, and it is passed through all levels at once; Find ends at the first hit this way.
bool Object::Walk(Casts& casts, Where where, Also also, Visitor visitor, void* context) const {
    // An object at hand is searched in any case, and a template as if it were active.
    bool counts = where == Own || also == AlsoInactive || _activeInHierarchy || _stored;
    if (counts)
        for (Component *component = _first, *next; component; component = next) {
            next = component->_next;
            if (component->_state & (Component::Leaving | Component::Dead)) continue;
            if (void* as = casts(component); as && !visitor(context, component, as)) return false;
        }
    if (where == Up) return !_place->_parent || _place->_parent->Owner().Walk(casts, Up, also, visitor, context);
    if (where == Down)
        for (size_t i = 0; i < _place->_staying; i++) {
            const Object& child = _place->_children[i]->Owner();
            // An inactive child closes off its whole subtree. Its own flag is tested, which also
            // works in templates, where every object reached counts as active.
            if (also == OnlyActive && !child._active) continue;
            if (!child.Walk(casts, Down, also, visitor, context)) return false;
        }
    return true;
}

int Object::Send(const char* handler, const Value& argument, Where where) {
    int heard = 0;
    for (const Ref<Component>& component : All<Component>(where)) {
        // The list was made before the first call, so an earlier handler may have destroyed this
        // component; its Ref is then empty.
        if (!component) continue;
        const Handler* found = component->Described().HandlerNamed(handler);
        if (!found) continue;
        heard++;
        Tell::Guard(*component, handler, [&] { (*found)(*component, argument); });
    }
    return heard;
}

} // namespace engine
