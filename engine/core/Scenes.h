// The scenes that are loaded and what they hold. A scene is assets/scenes/NAME.xml. Loading takes effect at the end of
// a frame, in the order asked; static fields outlive scenes.
#pragma once

#include "engine/core/Transform.h"

namespace engine {

enum class LoadMode {
    Replace, // everything that is not kept goes, and the new scene becomes the active one
    Add,
};

// What the `scene` element says about light and air. Rendering takes over those of the active scene.
struct SceneLook {
    String skybox; // a material
    std::optional<Colour> ambient;
    struct Fog {
        Colour colour;
        float start = 0, end = 0, density = 0;
    };
    std::optional<Fog> fog;
};

class Scene {
public:
    const String& Name() const { return _name; }
    std::span<Transform* const> Roots() const { return {_roots.data(), _staying}; }
    SceneLook look;

private:
    friend class Life;
    friend class Object;
    friend class Scenes;
    friend class Transform;
    explicit Scene(String name) : _name(std::move(name)) {}
    String _name;
    std::vector<Transform*> _roots;
    size_t _staying = 0;
};

struct SceneFile;

// A load under way. `co_await` it, or watch `Progress`.
class SceneLoad : public Ending {
public:
    float Progress() const { return _progress; } // 0..1
    bool Failed() const { return _failed; }      // no such scene, or damaged: one log line says why

private:
    friend class Scenes;
    String _name;
    LoadMode _mode = LoadMode::Replace;
    bool _unload = false;
    bool _isRead = false;
    std::atomic<float> _progress = 0;
    bool _failed = false;
    std::shared_ptr<SceneFile> _file; // what the worker read
};

class Scenes {
public:
    static Event<String, String> OnActiveChanged; // names of the old and the new one, before its objects are made
    static Event<String, LoadMode> OnLoaded;
    static Event<> OnReplacing; // the objects of the old scenes are still there

    static Ref<SceneLoad> Load(const String& name, LoadMode mode = LoadMode::Replace);    // reads in the background
    static Ref<SceneLoad> LoadNow(const String& name, LoadMode mode = LoadMode::Replace); // reads before it returns
    static void Unload(const String& name);
    static bool Exists(const String& name);
    static Scene& Active();
    static Scene* Named(std::string_view name); // a loaded one, or none
    static const std::vector<std::unique_ptr<Scene>>& All() { return _scenes; }
    static std::vector<Ref<Object>> Roots(); // of all scenes, those of kept objects too

    // In all scenes, depth first.
    template <class T> static Ref<T> Find(Also also = OnlyActive) {
        for (auto& scene : _scenes)
            for (size_t i = 0; i < scene->_staying; i++)
                if (Ref<T> found = scene->_roots[i]->Owner().template Find<T>(Down, also)) return found;
        return {};
    }
    template <class T> static std::vector<Ref<T>> All(Also also = OnlyActive) {
        std::vector<Ref<T>> found;
        for (auto& scene : _scenes)
            for (size_t i = 0; i < scene->_staying; i++)
                scene->_roots[i]->Owner().template Each<T>(Down, also, [&](T& one) { found.push_back(Ref<T>(&one)); });
        return found;
    }
    static Ref<Object> FindNamed(std::string_view name, Also also = OnlyActive); // or a path, "Hud/Panel"

private:
    friend class App;
    friend class Frame;
    friend class Headless;
    friend class Life;
    friend class Object;
    static void Open();  // an empty scene to start in
    static void Apply(); // step 13
    static void Change(SceneLoad& load);
    static void EndAll(Scene& scene);
    static void Close(); // destroys everything, kept objects last
    static Scene& Kept() { return *_scenes.front(); }

    static std::vector<std::unique_ptr<Scene>> _scenes; // the first one holds kept objects
    static Scene* _active;
};

} // namespace engine
