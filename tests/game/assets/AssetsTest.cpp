// Reads all that ships as a template or a scene, also what no other test opens, and all that the code names.
#include "engine/core/Life.h"
#include "engine/core/References.h"
#include "engine/render/Sprite.h"
#include "engine/sound/Voices.h"
#include "engine/templates/TemplateReader.h"
#include "engine/templates/Templates.h"
#include "engine/ui/widgets/Button.h"
#include "engine/ui/widgets/UiButton.h"
#include "game/services/texts/LocalizationData.h"
#include "tests/game/core/GameWorld.h"

#include <fstream>
#include <gtest/gtest.h>
#include <map>
#include <regex>
#include <set>

namespace {

namespace fs = std::filesystem;
using engine::Component;
using engine::Object;

// The build links the folder of the scenes to the sources.
fs::path Sources() { return fs::canonical(engine::App::AssetFolder() / "scenes") / "../.."; }

// Gives each regular file's content under its path relative to `folder`, with subfolders included.
// The map keeps the paths sorted, so failures come in the same order on each run.
std::map<std::string, std::string> FilesBelow(const fs::path& folder) {
    std::map<std::string, std::string> texts;
    for (const auto& entry : fs::recursive_directory_iterator(folder)) {
        if (!entry.is_regular_file()) continue;
        std::ifstream file(entry.path());
        texts[entry.path().lexically_relative(folder)] = {std::istreambuf_iterator<char>(file), {}};
    }
    return texts;
}

// Decided by the namespace in the full name, so a component of the game needs no mark of its own.
bool IsOfTheEngine(const engine::Class& type) { return type.FullName().starts_with("engine."); }

// Holds a game world and the known text keys for the tests below, and lets them walk over the
// shipped assets with EachWhole. The order of the members matters: the world has to exist before
// the texts can be resolved from its container, and the log sink is in place before that lookup.
struct ShippedAssets : testing::Test {
    GameWorld world;
    // Turns a warning into a test failure if it starts with "No " and quotes something. Reading an
    // asset is thus a check in itself, even where a test's visitor looks at something else.
    int warnings = Log::AddSink([](LogKind kind, const String& text, const String&) {
        if (kind == LogKind::Warning && text.StartsWith("No ") && text.Contains("\"")) ADD_FAILURE() << text.Std();
    });
    std::set<String> texts = [] {
        List<String> keys = ContainerHolder::Get().Resolve<ILocalization>().As<LocalizationData>()->Keys();
        return std::set<String>(keys.begin(), keys.end());
    }();

    // The sink must go before the test ends, or warnings in later tests would still be reported
    // through it.
    ~ShippedAssets() override { Log::RemoveSink(warnings); }

    // The components of each scene, and of each template that is no mere part of others, which may complete it.
    void EachWhole(const std::function<void(const std::string& file, const std::vector<Ref<Component>>&)>& visit) {
        auto scenes = FilesBelow(engine::App::AssetFolder() / "scenes");
        // All scene and template sources in one text, which makes "is it used anywhere" a plain
        // search.
        std::string everything;
        for (const auto& files : {scenes, FilesBelow(engine::App::AssetFolder() / "templates")})
            for (const auto& [name, text] : files) everything += text;
        // The closing quote belongs to the search, so a template named Row is not taken as used
        // because RowWide is. Used templates are seen as parts of those that use them.
        for (const String& name : engine::Templates::Names())
            if (everything.find("<use template=\"" + name.Std() + "\"") == everything.npos)
                visit(name.Std(), engine::Templates::Read(name)->All<Component>(engine::Down, engine::AlsoInactive));
        // Scenes are built afresh from their text, and the components of their roots are gathered
        // into one list, so that a visitor sees the scene as a whole.
        for (const auto& [name, text] : scenes) {
            engine::SceneLook look;
            auto roots = engine::TemplateReader(*engine::SceneFile::Parse(text, name)).Scene(look);
            std::vector<Ref<Component>> parts;
            for (Object* root : roots)
                std::ranges::copy(root->All<Component>(engine::Down, engine::AlsoInactive), std::back_inserter(parts));
            visit(name, parts);
            // Only after the visit, because the visitor works on the components of these objects.
            for (Object* root : roots) engine::Life::End(*root);
        }
    }
};

TEST_F(ShippedAssets, EveryTemplateAndSceneCanBeReadAndHasItsTexts) {
    EachWhole([&](const std::string& file, const std::vector<Ref<Component>>& parts) {
        for (const Ref<Component>& part : parts) {
            // Found by the start of the class name. Each such class must have a String field
            // called `key`, since the field is looked up and read without a check. An empty key
            // passes.
            if (!part->Described().Name().starts_with("Localize")) continue;
            const auto& key = *static_cast<String*>(part->Described().FieldNamed("key")->In(part.Get()));
            EXPECT_TRUE(key.IsNullOrEmpty() || texts.contains(key)) << file << ": no text " << key.Std();
        }
    });
}

TEST_F(ShippedAssets, NoReferenceIsLeftUnsetByAccident) {
    std::ifstream file(Sources() / "tests/game/assets/optional-references.txt");
    std::set<std::string> optional;
    // A line holds a class and then its fields, and # starts a remark: "Foo a b # why" gives Foo.a
    // and Foo.b.
    for (std::string line, type, field; std::getline(file, line);) {
        std::istringstream words(line.substr(0, line.find('#')));
        for (words >> type; words >> field;) optional.insert(type + "." + field);
    }
    // Starts as a copy of the optional names and loses each one that is found unset somewhere.
    // What remains was set wherever it occurred, or did not occur at all, and no longer needs its
    // entry.
    std::set<std::string> alwaysSet = optional;
    EachWhole([&](const std::string& file, const std::vector<Ref<Component>>& parts) {
        for (const Ref<Component>& part : parts)
            for (const engine::Field& field : part->Described().Fields()) {
                // Only references in the game's own components are judged; plain values and engine
                // components are passed over.
                if (field.type->shape != engine::Type::Reference || IsOfTheEngine(part->Described())) continue;
                if (field.type->reference->Target(field.In(part.Get()))) continue;
                std::string name = fmt::format("{}.{}", part->Described().Name(), field.name);
                alwaysSet.erase(name);
                if (!optional.contains(name))
                    ADD_FAILURE() << file << ": " << part->Owner().Path().Std() << " has no " << name
                                  << ". Set it, or add it to tests/game/assets/optional-references.txt.";
            }
    });
    for (const std::string& name : alwaysSet) ADD_FAILURE() << "Take " << name << " out of optional-references.txt.";
}

// Code can reach a button that a field names, or that lies beside a component of the game. Whether it then listens is
// for the driver's `wander` to see. One that does not darken when pressed only shields what lies behind it.
TEST_F(ShippedAssets, SomebodyCanHearEveryButton) {
    EachWhole([](const std::string& file, const std::vector<Ref<Component>>& parts) {
        if (file.starts_with("demo") || file.ends_with("_tutorial.xml")) return; // samples; answers found by place
        // Objects whose buttons code can reach: one with a listener written in the asset, one with
        // a game component on it, and one that a game component refers to.
        std::set<const Object*> heard;
        for (const Ref<Component>& part : parts) {
            const engine::Class& type = part->Described();
            for (const engine::Field& event : type.Events())
                if (event.type->event->authored(event.In(part.Get()))) heard.insert(&part->Owner());
            // These two sit on buttons without answering them. If they counted, each button that
            // carries one would pass.
            bool onlyDresses = type.Name() == "UiButton" || type.Name() == "UIColorButton";
            if (onlyDresses || IsOfTheEngine(type)) continue;
            heard.insert(&part->Owner());
            // A reference may name an object or a component; for a component, the object that owns
            // it is noted. An unset component reference is skipped, and an unset object reference
            // only adds a null that matches no button.
            engine::EachReference(type, part.Get(), [&](const engine::Type& held, void* reference) {
                if (held.reference->toObject)
                    heard.insert(static_cast<Object*>(held.reference->Target(reference)));
                else if (Component* named = held.reference->ComponentOf(reference))
                    heard.insert(&named->Owner());
            });
        }
        // A second pass, because a component late in the list may refer to a button that came
        // early.
        for (const Ref<Component>& part : parts) {
            auto button = part.As<engine::Button>();
            const Object& place = part->Owner();
            // Roots, inactive objects and buttons with a pure white tint are left out; white
            // leaves the picture as it is, so nothing darkens.
            if (!button || !place.IsActive() || !place.Parent() || button->Tint() == Colour{1, 1, 1}) continue;
            EXPECT_TRUE(heard.contains(&place)) << file << ": " << place.Path().Std();
            bool isHeard = !file.starts_with("Screens/") || place.Find<UiButton>(); // the player hears presses there
            EXPECT_TRUE(isHeard) << file << ": " << place.Path().Std() << " has no UiButton";
        }
    });
}

// What the game no longer uses belongs into game/legacy/.
TEST_F(ShippedAssets, EveryComponentIsPlacedOrMade) {
    // Compares three sets: names used by assets or code, component classes described in the living
    // code, and names listed as spare. A described class has to be in exactly one of the other
    // two.
    std::set<std::string> used;
    auto collect = [&](const std::string& text, const std::regex& use) {
        for (std::sregex_iterator one(text.begin(), text.end(), use), end; one != end; ++one) used.insert((*one)[1]);
    };
    for (const char* folder : {"scenes", "templates"})
        for (const auto& [file, text] : FilesBelow(engine::App::AssetFolder() / folder))
            collect(text, std::regex(R"(<(\w+))"));
    std::map<std::string, std::string> living; // the class, and where it is described
    for (const auto& [file, code] : FilesBelow(Sources() / "game")) {
        if (file.starts_with("legacy/")) continue;
        // Takes the class between the angle brackets and strips its namespaces, so
        // Register<Keldrath::Foo> yields Foo. A call with several template arguments does not
        // match.
        collect(code,
                std::regex(R"(\b(?:Add\w*|Register\w*|\w*Singleton\w*|TaskCreateImmortal::Of)<(?:\w+::)*(\w+)>)"));
        // A base counts as used through its subclass. Only the first public base of a plain "class
        // A : public B" is seen.
        collect(code, std::regex(R"(class \w+ : public (?:\w+::)*(\w+))")); // bases
        // The macro has to start a line, which keeps its own #define from counting as a component.
        const std::regex description(R"((?:^|\n)COMPONENT\((\w+))");
        for (std::sregex_iterator one(code.begin(), code.end(), description), end; one != end; ++one)
            living[(*one)[1]] = file;
    }
    std::ifstream file(Sources() / "tests/game/assets/spare-components.txt");
    std::set<std::string> spare;
    for (std::string line, type; std::getline(file, line);)
        for (std::istringstream words(line.substr(0, line.find('#'))); words >> type;) spare.insert(type);

    for (const auto& [name, where] : living) {
        const bool isUsed = used.contains(name);
        if (!isUsed && !spare.contains(name))
            ADD_FAILURE()
                << where << ": no template, scene or code makes " << name
                << ". Place it, move it to game/legacy/, or add it to tests/game/assets/spare-components.txt.";
        // Erased whether used or not, so what is left in `spare` after the loop names no living
        // component and fails below.
        bool wasSpare = spare.erase(name) > 0;
        EXPECT_FALSE(isUsed && wasSpare) << "take " << name << " out of spare-components.txt";
    }
    for (const std::string& name : spare) ADD_FAILURE() << "spare-components.txt names " << name;
}

// Names that are put together at run time are for `wander` and the table checker.
TEST_F(ShippedAssets, WhatTheCodeNamesIsThere) {
    auto isText = [&](const std::string& name) { return texts.contains(name); };
    auto isSprite = [](const std::string& name) { return !!engine::Sprite::Named(name); };
    auto isSound = [](const std::string& name) { return !!engine::Voices::Entry(name); };
    auto isTemplate = [](const std::string& name) { return engine::Templates::Exists(name); };
    auto isScene = [](const std::string& name) { return engine::Scenes::Exists(name); };
    // The name is the first argument, or either side of a choice there.
    auto callOf = [](const std::string& function) {
        // The name must be followed by a comma or a closing bracket. GetSprite(isOn ? "on" :
        // "off") yields both names, while Load("Screens/" + name) yields none. The group around
        // `function` keeps its alternatives together.
        return std::regex("(?:" + function + R"re()\((?:[^?;",]*\? *)?"([\w/]+)"(?: *: *"([\w/]+)")? *[,)])re");
    };
    // Each kind of name has a pattern for the calls that take it and a way to look it up. Some
    // words lack their first letter so that both Localization and localization match.
    const struct {
        const char* kind;
        std::regex call;
        std::function<bool(const std::string&)> exists;
    } rules[] = {
        {"text",
         callOf(R"((?:ocalization\w*(?:>\(\))?|texts)(?:->|\.)(?:Get|Format)|odules\.Text|SetKey|SetObjective|)"
                R"(\bTell|\bAsk|\bConfirm|OfferShop|ShowBox|ShowWarning|ShowBriefly)"),
         isText},
        {"sprite", callOf("GetSprite|Sprite::Named"), isSprite},
        {"sound", callOf(R"(Sound::(?:Play\w*|Stop|FadeOut|IsPlaying))"), isSound},
        {"template", callOf("Templates::(?:Load|Read)"), isTemplate},
        {"scene", callOf(R"(Scenes::Load\w*)"), isScene},
    };
    // Files in legacy/ are read here too, unlike in the test above. Matching goes line by line, so
    // a name on the line after its opening bracket is not seen.
    for (const auto& [file, code] : FilesBelow(Sources() / "game")) {
        std::istringstream lines(code);
        for (std::string line; std::getline(lines, line);) {
            // Only a comment or directive at the very start of the line is skipped; a call in an
            // indented comment is still checked.
            if (line.find('"') == line.npos || line.starts_with('#') || line.starts_with("//")) continue;
            // The second group is empty unless the call holds a choice, and an empty name passes.
            for (const auto& rule : rules)
                for (std::sregex_iterator call(line.begin(), line.end(), rule.call), end; call != end; ++call)
                    for (const std::string name : {(*call)[1], (*call)[2]})
                        EXPECT_TRUE(name.empty() || rule.exists(name)) << file << ": no " << rule.kind << " " << name;
        }
    }
}

} // namespace
