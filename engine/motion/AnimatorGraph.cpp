/*
 * Reads the states, start and ways of an `animator` element into a graph, and keeps graphs by name
 * so that later requests share one. States are read first, as the start and both ends of a way are
 * kept as indices into `states`. Whatever the reader can't resolve ends the whole read through
 * `file.Fail`, so a graph is never handed out half built.
 */
#include "engine/motion/AnimatorGraph.h"

#include "engine/core/Frame.h"
#include "engine/motion/ClipFile.h"

namespace engine {

DATA(StateBehaviour)

namespace animatorGraphs {

static ClipFiles<AnimatorGraph> read;
static const AppPart part("animators", nullptr, [] { read.clear(); });

static Ref<StateBehaviour> Behaviour(const SceneFile& file, pugi::xml_node node) {
    const Class* type = Class::Named(node.name());
    if (!type || type->IsComponent() || !type->Is(Class::Of<StateBehaviour>()))
        file.Fail(node, fmt::format("\"{}\" is no behaviour of states", node.name()));
    ::detail::RefBlock* block = nullptr;
    void* record = type->MakeRecord(block);
    // The Ref takes over the block before the attributes are read, so a failure on a bad one still
    // releases the record.
    Ref<StateBehaviour> made(static_cast<StateBehaviour*>(type->RecordAs(record, Class::Of<StateBehaviour>().Tag())),
                             block);
    for (pugi::xml_attribute attribute : node.attributes()) {
        const Field* field = type->FieldNamed(attribute.name());
        if (!field || !field->type->read)
            file.Fail(node, fmt::format("{} has no field \"{}\"", node.name(), attribute.name()));
        // Fields lie relative to the record of the described class, hence `record` here and not
        // the pointer turned into a StateBehaviour.
        field->type->read(field->In(record), attribute.value());
    }
    return made;
}

static AnimatorGraph::State State(const SceneFile& file, pugi::xml_node node) {
    AnimatorGraph::State state;
    state.name = node.attribute("name").value();
    // A state without a clip is allowed, but a clip that is named and can't be had fails the
    // graph.
    if (const char* clip = node.attribute("clip").value(); *clip && !(state.clip = MotionClip::Named(clip)))
        file.Fail(node, fmt::format("no clip \"{}\"", clip));
    if (pugi::xml_attribute speed = node.attribute("speed")) {
        char* end = nullptr;
        state.speed = std::strtof(speed.value(), &end);
        // Text left over after the number makes the whole attribute a name: "2" gives speed 2,
        // while "Pace" gives speed 1 and `speedFrom` "Pace".
        if (*end) state.speed = 1, state.speedFrom = speed.value();
    }
    for (pugi::xml_node child : node.children()) state.behaviours.push_back(Behaviour(file, child));
    return state;
}

} // namespace animatorGraphs

// Of states with the same name the first is found.
int AnimatorGraph::IndexOf(std::string_view state) const {
    for (size_t i = 0; i < states.size(); i++)
        if (states[i].name == state) return static_cast<int>(i);
    return -1;
}

Ref<AnimatorGraph> AnimatorGraph::Read(const SceneFile& file, std::string_view name) {
    pugi::xml_node root = file.document.document_element();
    if (std::string_view(root.name()) != "animator") file.Fail(root, "expected an animator");
    auto graph = New<AnimatorGraph>();
    graph->name = String(name);
    for (pugi::xml_node node : root.children("state")) graph->states.push_back(animatorGraphs::State(file, node));
    auto state = [&](pugi::xml_node node, const char* attribute) {
        int index = graph->IndexOf(node.attribute(attribute).value());
        if (index < 0) file.Fail(node, fmt::format("no state \"{}\"", node.attribute(attribute).value()));
        return index;
    };
    graph->start = state(root, "start");
    // Ways keep the order of the file within their `from` state. A missing or negative fade
    // becomes 0.
    for (pugi::xml_node node : root.children("go"))
        graph->states[state(node, "from")].ways.push_back(
            {state(node, "to"), node.attribute("when").value(), std::max(node.attribute("fade").as_float(), 0.f)});
    return graph;
}

Ref<AnimatorGraph> AnimatorGraph::Named(std::string_view name) { return ClipFileNamed(name, animatorGraphs::read); }

} // namespace engine
