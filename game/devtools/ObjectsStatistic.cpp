/*
 * Collects log messages and draws them, or a browser of the scenes' objects, in a debug window.
 * The entry in "Screens" makes the component, whose OnCreated subscribes to the log and adds the
 * window; from then on Draw runs as the window's content. The browser takes its roots from Scan,
 * draws them as a tree through DrawRow, and hands the object chosen there to the inspector through
 * `current`. The inspector relies on the engine's field descriptions, so it needs no knowledge of
 * single component types.
 */
#include "game/devtools/ObjectsStatistic.h"

#include "engine/core/Scenes.h"
#include "engine/core/Time.h"
#include "engine/debug/DebugWindows.h"
#include "engine/platform/LogMessages.h"
#include "game/devtools/DevScreen.h"
#include "game/devtools/DisplayFPSScript.h"

#include <imgui/imgui.h>

COMPONENT(ObjectsStatistic, FIELD(_showDebugWindow))

namespace objectsStatistic {

constexpr float ScanInterval = 0.2f, TreeWidth = 320;

// The component comes before Open, because its OnCreated adds the window that Open asks for by
// name.
static const DevScreen screen("ObjectsStatistic", [] {
    Ref<engine::Object> console = engine::Object::Create("ObjectsStatistic");
    console->Add<ObjectsStatistic>();
    console->Add<DisplayFPSScript>();
    engine::DebugWindows::Open(ObjectsStatistic::WindowName);
});

static void DrawValue(const engine::Type& type, const void* value) {
    ImGui::TextUnformatted(engine::Describe(type, value).c_str());
}

static void DrawField(const engine::Field& field, const void* value) {
    ImGui::Indent(20);
    // The name is passed with its end, since a string view need not be zero-terminated.
    ImGui::TextUnformatted(field.name.data(), field.name.data() + field.name.size());
    ImGui::SameLine(220);
    DrawValue(*field.type, value);
    ImGui::Indent(20);
    // A null list or map must not be counted, so isNull is asked first; the line above has already
    // described the value as a whole.
    if (const engine::ListType* list = field.type->list; list && !list->isNull(value))
        for (size_t i = 0; i < list->count(value); i++) DrawValue(*list->element, list->at(value, i));
    if (const engine::MapType* map = field.type->map; map && !map->isNull(value))
        for (size_t i = 0; i < map->count(value); i++) {
            DrawValue(*map->key, map->keyAt(value, i));
            ImGui::SameLine();
            DrawValue(*map->value, map->valueAt(value, i));
        }
    // Takes back both indents of 20, so that the next field starts at the old margin.
    ImGui::Unindent(40);
}

static void DrawInspector(const engine::Object& object) {
    for (const Ref<engine::Component>& component : object.All<engine::Component>(engine::Own, engine::AlsoInactive)) {
        // Drawn as selected only to stand out as a heading; a click on it does nothing.
        ImGui::Selectable(component->ClassName().CStr(), true);
        for (const engine::Field& field : component->Described().Fields()) DrawField(field, field.In(component.Get()));
    }
}

} // namespace objectsStatistic

void ObjectsStatistic::OnCreated() {
    // A second console removes itself before it subscribes or adds a window, so `instance` stays
    // with the first.
    if (instance) return Owner().Destroy();
    instance = this;
    Owner().KeepAcrossScenes();
    ::Log::OnMessage.Subscribe(
        this, [this](const String& text, const String& stack, LogKind) { Keep(text + "\r\n" + stack); });
    engine::DebugWindows::Add(WindowName, [this] { Draw(); });
}

void ObjectsStatistic::OnDestroyed() {
    // A surplus console also comes through here, and must not remove the window that belongs to
    // the first.
    if (instance.TryGet() == this) engine::DebugWindows::Remove(WindowName);
}

// Within the class, Log means this method, so the general log needs the leading colons.
void ObjectsStatistic::Log(const String& message) { instance ? instance->Keep(message) : ::Log::Info("{}", message); }

void ObjectsStatistic::Keep(const String& message) {
    // At 1000 messages the oldest makes room for the new one, which bounds the memory of a long
    // run.
    if (_debugMessages.size() == MostMessages) _debugMessages.pop_front();
    _debugMessages.push_back(message);
}

void ObjectsStatistic::Scan() {
    _nextScan = engine::Time::Real + objectsStatistic::ScanInterval;
    gos = engine::Scenes::Roots();
    std::erase_if(gos, [](const Ref<engine::Object>& root) { return !root->IsActive(); });
    // A stable sort keeps roots of equal name in the order the scenes gave, so their rows don't
    // change places from scan to scan.
    std::ranges::stable_sort(gos, {}, [](const Ref<engine::Object>& root) { return root->Name().View(); });
}

void ObjectsStatistic::Draw() {
    if (!_showDebugWindow) return;
    ImVec2 screen = ImGui::GetIO().DisplaySize;
    ImGui::SetWindowPos({10, 100});
    // On a display of 1920 by 1080 this makes 1900 by 880, from the corner at 10, 100.
    ImGui::SetWindowSize({screen.x - 20, screen.y - 200});
    if (ImGui::Button("Console")) mode = Mode::Console;
    for (const char* browser : {"GameObjects", "Objects"}) {
        ImGui::SameLine();
        // Both buttons lead to the same tree, as Mode::Objects would draw nothing.
        if (ImGui::Button(browser)) mode = Mode::GameObjects;
    }
    if (mode == Mode::Console) DrawMessages();
    if (mode == Mode::GameObjects) DrawBrowser();
}

void ObjectsStatistic::DrawMessages() const {
    ImGui::BeginChild("Messages");
    for (const String& message : _debugMessages) ImGui::TextUnformatted(message.CStr());
    ImGui::EndChild();
}

void ObjectsStatistic::DrawBrowser() {
    if (engine::Time::Real >= _nextScan) Scan();
    ImGui::BeginChild("Tree", {objectsStatistic::TreeWidth, 0}, true);
    // A root may have been destroyed since the last scan, up to about 0.2 s ago, so each is tested
    // before it is drawn.
    for (const Ref<engine::Object>& root : gos)
        if (root) DrawRow(root, 0);
    ImGui::EndChild();
    ImGui::SameLine();
    ImGui::BeginChild("Inspector", {}, true, ImGuiWindowFlags_HorizontalScrollbar);
    if (current) objectsStatistic::DrawInspector(*current);
    ImGui::EndChild();
}

// Draws one row and, if it is unfolded, its children one level deeper. The state is read before
// the click is handled, so folding shows from the next frame.
void ObjectsStatistic::DrawRow(const Ref<engine::Object>& object, int depth) {
    auto children = object->Place().Children();
    bool unfolded = _unfolded.contains(object->Id());
    // ImGui tells widgets apart by label, and fold marks and names repeat; the object's id keeps
    // the rows distinct. PopID has to run before the early return below.
    ImGui::PushID(object->Id());
    ImGui::SetCursorPosX(ImGui::GetCursorPosX() + 10 * static_cast<float>(depth));
    // ImGui hides what follows "##", so an object without children has an empty mark of the same
    // width.
    if (ImGui::Selectable(children.empty() ? "##fold" : unfolded ? "v" : ">", false, 0, {16, 0}))
        if (!_unfolded.erase(object->Id())) _unfolded.insert(object->Id());
    ImGui::SameLine();
    if (ImGui::Selectable(object->Name().CStr(), object == current)) current = object;
    ImGui::PopID();
    if (!unfolded) return;
    for (engine::Transform* child : children) DrawRow(&child->Owner(), depth + 1);
}
