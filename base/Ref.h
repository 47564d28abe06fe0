// `Ref<T>`, the one handle for shared objects. Records and services made with `New` live as long as a Ref to them.
// Engine objects live until the engine destroys them: from then on every Ref to them tests as empty and throws when
// used, but still compares and hashes, so that it may stay a map key. A header that holds a Ref need only declare T.
#pragma once

#include "base/BlockPool.h"
#include "base/Error.h"

#include <atomic>
#include <concepts>
#include <cstddef>
#include <functional>
#include <new>
#include <type_traits>
#include <utility>

class Referable;

namespace detail {

template <class T> struct TypeTag { static constexpr char Id = 0; };

struct RefBlock;

struct RefKind {
    const void* type;           // TypeTag of an object made with New
    void (*end)(RefBlock*);     // destroys an object made with New, not its memory
    void (*release)(RefBlock*); // gives the memory back
};

// Counts are atomic, since the local servers run the same modules on their own thread.
struct RefBlock {
    explicit RefBlock(const RefKind& kind) : kind(&kind) {}

    std::atomic<int32_t> strong{1};
    std::atomic<int32_t> weak{1}; // all strong ones together hold one
    const RefKind* kind;
    bool alive = true;

    void Hold() { strong.fetch_add(1, std::memory_order_relaxed); }
    void HoldWeak() { weak.fetch_add(1, std::memory_order_relaxed); }
    void Drop() {
        // Who holds the only one needs no costly subtraction.
        if (strong.load(std::memory_order_acquire) != 1 && strong.fetch_sub(1, std::memory_order_acq_rel) != 1) return;
        alive = false;
        if (kind->end) kind->end(this);
        DropWeak();
    }
    void DropWeak() {
        if (weak.load(std::memory_order_acquire) == 1 || weak.fetch_sub(1, std::memory_order_acq_rel) == 1)
            kind->release(this);
    }
};

inline thread_local RefBlock* blockOfNew = nullptr; // taken over by the Referable that New is making

template <class T> struct ObjectBlock : RefBlock {
    static constexpr RefKind Kind = {&TypeTag<T>::Id, [](RefBlock* b) { static_cast<ObjectBlock*>(b)->Get()->~T(); },
                                     [](RefBlock* b) { delete static_cast<ObjectBlock*>(b); }};

    ObjectBlock() : RefBlock(Kind) {}
    alignas(T) std::byte memory[sizeof(T)];

    T* Get() { return std::launder(reinterpret_cast<T*>(memory)); }

    static void* operator new(size_t size) { return BlockPool::Take(size); }
    static void operator delete(void* block, size_t size) { BlockPool::Give(block, size); }
    static void* operator new(size_t size, std::align_val_t align) { return ::operator new(size, align); }
    static void operator delete(void* block, size_t, std::align_val_t align) { ::operator delete(block, align); }

    template <class... Args> static ObjectBlock* Make(Args&&... args) {
        auto* block = new ObjectBlock;
        try {
            if constexpr (std::derived_from<T, Referable>) blockOfNew = block;
            if constexpr (sizeof...(Args) == 0)
                new (block->memory) T();
            else if constexpr (std::is_aggregate_v<T>)
                new (block->memory) T{std::forward<Args>(args)...};
            else
                new (block->memory) T(std::forward<Args>(args)...);
        } catch (...) {
            blockOfNew = nullptr;
            block->alive = false;
            block->DropWeak();
            throw;
        }
        return block;
    }
};

} // namespace detail

// Base of whatever hands out a Ref to itself with `this`: engine objects, modules, services.
class Referable {
public:
    Referable() : _block(std::exchange(detail::blockOfNew, nullptr)), _ofNew(_block != nullptr) {}
    Referable(const Referable&) : Referable() {}
    Referable& operator=(const Referable&) { return *this; }

    detail::RefBlock* RefBlockOf() const {
        static constexpr detail::RefKind Kind = {nullptr, nullptr, [](detail::RefBlock* b) { delete b; }};
        if (!_block) _block = new detail::RefBlock(Kind);
        return _block;
    }

protected:
    ~Referable() {
        if (_block && !_ofNew) {
            _block->alive = false;
            _block->Drop();
        }
    }
    // From now on all refs to this object test as empty.
    void EndRefs() { RefBlockOf()->alive = false; }

private:
    mutable detail::RefBlock* _block;
    bool _ofNew;
};

template <class T> class WeakRef;

template <class T> class Ref {
public:
    using Type = T;

    constexpr Ref() = default;
    constexpr Ref(std::nullptr_t) {}
    template <class U>
    requires std::convertible_to<U*, T*> Ref(U* object)
        : _object(object), _block(object ? object->RefBlockOf() : nullptr) {
        if (_block) _block->Hold();
    }
    Ref(const Ref& other) : _object(other._object), _block(other._block) {
        if (_block) _block->Hold();
    }
    Ref(Ref&& other) noexcept
        : _object(std::exchange(other._object, nullptr)), _block(std::exchange(other._block, nullptr)) {}
    template <class U>
    requires(!std::same_as<U, T> && std::convertible_to<U*, T*>) Ref(const Ref<U>& other)
        : Ref(other._block && other._block->alive ? static_cast<T*>(other._object) : nullptr, other._block) {
        if (_block) _block->Hold();
    }
    // For those who build handles themselves. Takes over one count.
    Ref(T* object, detail::RefBlock* block) : _object(object), _block(block) {}
    ~Ref() {
        if (_block) _block->Drop();
    }
    Ref& operator=(const Ref& other) {
        Ref copy(other);
        Swap(copy);
        return *this;
    }
    Ref& operator=(Ref&& other) noexcept {
        Ref moved(std::move(other));
        Swap(moved);
        return *this;
    }

    explicit operator bool() const { return _block && _block->alive; }
    T* operator->() const { return Get(); }
    T& operator*() const { return *Get(); }
    T* Get() const {
        if (!*this) [[unlikely]]
            detail::ThrowNull(detail::TypeName<T>());
        return _object;
    }
    T* TryGet() const { return *this ? _object : nullptr; }

    // The same object as a U, or empty when it is none. Records without virtual functions match their exact type only.
    template <class U> Ref<U> As() const {
        if (!*this) return {};
        U* as = nullptr;
        if constexpr (std::is_polymorphic_v<T>)
            as = dynamic_cast<U*>(_object);
        else if (_block->kind->type == &detail::TypeTag<std::remove_const_t<U>>::Id)
            as = static_cast<U*>(_object);
        if (!as) return {};
        _block->Hold();
        return Ref<U>(as, _block);
    }

    const void* RunTimeType() const { return _block ? _block->kind->type : nullptr; }
    const void* Identity() const { return _block; }
    detail::RefBlock* Block() const { return _block; }

    template <class U> bool operator==(const Ref<U>& other) const { return _block == other.Block(); }
    bool operator==(std::nullptr_t) const { return !*this; }

private:
    template <class> friend class Ref;
    template <class> friend class WeakRef;
    void Swap(Ref& other) {
        std::swap(_object, other._object);
        std::swap(_block, other._block);
    }

    T* _object = nullptr;
    detail::RefBlock* _block = nullptr;
};

// Watches an object without keeping it: empty once the object is gone.
template <class T> class WeakRef {
public:
    WeakRef() = default;
    WeakRef(std::nullptr_t) {}
    template <class U>
    requires std::convertible_to<U*, T*> WeakRef(U* object)
        : _object(object), _block(object ? object->RefBlockOf() : nullptr) {
        if (_block) _block->HoldWeak();
    }
    template <class U>
    requires std::convertible_to<U*, T*> WeakRef(const Ref<U>& ref) : _object(ref.TryGet()), _block(ref.Block()) {
        if (_block) _block->HoldWeak();
    }
    WeakRef(const WeakRef& other) : _object(other._object), _block(other._block) {
        if (_block) _block->HoldWeak();
    }
    WeakRef(WeakRef&& other) noexcept
        : _object(std::exchange(other._object, nullptr)), _block(std::exchange(other._block, nullptr)) {}
    WeakRef& operator=(WeakRef other) noexcept {
        std::swap(_object, other._object);
        std::swap(_block, other._block);
        return *this;
    }
    ~WeakRef() {
        if (_block) _block->DropWeak();
    }

    explicit operator bool() const { return _block && _block->alive; }
    T* operator->() const { return Get(); }
    T& operator*() const { return *Get(); }
    T* Get() const {
        if (!*this) [[unlikely]]
            detail::ThrowNull(detail::TypeName<T>());
        return _object;
    }
    T* TryGet() const { return *this ? _object : nullptr; }
    Ref<T> Lock() const {
        if (!*this) return {};
        _block->Hold();
        return Ref<T>(_object, _block);
    }
    bool IsUnset() const { return !_block; } // never pointed at anything
    const void* Identity() const { return _block; }

private:
    T* _object = nullptr;
    detail::RefBlock* _block = nullptr;
};

namespace detail {
template <class T, class... Args> Ref<T> NewFrom(Args&&... args) {
    auto* block = ObjectBlock<T>::Make(std::forward<Args>(args)...);
    return Ref<T>(block->Get(), block);
}
} // namespace detail

// Makes a shared object: New<PriceDef>({.Id = "boat_t1"}), New<QuestState>(), New<Reader>(bytes, 64).
template <class T> Ref<T> New() { return detail::NewFrom<T>(); }
template <class T> Ref<T> New(std::type_identity_t<T>&& value) { return detail::NewFrom<T>(std::move(value)); }
template <class T> Ref<T> New(const std::type_identity_t<T>& value) { return detail::NewFrom<T>(value); }
template <class T, class First, class... More>
requires(!std::same_as<std::remove_cvref_t<First>, T>) Ref<T> New(First&& first, More&&... more) {
    return detail::NewFrom<T>(std::forward<First>(first), std::forward<More>(more)...);
}

template <class T> struct std::hash<Ref<T>> {
    size_t operator()(const Ref<T>& ref) const noexcept { return std::hash<const void*>()(ref.Identity()); }
};
