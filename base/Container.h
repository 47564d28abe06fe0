// Hands out services by type, and design tables also by name. `ContainerHolder::Container()` is the global one; the
// state engine builds one of its own. Code that needs a service holds a `Service<T>`, which asks on first use.
#pragma once

#include "base/Event.h"
#include "base/Log.h"
#include "base/Map.h"

#include <typeindex>
#include <unordered_map>

// Told once that its services are there.
class IDependent {
public:
    virtual ~IDependent() = default;
    virtual void OnInjected() = 0;
};

namespace detail {
template <class T> struct HandleOf { using Type = Ref<T>; };
template <class T> struct HandleOf<List<T>> { using Type = List<T>; };
template <class K, class V> struct HandleOf<Map<K, V>> { using Type = Map<K, V>; };
template <class T> typename HandleOf<T>::Type NoHandle() { return nullptr; }
} // namespace detail

// What a container gives for a type: a Ref, but lists and maps as they are, since they are handles themselves.
template <class T> using Handle = typename detail::HandleOf<T>::Type;

class Container : public Referable {
public:
    class AnyProvider {
    public:
        virtual ~AnyProvider() = default;
    };
    template <class T> class Provider : public AnyProvider {
    public:
        virtual Handle<T> Get() = 0;
    };

    WeakRef<Container> ParentContainer; // answers what this one lacks; somebody else keeps it
    bool IgnoreResolveErrors = false;
    Event<String> OnErrorLog;
    Event<const std::exception&> OnInjectedException;

    // A later registration of a type and name replaces the earlier one.
    template <class T> void RegisterInstance(Handle<T> object, const String& name = "") {
        Register<T>(std::make_shared<Ready<T>>(std::move(object)), name);
    }
    // Made on the first request, kept, and then told about its services.
    template <class T, class Implementation = T> void RegisterSingleton(const String& name = "") {
        Register<T>(std::make_shared<Single<T, Implementation>>(*this), name);
    }
    // The factory is called on every request. It hands out what somebody else keeps alive.
    template <class T> void RegisterCustom(std::function<Handle<T>()> factory, const String& name = "") {
        Register<T>(std::make_shared<Custom<T>>(std::move(factory)), name);
    }
    template <class T> void Register(std::shared_ptr<Provider<T>> provider, const String& name = "") {
        _providers[{typeid(T), name}] = std::move(provider);
    }
    // Under the type itself and the base classes named; each request goes to the one provider.
    template <class T, class... Bases>
    Container& RegisterTypeProviderWithInheritance(std::shared_ptr<Provider<T>> provider, const String& name = "") {
        (Register<Bases>(std::make_shared<AsBase<Bases, T>>(provider), name), ...);
        Register<T>(std::move(provider), name);
        return *this;
    }
    template <class T> void Unregister(const String& name = "") { _providers.erase({typeid(T), name}); }
    template <class T> bool IsRegistred(const String& name = "") const {
        return _providers.contains({typeid(T), name});
    }

    // The service, or none.
    template <class T> Handle<T> Resolve(const String& name = "") {
        for (Container* container = this; container; container = container->ParentContainer.TryGet()) {
            auto found = container->_providers.find({typeid(T), name});
            if (found == container->_providers.end()) continue;
            std::shared_ptr<AnyProvider> provider = found->second; // it may be replaced while it works
            try {
                return static_cast<Provider<T>&>(*provider).Get();
            } catch (const std::exception& error) {
                ReportError(typeid(T), error.what());
                return detail::NoHandle<T>();
            }
        }
        ReportMissing(typeid(T));
        return detail::NoHandle<T>();
    }

    // Tells the object that its services are there. An exception goes to OnInjectedException and on to the caller.
    template <class T> void BuildUp(T& object) {
        if constexpr (std::is_polymorphic_v<T>)
            if (auto* dependent = dynamic_cast<IDependent*>(&object)) Inject(*dependent);
    }

    // Services of an object that is made while this lives ask the given container.
    class Building {
    public:
        explicit Building(Container& container) : _before(std::exchange(_building, &container)) {}
        ~Building() { _building = _before; }
        Building(const Building&) = delete;

    private:
        Container* _before;
    };
    static Container* BuildingNow() { return _building; }

private:
    using Key = std::pair<std::type_index, String>;
    struct KeyHash {
        size_t operator()(const Key& key) const { return key.first.hash_code() ^ std::hash<String>()(key.second) * 31; }
    };

    template <class T> class Ready : public Provider<T> {
    public:
        explicit Ready(Handle<T> object) : _object(std::move(object)) {}
        Handle<T> Get() override { return _object; }

    private:
        Handle<T> _object;
    };
    template <class T> class Custom : public Provider<T> {
    public:
        explicit Custom(std::function<Handle<T>()> factory) : _factory(std::move(factory)) {}
        Handle<T> Get() override { return _factory(); }

    private:
        std::function<Handle<T>()> _factory;
    };
    template <class T, class Implementation> class Single : public Provider<T> {
    public:
        explicit Single(Container& container) : _container(container) {}
        Handle<T> Get() override {
            if (_object) return _object;
            if (_making) throw Error("asks for itself while it is being made");
            _making = true;
            struct Done {
                bool& making;
                ~Done() { making = false; }
            } done{_making};
            Ref<Implementation> made;
            {
                Building building(_container);
                made = New<Implementation>();
            }
            _object = made;
            _container.BuildUp(*made);
            return _object;
        }

    private:
        Container& _container;
        Ref<T> _object;
        bool _making = false;
    };
    template <class Base, class T> class AsBase : public Provider<Base> {
    public:
        explicit AsBase(std::shared_ptr<Provider<T>> provider) : _provider(std::move(provider)) {}
        Handle<Base> Get() override { return _provider->Get(); }

    private:
        std::shared_ptr<Provider<T>> _provider;
    };

    void Inject(IDependent& dependent);
    void ReportMissing(const std::type_info& type);
    void ReportError(const std::type_info& type, const char* message);

    static thread_local Container* _building;
    std::unordered_map<Key, std::shared_ptr<AnyProvider>, KeyHash> _providers;
};

// The one global container. Writing it replaces the container for every later request.
namespace ContainerHolder {
Container& Get();
void Set(Ref<Container> container);
} // namespace ContainerHolder

// A service that is looked up on first use, and again while it is missing or its component was destroyed. It asks the
// container in which its object was built, else the global one. Empty while nobody registered the type. It keeps
// nothing alive, so services may need each other in circles.
template <class T> class Service {
public:
    Service() : _container(Container::BuildingNow()) {}
    explicit Service(String name) : _container(Container::BuildingNow()), _name(std::move(name)) {}
    Service(const Service& other) : _container(other._container), _name(other._name) {}
    Service& operator=(const Service&) { return *this; }

    explicit operator bool() const { return Find(); }
    T* operator->() const { return &**this; }
    T& operator*() const {
        if (!Find()) [[unlikely]]
            detail::ThrowNull(detail::TypeName<T>());
        if constexpr (IsObject)
            return *_service;
        else
            return _service;
    }
    T* TryGet() const {
        if (!Find()) return nullptr;
        return &**this;
    }
    Ref<T> Lock() const requires std::same_as<Handle<T>, Ref<T>> { return Find() ? _service.Lock() : Ref<T>(); }

private:
    static constexpr bool IsObject = std::same_as<Handle<T>, Ref<T>>;
    using Kept = std::conditional_t<IsObject, WeakRef<T>, Handle<T>>;

    bool Find() const {
        if (_service) [[likely]]
            return true;
        Container* container = _container.IsUnset() ? &ContainerHolder::Get() : _container.TryGet();
        if (container) _service = container->Resolve<T>(_name);
        return !!_service;
    }

    WeakRef<Container> _container;
    String _name = "";
    mutable Kept _service = nullptr;
};
