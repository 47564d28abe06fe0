/*
 * Loads scenes, pooled objects and data assets from files the tests write themselves, and checks
 * what is made, kept and destroyed, and in what order. SceneNote's callbacks and the scene
 * listeners append to one string, `sceneNotes`, which std::exchange empties between checks, so an
 * expected text lists the events since the last look. The fixture sets the asset folder before
 * File() writes into it, and a file must be written before the test asks for it.
 */
#include "engine/core/App.h"
#include "engine/core/Behaviour.h"
#include "engine/core/Headless.h"
#include "engine/core/Scenes.h"
#include "engine/core/Tags.h"
#include "engine/templates/Assets.h"
#include "engine/templates/Pool.h"
#include "engine/templates/Templates.h"
#include "tests/ExpectError.h"

#include <fstream>
#include <gtest/gtest.h>

using namespace engine;

namespace {

std::string sceneNotes;

// Writes its life into `sceneNotes`: "[name in scene]" when made, "+" and "-" when enabled and
// disabled, "x" when destroyed.
class SceneNote : public Behaviour {
public:
    // Filled from the attribute `other`. In first.xml that names '#/B/C', which stands later in
    // the file than A, so the link can't be set before the later objects are made.
    Ref<Object> _other;

protected:
    void OnCreated() override { sceneNotes += fmt::format("[{} in {}]", Owner().Name(), Owner().Scene()->Name()); }
    void OnEnabled() override { sceneNotes += "+"; }
    void OnDisabled() override { sceneNotes += "-"; }
    void OnDestroyed() override { sceneNotes += "x"; }
};
COMPONENT(SceneNote, FIELD(_other))

// Leaves an object behind when it goes, as a ship leaves its wreck.
class SceneHeir : public Behaviour {
public:
    static inline Ref<Object> heir;

protected:
    void OnDestroyed() override { heir = Object::Create("heir"); }
};
COMPONENT(SceneHeir)

struct SceneTestConfig : Referable {
    int port = 1;
    List<String> hosts;
    Ref<SceneTestConfig> next;
    // Left out of DATA's fields; true means that OnLoaded ran.
    bool loaded = false;
    void OnLoaded() { loaded = true; }
};
DATA(SceneTestConfig, FIELD(port), FIELD(hosts), FIELD(next))

// Brings scenes and settings of its own.
class SceneTest : public testing::Test {
protected:
    SceneTest() {
        sceneNotes.clear();
        ExpectError("/sounds/"); // read ahead from a folder that holds scenes only
        App::SetAssetFolder(App::UserFolder() / "assets");
        File("scenes/first.xml",
             "<scene fog='#0000FF 1 2 3' skybox='deep'><object name='A'><SceneNote other='#/B/C'/></object>"
             "<object name='B' tags='b'><object name='C'/></object></scene>");
        File("scenes/second.xml", "<scene><object name='D'><SceneNote/></object></scene>");
        File("scenes/broken.xml", "<scene>\n<object><Nothing/></object></scene>");
    }
    ~SceneTest() override { App::SetAssetFolder({}); }
    static void File(const std::string& name, const std::string& text) {
        std::filesystem::path path = App::AssetFolder() / name;
        std::filesystem::create_directories(path.parent_path());
        std::ofstream(path) << text;
    }
    Headless app;
};

TEST_F(SceneTest, ReplacesAddsAndKeeps) {
    ExpectError("broken.xml");
    ExpectError("no scene");
    App::OnBeforeFirstScene.Subscribe([](const String& name) { sceneNotes += "before " + name.Std(); });
    Scenes::OnActiveChanged.Subscribe(
        [](const String&, const String& to) { sceneNotes += "active " + to.Std() + " "; });
    Scenes::OnLoaded.Subscribe([](const String&, LoadMode) { sceneNotes += " loaded"; });
    Object::Create("old");
    Scenes::LoadNow("first");
    EXPECT_TRUE(Scenes::FindNamed("old")) << "until the end of the frame";
    app.Frames();
    // The new scene is active before the listener for the first scene is called, and its objects
    // come after both. Later loads note no "before".
    EXPECT_EQ(std::exchange(sceneNotes, ""), "active first before first[A in first]+ loaded");
    EXPECT_FALSE(Scenes::FindNamed("old"));
    EXPECT_EQ(Scenes::FindNamed("A")->Find<SceneNote>()->_other, Scenes::FindNamed("B/C"));
    EXPECT_EQ(Scenes::Active().look.fog->density, 3);
    EXPECT_EQ(Tags::First("b")->Name(), "B");

    Ref<SceneLoad> add = Scenes::Load("second", LoadMode::Add);
    EXPECT_TRUE(app.Until([&] { return add->HasEnded(); }, 10));
    EXPECT_EQ(std::exchange(sceneNotes, ""), "[D in second]+ loaded");
    EXPECT_EQ(Scenes::Active().Name(), "first");

    Scenes::FindNamed("D")->KeepAcrossScenes();
    Scenes::LoadNow("second");
    Ref<SceneLoad> broken = Scenes::LoadNow("broken"), missing = Scenes::LoadNow("../first");
    app.Frames();
    // "-x" is A going with the first scene. The kept D adds nothing, and neither do the two failed
    // loads, which leave the scene "second" in place.
    EXPECT_EQ(std::exchange(sceneNotes, ""), "-xactive second [D in second]+ loaded");
    EXPECT_TRUE(broken->Failed() && missing->Failed());
    EXPECT_EQ(Scenes::All<SceneNote>().size(), 2u) << "the kept one and the new one";
    Scenes::Unload("second");
    app.Frames();
    EXPECT_EQ(Scenes::All<SceneNote>().size(), 1u);
}

TEST_F(SceneTest, ReplacesAllWhateverCallbacksDo) {
    ExpectError("a listener failed");
    Object::Create("ship")->Add<SceneHeir>();
    Scenes::OnLoaded.Subscribe([](const String&, LoadMode) { throw Error("a listener failed"); });
    // Replacing the scene destroys the ship, whose OnDestroyed makes an heir in the old scene at
    // that very moment. The heir has to go as well, and the listener's error must not keep the
    // load from ending: one root, D, is left.
    Ref<SceneLoad> load = Scenes::LoadNow("second");
    app.Frames();
    EXPECT_TRUE(load->HasEnded());
    EXPECT_FALSE(SceneHeir::heir) << "it was made in a scene that is gone";
    EXPECT_EQ(Scenes::Roots().size(), 1u);
}

TEST_F(SceneTest, PoolsServeAgain) {
    ExpectError("Smoke");
    File("templates/pools/Effects/Spark.xml", "<object name='Spark'><SceneNote/><object name='Tail'/></object>");
    Pool& pool = Pool::Of("Effects");
    Pooled first = pool.Take("Spark", {.position = Vec3(1, 2, 3)});
    EXPECT_EQ(std::exchange(sceneNotes, ""), "[Spark in ]+");
    EXPECT_EQ(first->Place().Position(), Vec3(1, 2, 3));
    first.Return();
    EXPECT_FALSE(first);
    Pooled second = pool.Take("Spark");
    EXPECT_EQ(std::exchange(sceneNotes, ""), "-+") << "used again, not made again";
    // `first` became empty on its first Return, so this call can't take back the Spark that
    // `second` now holds.
    first.Return();
    EXPECT_TRUE(second) << "an old handle returns nothing";
    EXPECT_FALSE(pool.Take("Smoke"));
    Scenes::LoadNow("second");
    app.Frames();
    EXPECT_FALSE(second);
    EXPECT_TRUE(pool.Take("Spark"));
    // The scene change takes the Spark back ("-") without destroying it, D is made and enabled,
    // and the last "+" is a Spark used again.
    EXPECT_EQ(sceneNotes, "-[D in second]++");
}

TEST_F(SceneTest, DataAssetsAreShared) {
    ExpectError("Broken.xml");
    ExpectError("Circle.xml");
    ExpectError("unused");
    File("config/Test.xml", "<SceneTestConfig port='7' hosts='a b'/>");
    // `host` is no field of the config, and one unknown attribute fails the whole asset.
    File("config/Broken.xml", "<SceneTestConfig port='7' host='a b'/>");
    Ref<SceneTestConfig> config = Assets::Data<SceneTestConfig>("Test");
    EXPECT_TRUE(config->loaded);
    EXPECT_EQ(config->port, 7);
    EXPECT_EQ(Assets::Data<SceneTestConfig>("Test"), config);
    EXPECT_FALSE(Assets::Data<SceneTestConfig>("Broken"));
    // `next` names the very asset being loaded, so this has to end in an error instead of reading
    // itself on and on.
    File("config/Circle.xml", "<SceneTestConfig next='Circle'/>");
    EXPECT_FALSE(Assets::Data<SceneTestConfig>("Circle"));
    // This result is dropped at once, while `used` and `config` hold theirs; UnloadUnused goes by
    // that.
    Templates::FromText("<object name='u'/>", "unused");
    Ref<Object> used = Templates::FromText("<object name='u'><SceneNote other='#/'/></object>", "used");
    Assets::UnloadUnused();
    EXPECT_TRUE(used);
    EXPECT_TRUE(Templates::Load("used"));
    EXPECT_FALSE(Templates::Load("unused"));
    EXPECT_EQ(Assets::Data<SceneTestConfig>("Test"), config);
}

} // namespace
