// How modules and their commands become known to the host. Only the modules' source files include this.
#pragma once

#include "sharedlogic/commands/SharedLogicCommand.h"
#include "sharedlogic/engine/SharedLogicModule.h"

// Makes one module on first request, in the container in which it lives, and keeps it.
template <class T> class ModuleProvider : public Container::Provider<T> {
public:
    explicit ModuleProvider(Container& container) : _container(container) {}

    Ref<T> Get() override {
        if (_module) return _module;
        {
            Container::Building building(_container);
            _module = New<T>();
        }
        _container.BuildUp(*_module);
        return _module;
    }

private:
    Container& _container;
    Ref<T> _module;
};

struct ModuleType {
    using Maker = std::function<Ref<ISharedLogicModule>()>;

    std::string_view name;     // under which the profile keeps the module's state
    const record::Type* state; // of a Ref to the state's record
    Maker (*provide)(Container& container);

    static void Add(const ModuleType& type);
    static const ModuleType* Find(std::string_view name); // none for an unknown one
};

template <class T, class... Bases> struct ModuleRegistration {
    explicit ModuleRegistration(std::string_view name)
        : type{name, &record::TypeOf<Ref<typename T::StateRecord>>, Provide} {
        ModuleType::Add(type);
    }

    static ModuleType::Maker Provide(Container& container) {
        auto provider = std::make_shared<ModuleProvider<T>>(container);
        container.RegisterTypeProviderWithInheritance<T, Bases...>(provider);
        return [provider] { return provider->Get(); };
    }

    const ModuleType type;
};

// The module class, and those that it extends; commands named after them reach it too.
#define MODULE(name, ...) static const ModuleRegistration<name __VA_OPT__(, ) __VA_ARGS__> name##Registration(#name);

// One command under way.
struct CommandCall {
    Container& container;
    ISerializer& serializer;
    const Bytes& data;
    CommandResult result;
    bool inMethod = false; // errors count as the command's own
};

// What the host knows of a command: how to run its record on the module.
struct CommandBinding {
    int32_t id;
    std::string_view module;
    const record::RecordType* record;
    String (*toJson)(ISerializer& serializer, const Bytes& data);
    void (*run)(CommandCall& call);

    static void Add(const CommandBinding& binding);
    static const CommandBinding* Find(int32_t id); // none for an unknown one
    static std::vector<const CommandBinding*> All();
};

namespace detail {

struct FieldTypes {
    template <class... Fields> std::tuple<Fields...>* operator()(Fields&...) const { return nullptr; }
};

template <class Method> struct MethodTypes;
template <class Class, class Returned, class... Taken> struct MethodTypes<Returned (Class::*)(Taken...)> {
    using Result = Returned;
    using Arguments = std::tuple<std::remove_cvref_t<Taken>...>;
};
template <class Class, class Returned, class... Taken> struct MethodTypes<Returned (Class::*)(Taken...) const>
    : MethodTypes<Returned (Class::*)(Taken...)> {};

template <CommandRecord Record> String CommandInJson(ISerializer& serializer, const Bytes& data) {
    return Json::Write(serializer.Deserialize<Record>(data));
}

template <class Module, CommandRecord Record, auto Method> void RunBound(CommandCall& call) {
    using Row = typename Record::Described_;
    using Types = MethodTypes<decltype(Method)>;
    using Fields = std::remove_pointer_t<decltype(Row::Apply(std::declval<Record&>(), FieldTypes()))>;
    static_assert(std::is_same_v<Fields, typename Types::Arguments>,
                  "the command's row has other parameters than the method");
    static_assert(std::is_same_v<typename Row::Result, typename Types::Result>,
                  "the command's row has another result than the method");

    Record record = call.serializer.Deserialize<Record>(call.data);
    Ref<Module> module = call.container.Resolve<Module>();
    if (!module) throw NullError(fmt::format("No module {} to run {}", TypeName<Module>(), Row::Name()));
    call.inMethod = true;
    Row::Apply(record, [&](auto&... fields) {
        if constexpr (std::is_void_v<typename Row::Result>)
            ((*module).*Method)(std::move(fields)...);
        else {
            auto result = ((*module).*Method)(std::move(fields)...);
            call.inMethod = false;
            call.result.Put(std::move(result));
        }
    });
}

struct CommandRegistration {
    explicit CommandRegistration(const CommandBinding& binding) : binding(binding) {
        CommandBinding::Add(this->binding);
    }
    const CommandBinding binding;
};

} // namespace detail

// Ties the row of a command to the module's method. A mismatch between the two does not compile.
#define BIND_COMMAND(module, method)                                                                                   \
    static const detail::CommandRegistration module##method##Binding(                                                  \
        {CommandIdOf<S::module##_##method>(), #module, &record::RecordOf<S::module##_##method>,                        \
         detail::CommandInJson<S::module##_##method>,                                                                  \
         detail::RunBound<module, S::module##_##method, &module::method>});
