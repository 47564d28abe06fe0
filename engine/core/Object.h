// A named node of a scene or of a stored template: a place in the hierarchy, components, children. Destroying an object
// empties every Ref to it and to its components.
#pragma once

#include "engine/core/Component.h"

namespace engine {

class Scene;

struct Spawn {
    Ref<Object> parent;           // local placement is kept
    std::optional<Vec3> position; // in the world
    std::optional<Quat> rotation;
    std::function<void(Object&)> before; // runs before any callback: set ids and fields here
};

class Object : public Referable {
public:
    static Ref<Object> Create(String name, Ref<Object> parent = {}); // without a parent: in the active scene
    Ref<Object> Copy(const Spawn& spawn = {}) const;                 // of a template or of a live object

    const String& Name() const { return _name; }
    void SetName(String name) { _name = std::move(name); }
    String Path() const; // "/Hud/Panel/Ok"
    int Id() const { return _id; }

    void SetActive(bool active); // does nothing when it already is so
    bool IsActive() const { return _active; }
    bool IsActiveInHierarchy() const { return _activeInHierarchy; }
    bool IsStored() const { return _stored; } // part of a template, not placed in a scene

    void Destroy();                             // at the end of this frame
    void DestroyNow();                          // refs are empty at once
    void KeepAcrossScenes();                    // root objects
    bool IsLeaving() const { return _leaving; } // destroyed, if only at the end of this frame

    Transform& Place() const { return *_place; } // a UiTransform in the interface
    Ref<Object> Parent() const;
    Ref<Object> ChildNamed(std::string_view path) const; // "Panel/Ok"; inactive ones too
    engine::Scene* Scene() const;                        // none for templates

    int Layer() const { return _layer; }
    void SetLayer(int layer);
    bool HasTag(std::string_view tag) const;
    const std::vector<String>& TagNames() const { return _tags; }

    template <class T> Ref<T> Add() { return static_cast<T*>(AddComponent(Class::Of<T>())); }
    Component* AddComponent(const Class& added);
    template <class T> Ref<T> Find(Where where = Own, Also also = OnlyActive) const;
    template <class T> std::vector<Ref<T>> All(Where where = Own, Also also = OnlyActive) const;
    // Calls `visit(T&)` for the same components without making a list.
    template <class T, class Visit> void Each(Where where, Also also, Visit visit) const;
    // Calls a HANDLER by name, with an argument of any type. Says how many heard it.
    int Send(const char* handler, const Value& argument = {}, Where where = Own);

    ~Object();
    static void* operator new(size_t size);
    static void operator delete(void* memory, size_t size);

private:
    friend class Component;
    friend class Copier;
    friend class Life;
    friend class Scenes;
    friend class Tags;
    friend class Tell;
    friend class Transform;
    friend class TemplateReader;

    // Remembers for each component class whether it is a T, and where in it, so that a search casts only once a class.
    class Casts {
    public:
        explicit constexpr Casts(void* (*cast)(Component*)) : _cast(cast) {}
        void* operator()(Component* component);

    private:
        static constexpr int32_t Unknown = INT32_MIN, No = INT32_MIN + 1;
        void* (*_cast)(Component*);
        std::vector<int32_t> _offsets;
    };
    template <class T> static Casts& CastsTo() {
        static Casts casts([](Component* component) -> void* { return dynamic_cast<T*>(component); });
        return casts;
    }
    using Visitor = bool (*)(void* context, Component* component, void* as); // true: go on
    bool Walk(Casts& casts, Where where, Also also, Visitor visitor, void* context) const;
    template <class T> static Ref<T> Handle(Component* component, void* as) {
        ::detail::RefBlock* block = component->RefBlockOf();
        block->Hold();
        return Ref<T>(static_cast<T*>(as), block);
    }

    Object();

    String _name;
    Transform* _place = nullptr;
    Component* _first = nullptr; // its place
    Component* _last = nullptr;
    Object* _copy = nullptr;
    uint32_t _copyNumber = 0;
    int _id;
    uint32_t _hears = 0;             // callbacks of its components' classes
    engine::Scene* _scene = nullptr; // of root objects
    std::vector<String> _tags;
    int8_t _layer = 0;
    bool _active = true;
    bool _activeInHierarchy = false;
    bool _stored = false;
    bool _leaving = false;
    bool _dead = false;   // its end has begun
    bool _buried = false; // refs are empty
};

template <class T, class Visit> void Object::Each(Where where, Also also, Visit visit) const {
    Walk(
        CastsTo<T>(), where, also,
        [](void* context, Component*, void* as) {
            (*static_cast<Visit*>(context))(*static_cast<T*>(as));
            return true;
        },
        &visit);
}
template <class T> Ref<T> Object::Find(Where where, Also also) const {
    Ref<T> found;
    Walk(
        CastsTo<T>(), where, also,
        [](void* context, Component* component, void* as) {
            *static_cast<Ref<T>*>(context) = Handle<T>(component, as);
            return false;
        },
        &found);
    return found;
}
template <class T> std::vector<Ref<T>> Object::All(Where where, Also also) const {
    std::vector<Ref<T>> found;
    Walk(
        CastsTo<T>(), where, also,
        [](void* context, Component* component, void* as) {
            static_cast<std::vector<Ref<T>>*>(context)->push_back(Handle<T>(component, as));
            return true;
        },
        &found);
    return found;
}
template <class T> Ref<T> Component::Find(Where where, Also also) const { return Owner().Find<T>(where, also); }
template <class T> std::vector<Ref<T>> Component::All(Where where, Also also) const {
    return Owner().All<T>(where, also);
}

} // namespace engine
