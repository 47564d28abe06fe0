/*
 * Queues scene loads and unloads and carries them out strictly in the order asked. Load reads on a
 * thread of its own and LoadNow before it returns, while Unload has nothing to read. Apply takes
 * requests from the front for as long as the front one is read, and Change builds, swaps and
 * wakes. The first entry of _scenes holds the kept objects, and from Open to Close at least one
 * other scene follows it. Callbacks can only add requests, so _scenes changes nowhere but in Open,
 * Change and Close.
 */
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
// Destroying a jthread joins it, so each clear() of this list blocks until the reads in it have
// ended.
static std::vector<std::jthread> readers;
static bool hadFirst = false;

static std::filesystem::path PathOf(const String& name) {
    return App::AssetFolder() / "scenes" / (name.Std() + ".xml");
}

// A listener that fails must not leave the change half done.
template <class Event, class... Args> static void Raise(const char* name, const Event& event, const Args&... args) {
    try {
        event(args...);
    } catch (const std::exception& error) {
        Log::Write(LogKind::Exception, Format("{}: {}", name, error.what()));
    }
}

} // namespace sceneLoads

Scene& Scenes::Active() {
    if (!_active) throw Error("the application has not started; there is no scene");
    return *_active;
}

// The kept scene is passed over, so it cannot be unloaded by name. Of several scenes with one
// name, the one nearest the front is found.
Scene* Scenes::Named(std::string_view name) {
    for (auto& scene : _scenes)
        if (scene->_name == name && scene != _scenes.front()) return scene.get();
    return nullptr;
}

bool Scenes::Exists(const String& name) {
    std::error_code error;
    // Two dots anywhere make a name count as absent, even "a..b". With the error code a file
    // system failure gives false instead of throwing.
    return name.View().find("..") == std::string_view::npos &&
           std::filesystem::is_regular_file(sceneLoads::PathOf(name), error);
}

Ref<SceneLoad> Scenes::Load(const String& name, LoadMode mode) {
    Ref<SceneLoad> load = New<SceneLoad>();
    load->_name = name;
    load->_mode = mode;
    sceneLoads::asked.push_back(load);
    // The path and the test for existence are worked out by the caller, before the thread starts.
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
        // The worker itself writes only _progress, which is atomic. The plain fields are set in
        // the posted call, and Apply leaves the load alone until _isRead is true.
        MainThread::Post([load, file, error] {
            load->_file = file;
            load->_failed = !file;
            load->_isRead = true;
            if (!file) Log::Error(error);
        });
    });
    if (App::Options().stepped) sceneLoads::readers.clear(); // waits for it
    return load;
}

// Only the reading happens at once: the change waits behind earlier requests, so the old scene is
// still active on return. A load that failed to parse is queued as well, and so still gets its End
// in Apply.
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
    // Ready as soon as it reaches the front. Change tests _unload before it touches _file, which
    // stays null here.
    change->_isRead = change->_unload = true;
    sceneLoads::asked.push_back(change);
}

void Scenes::Apply() {
    // With an unread load A in front, a finished B behind it waits too.
    while (!sceneLoads::asked.empty() && sceneLoads::asked.front()->_isRead) {
        Ref<SceneLoad> load = sceneLoads::asked.front();
        // Taken off before Change, whose callbacks may add requests; the local Ref keeps this one
        // alive. Those that are already read when added are still handled in this loop.
        sceneLoads::asked.erase(sceneLoads::asked.begin());
        if (!load->_failed) Change(*load);
        load->_file = nullptr;
        load->_progress = 1;
        // Failed loads come here too, so that whoever awaits one goes on.
        load->End();
        Life::Bury();
    }
    if (sceneLoads::asked.empty()) sceneLoads::readers.clear(); // they are done
}

// Ends what that scene and all behind it hold. Callbacks may make new objects, which go the same way; those that never
// stop doing so are let go.
void Scenes::EndAll(Scene& first) {
    auto from = std::find_if(_scenes.begin(), _scenes.end(), [&](const auto& one) { return one.get() == &first; });
    std::span<std::unique_ptr<Scene>> scenes(from, _scenes.end());
    constexpr int MostPasses = 10;
    std::vector<Object*> roots;
    for (int pass = 0; pass < MostPasses; pass++)
        for (size_t i = scenes.size(); i-- > 0;) {
            roots.clear();
            // A copy, since ending a root changes _roots. All roots of a scene sleep before the
            // first of them ends.
            for (Transform* root : scenes[i]->_roots) roots.push_back(&root->Owner());
            for (Object* root : roots) Life::Sleep(*root);
            for (Object* root : roots) Life::End(*root);
            Life::Bury();
        }
    for (auto& scene : scenes)
        for (Transform* root : scene->_roots) {
            Log::Error("{} comes again whenever it is destroyed", root->Owner().Path());
            // The scene is about to be deleted, and the object must not keep a pointer to it.
            root->Owner()._scene = nullptr;
        }
}

void Scenes::Change(SceneLoad& load) {
    if (load._unload) {
        Scene* scene = Named(load._name);
        if (!scene) return Log::Warning("Scene \"{}\" is not loaded", load._name);
        auto at = std::find_if(_scenes.begin(), _scenes.end(), [scene](const auto& one) { return one.get() == scene; });
        // EndAll ends everything from the given scene to the back, so this one goes last: kept, A,
        // B, C becomes kept, B, C, A.
        std::rotate(at, at + 1, _scenes.end());
        // Only kept and this scene are left, so an empty one goes between them; there has to be
        // something to be active.
        if (_scenes.size() == 2) _scenes.insert(_scenes.begin() + 1, std::unique_ptr<Scene>(new Scene("")));
        if (_active == scene) _active = _scenes[_scenes.size() - 2].get(); // what callbacks make now stays
        EndAll(*scene);
        _scenes.pop_back();
        return;
    }
    // Built before anything is torn down: a damaged file leaves the present scene alone.
    std::unique_ptr<Scene> scene(new Scene(load._name));
    std::vector<Object*> roots;
    try {
        roots = TemplateReader(*load._file).Scene(scene->look);
    } catch (const std::exception& error) {
        load._failed = true;
        return Log::Error(String(error.what()));
    }
    Scene* made = scene.get();
    if (load._mode == LoadMode::Replace) {
        sceneLoads::Raise("OnReplacing", OnReplacing);
        // Copied, because the scene that owns this name is deleted by the resize below.
        String before = _active->_name;
        // Index 1 and up is all but the kept scene. The old scene is still the active one
        // meanwhile, so a root that a callback puts there is ended in a later pass.
        EndAll(*_scenes[1]);
        _scenes.resize(1);
        _scenes.push_back(std::move(scene));
        _active = made;
        Time::_sceneLoaded = Time::_game;
        Time::SinceSceneLoad = 0;
        sceneLoads::Raise("OnActiveChanged", OnActiveChanged, before, load._name);
    } else {
        _scenes.push_back(std::move(scene));
    }
    // The exchange returns the old value, so this is raised once after Open. Unloads and damaged
    // files return earlier and do not use it up.
    if (!std::exchange(sceneLoads::hadFirst, true))
        sceneLoads::Raise("OnBeforeFirstScene", App::OnBeforeFirstScene, load._name);
    for (Object* root : roots) {
        Life::Unstore(*root);
        // Must precede Attach, which does nothing for a root without a scene. Every root is in
        // place and tagged before the first one wakes, so waking code can find the whole scene.
        root->_scene = made;
        root->_place->Attach(nullptr, SIZE_MAX);
        Tags::EnterTree(*root);
    }
    Life::WakeAll(roots);
    sceneLoads::Raise("OnLoaded", OnLoaded, load._name, load._mode);
}

std::vector<Ref<Object>> Scenes::Roots() {
    std::vector<Ref<Object>> roots;
    for (auto& scene : _scenes)
        for (Transform* root : scene->Roots()) roots.emplace_back(&root->Owner());
    return roots;
}

static Object* FindBelow(Object& object, std::string_view name, Also also) {
    // An inactive object hides all that is below it, too.
    if (also == OnlyActive && !object.IsActive()) return nullptr;
    if (object.Name() == name) return &object;
    for (Transform* child : object.Place().Children())
        if (Object* found = FindBelow(child->Owner(), name, also)) return found;
    return nullptr;
}

Ref<Object> Scenes::FindNamed(std::string_view name, Also also) {
    // "Hud/Panel" gives "Hud" here and "Panel" below. Each root offers its first "Hud"; if that
    // has no such child, the next root is tried.
    std::string_view first = name.substr(0, name.find('/'));
    for (auto& scene : _scenes)
        for (Transform* root : scene->Roots())
            if (Object* found = FindBelow(root->Owner(), first, also)) {
                if (first.size() == name.size()) return found;
                if (Ref<Object> below = found->ChildNamed(name.substr(first.size() + 1))) return below;
            }
    return {};
}

// One scene for kept objects and one to be active, so that Active and a first Replace have
// something to work on.
void Scenes::Open() {
    _scenes.push_back(std::unique_ptr<Scene>(new Scene("")));
    _scenes.push_back(std::unique_ptr<Scene>(new Scene("")));
    _active = _scenes.back().get();
    sceneLoads::hadFirst = false;
}

void Scenes::Close() {
    sceneLoads::readers.clear(); // waits for those that still read
    sceneLoads::asked.clear();
    // The kept scene is the first, so this covers all of them, from the back. _active is still
    // set, as callbacks may ask for it.
    EndAll(Kept()); // kept objects last
    _active = nullptr;
    _scenes.clear();
}

} // namespace engine
