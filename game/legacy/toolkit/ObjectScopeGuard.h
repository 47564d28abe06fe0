// Gives an object back when its scope ends, or earlier by `Dispose`. For one owner.
#pragma once

#include "base/Error.h"

#include <functional>
#include <optional>

struct IObjectScopeGuard {};

template <class T> class ObjectScopeGuard : public IObjectScopeGuard {
public:
    using Remove = std::function<void(const T&)>; // may be empty

    ObjectScopeGuard(T obj, Remove removeObject) : _removeObject(std::move(removeObject)), _obj(std::move(obj)) {}
    template <std::invocable Factory> ObjectScopeGuard(Factory createObject, Remove removeObject)
        : ObjectScopeGuard(createObject(), std::move(removeObject)) {}
    ObjectScopeGuard(const ObjectScopeGuard&) = delete;
    ~ObjectScopeGuard() { Dispose(); }

    const T& Obj() const {
        if (!_obj) throw Error("Cannot access a disposed object.");
        return *_obj;
    }
    void Dispose() {
        if (std::optional<T> obj = std::exchange(_obj, {}); obj && _removeObject) _removeObject(*obj);
    }

private:
    Remove _removeObject;
    std::optional<T> _obj; // none once disposed
};
