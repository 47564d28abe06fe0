// All objects of all scenes, and every FIELD of the chosen one's components as text. Plain values can be changed.
#include "engine/core/Scenes.h"
#include "engine/debug/DebugWindows.h"

#include <cstring>
#include <imgui/imgui.h>

namespace engine::sceneWindow {

static Ref<Object> chosen;

// Draws an object and, while its node is open, its children by recursion. Colour and tree level
// are each undone under the same condition that set them, because ImGui needs both stacks
// balanced.
static void DrawTree(Object& object) {
    auto children = object.Place().Children();
    ImGuiTreeNodeFlags flags = ImGuiTreeNodeFlags_OpenOnArrow | ImGuiTreeNodeFlags_SpanAvailWidth;
    if (children.empty()) flags |= ImGuiTreeNodeFlags_Leaf;
    if (chosen == Ref<Object>(&object)) flags |= ImGuiTreeNodeFlags_Selected;
    bool active = object.IsActiveInHierarchy();
    if (!active) ImGui::PushStyleColor(ImGuiCol_Text, ImGui::GetStyleColorVec4(ImGuiCol_TextDisabled));
    // The object's address serves as the node's id, so objects with equal names open and close
    // separately.
    bool open = ImGui::TreeNodeEx(&object, flags, "%s", object.Name().CStr());
    if (!active) ImGui::PopStyleColor();
    // This refers to the node just drawn, and it comes before the return so that closed nodes can
    // be chosen too.
    if (ImGui::IsItemClicked()) chosen = &object;
    if (!open) return;
    for (Transform* child : children) DrawTree(child->Owner());
    ImGui::TreePop();
}

static void DrawField(Component& component, const Field& field) {
    void* value = field.In(&component);
    std::string text = Describe(*field.type, value);
    std::string name(field.name);
    // A type needs both a reader and a writer to be edited; the others are shown as plain text.
    if (!field.type->read || !field.type->write) return ImGui::TextWrapped("%s: %s", name.c_str(), text.c_str());
    char typed[256];
    size_t length = std::min(text.size(), sizeof(typed) - 1);
    std::memcpy(typed, text.data(), length);
    typed[length] = 0;
    // InputText returns true only on Enter here, so half-typed values do not reach the component.
    if (!ImGui::InputText(name.c_str(), typed, sizeof(typed), ImGuiInputTextFlags_EnterReturnsTrue)) return;
    field.type->read(value, typed); // what cannot be read shows as an error in this window
    // Comes after the new value is in place. If read throws, this is skipped and the error goes up
    // to DrawWindows.
    FieldsWritten(component);
}

static void DrawObject(Object& object) {
    bool active = object.IsActive();
    if (ImGui::Checkbox(object.Name().CStr(), &active)) object.SetActive(active);
    for (const Ref<Component>& component : object.All<Component>(Own, AlsoInactive)) {
        // Components may share class and field names; the address keeps their ImGui ids apart.
        ImGui::PushID(component.Get());
        if (ImGui::CollapsingHeader(component->ClassName().CStr(), ImGuiTreeNodeFlags_DefaultOpen)) {
            if (auto* part = dynamic_cast<Switchable*>(component.Get())) {
                bool enabled = part->Enabled();
                if (ImGui::Checkbox("enabled", &enabled)) part->SetEnabled(enabled);
            }
            for (const Field& field : component->Described().Fields()) DrawField(*component, field);
        }
        ImGui::PopID();
    }
}

static void Draw() {
    ImGui::BeginChild("Objects", {0, ImGui::GetContentRegionAvail().y * 0.5f}, true);
    for (const Ref<Object>& root : Scenes::Roots())
        if (root) DrawTree(*root);
    ImGui::EndChild();
    if (chosen)
        DrawObject(*chosen);
    else
        ImGui::TextDisabled("Choose an object");
}

static const DebugWindows::BuiltIn window("Scene", &Draw);

} // namespace engine::sceneWindow
