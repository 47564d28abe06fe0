#include "engine/core/Scenes.h"

#include "engine/core/App.h"
#include "engine/core/Life.h"
#include "engine/core/MainThread.h"
#include "engine/core/Tags.h"
#include "engine/core/Time.h"
#include "engine/templates/TemplateReader.h"

#include <thread>

namespace engine {

Event<String, String> Scenes::OnActiveChanged;
Event<String, LoadMode> Scenes::OnLoaded;
Event<> Scenes::OnReplacing;
std::vector<std::unique_ptr<Scene>> Scenes::_scenes;
Scene* Scenes::_active = nullptr;

namespace sceneLoads {

static std::vector<Ref<SceneLoad>> asked; // in that order; nothing overtakes
static std::vector<std::jthread> readers;
static bool hadFirst = false;

static std::filesystem::path PathOf(const String& name) {
    return App::AssetFolder() / "scenes" / (name.Std() + ".xml");
}

} // namespace sceneLoads

Scene& Scenes::Active() {
    if (!_active) throw Error("the application has not started; there is no scene");
    return *_active;
}

Scene* Scenes::Named(std::string_view name) {
    for (auto& scene : _scenes)
        if (scene->_name == name && scene != _scenes.front()) return scene.get();
    return nullptr;
}

bool Scenes::Exists(const String& name) {
    std::error_code error;
    return name.View().find("..") == std::string_view::npos &&
           std::filesystem::is_regular_file(sceneLoads::PathOf(name), error);
}

Ref<SceneLoad> Scenes::Load(const String& name, LoadMode mode) {
    Ref<SceneLoad> load = New<SceneLoad>();
    load->_name = name;
    load->_mode = mode;
    sceneLoads::asked.push_back(load);
    sceneLoads::readers.emplace_back([load, name, path = sceneLoads::PathOf(name), exists = Exists(name)] {
        std::shared_ptr<SceneFile> file;
        String error;
        try {
            if (!exists) throw FormatError(fmt::format("no scene \"{}\"", name));
            file = SceneFile::Read(path, "scenes/" + name.Std() + ".xml");
        } catch (const std::exception& problem) {
            error = problem.what();
        }
        load->_progress = 0.5f;
        MainThread::Post([load, file, error] {
            load->_file = file;
            load->_failed = !file;
            load->_isRead = true;
            if (!file) Log::Error(error);
        });
    });
    return load;
}

Ref<SceneLoad> Scenes::LoadNow(const String& name, LoadMode mode) {
    Ref<SceneLoad> load = New<SceneLoad>();
    load->_name = name;
    load->_mode = mode;
    load->_isRead = true;
    try {
        if (!Exists(name)) throw FormatError(fmt::format("no scene \"{}\"", name));
        load->_file = SceneFile::Read(sceneLoads::PathOf(name), "scenes/" + name.Std() + ".xml");
    } catch (const FormatError& error) {
        load->_failed = true;
        Log::Error(String(error.what()));
    }
    sceneLoads::asked.push_back(load);
    return load;
}

void Scenes::Unload(const String& name) {
    Ref<SceneLoad> change = New<SceneLoad>();
    change->_name = name;
    change->_isRead = change->_unload = true;
    sceneLoads::asked.push_back(change);
}

void Scenes::Apply() {
    while (!sceneLoads::asked.empty() && sceneLoads::asked.front()->_isRead) {
        Ref<SceneLoad> load = sceneLoads::asked.front();
        sceneLoads::asked.erase(sceneLoads::asked.begin());
        if (!load->_failed) Change(*load);
        load->_file = nullptr;
        load->_progress = 1;
        load->End();
        Life::Bury();
    }
    if (sceneLoads::asked.empty()) sceneLoads::readers.clear(); // they are done
}

void Scenes::EndAll(Scene& scene) {
    std::vector<Object*> roots;
    for (Transform* root : scene._roots) roots.push_back(&root->Owner());
    for (Object* root : roots) Life::Sleep(*root);
    for (Object* root : roots) Life::End(*root);
}

void Scenes::Change(SceneLoad& load) {
    if (load._unload) {
        Scene* scene = Named(load._name);
        if (!scene) return Log::Warning("Scene \"{}\" is not loaded", load._name);
        EndAll(*scene);
        Life::Bury();
        std::erase_if(_scenes, [scene](const auto& one) { return one.get() == scene; });
        if (_scenes.size() == 1) _scenes.push_back(std::unique_ptr<Scene>(new Scene("")));
        if (_active == scene) _active = _scenes.back().get();
        return;
    }
    // Built before anything is torn down: a damaged file leaves the present scene alone.
    std::unique_ptr<Scene> scene(new Scene(load._name));
    std::vector<Object*> roots;
    try {
        roots = TemplateReader(*load._file).Scene(scene->look);
    } catch (const FormatError& error) {
        load._failed = true;
        return Log::Error(String(error.what()));
    }
    Scene* made = scene.get();
    if (load._mode == LoadMode::Replace) {
        OnReplacing();
        String before = _active->_name;
        for (size_t i = 1; i < _scenes.size(); i++) EndAll(*_scenes[i]);
        Life::Bury();
        _scenes.resize(1);
        _scenes.push_back(std::move(scene));
        _active = made;
        Time::_sceneLoaded = Time::_game;
        Time::SinceSceneLoad = 0;
        OnActiveChanged(before, load._name);
    } else {
        _scenes.push_back(std::move(scene));
    }
    if (!std::exchange(sceneLoads::hadFirst, true)) App::OnBeforeFirstScene(load._name);
    for (Object* root : roots) {
        Life::Unstore(*root);
        root->_scene = made;
        root->_place->Attach(nullptr, SIZE_MAX);
        Tags::EnterTree(*root);
    }
    Life::WakeAll(roots);
    OnLoaded(load._name, load._mode);
}

std::vector<Ref<Object>> Scenes::Roots() {
    std::vector<Ref<Object>> roots;
    for (auto& scene : _scenes)
        for (Transform* root : scene->Roots()) roots.emplace_back(&root->Owner());
    return roots;
}

static Object* FindBelow(Object& object, std::string_view name, Also also) {
    if (also == OnlyActive && !object.IsActive()) return nullptr;
    if (object.Name() == name) return &object;
    for (Transform* child : object.Place().Children())
        if (Object* found = FindBelow(child->Owner(), name, also)) return found;
    return nullptr;
}

Ref<Object> Scenes::FindNamed(std::string_view name, Also also) {
    std::string_view first = name.substr(0, name.find('/'));
    for (auto& scene : _scenes)
        for (Transform* root : scene->Roots())
            if (Object* found = FindBelow(root->Owner(), first, also)) {
                if (first.size() == name.size()) return found;
                if (Ref<Object> below = found->ChildNamed(name.substr(first.size() + 1))) return below;
            }
    return {};
}

void Scenes::Open() {
    _scenes.push_back(std::unique_ptr<Scene>(new Scene("")));
    _scenes.push_back(std::unique_ptr<Scene>(new Scene("")));
    _active = _scenes.back().get();
    sceneLoads::hadFirst = false;
}

void Scenes::Close() {
    sceneLoads::readers.clear(); // waits for those that still read
    sceneLoads::asked.clear();
    for (size_t i = _scenes.size(); i-- > 0;) {
        EndAll(*_scenes[i]);
        Life::Bury();
    }
    for (auto& scene : _scenes) EndAll(*scene); // what came during the last callbacks
    Life::Bury();
    _active = nullptr;
    _scenes.clear();
}

} // namespace engine
