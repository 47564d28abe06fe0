// Inside of the engine: makes objects and components and copies whole trees of them, with fields, authored calls and
// references that point into the copy.
#pragma once

#include "engine/core/Transform.h"

namespace engine {

// One call that a template wrote for an event.
struct AuthoredCall {
    Ref<Component> component; // whose handler is called; else
    Ref<Object> object;       // the object that is switched on or off
    const Handler* handler = nullptr;
    Value argument; // empty: the event's own value
};
struct AuthoredCalls {
    const Type* eventArgument;
    std::vector<AuthoredCall> calls;
    static void Run(void* calls, const void* argument);
    // Those of an event, made when it has none yet.
    static AuthoredCalls& Of(const Type& event, void* member);
};

class Copier {
public:
    // Puts a new component at the end of the object's list. No callbacks.
    static Component* Attach(Object& object, const Class& added);
    // Gives the object a place of another class, unless it has one of that class.
    static Component* Replace(Object& object, const Class& placeClass);
    // Copies a tree. It gets neither parent, scene nor callbacks.
    static Object* Copy(const Object& source);
    // Both for templates: a new object, or a copy, at the end of the parent's children.
    static Object* MakeStored(String name, Object* parent, const Class& placeClass);
    static Object* CopyStored(const Object& source, Object* parent);
    // The same, then placed, entered and woken.
    static Ref<Object> Spawned(const Object& source, const Spawn& spawn);

    // Copies the fields of a record; what they refer to is shared.
    static void CopyRecord(const Class& type, void* to, const void* from);
    // Records that belong to everybody, such as data assets: copies refer to the same.
    static void Share(const ::detail::RefBlock* record);
    static void Unshare(const ::detail::RefBlock* record);
    static bool IsShared(const ::detail::RefBlock* record);

    Copier() = default;
    Copier(const Copier&) = delete;
    ~Copier();

private:
    Object* Tree(const Object& source);
    void Fields(const Class& type, void* to, const void* from);
    void Copied(const Type& type, void* to, const void* from);
    void Redirect(const Type& type, void* reference);
    void Calls(const Field& event, void* to, const void* from);
    void Record(const Type& type, void* reference);

    struct Pair {
        const Component* from;
        Component* to;
    };
    struct RecordPair {
        const ::detail::RefBlock* from;
        const char* original;
        char* copy;
        ::detail::RefBlock* block;
    };
    uint32_t _number = 0; // of this copy: what bears it was made by it
    bool _deep = true;
    size_t _firstPair = 0;
    std::vector<RecordPair> _records;
    static std::vector<Pair> _pairs;
};

} // namespace engine
