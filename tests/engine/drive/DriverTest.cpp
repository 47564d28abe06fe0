/*
 * Tests the driver that plays the game by written steps, in two ways. AllModes starts the built
 * game as a process of its own with a file of steps, and judges it by exit code, printed text and
 * saved pictures; the windowed mode gets its screen from Display. TwoBoxes stays in this process
 * and taps overlapping buttons through Headless, to check how a target is read and why a tap is
 * refused.
 */
#include "engine/core/Headless.h"
#include "engine/core/Scenes.h"
#include "engine/core/Tags.h"
#include "engine/drive/DriveTarget.h"
#include "engine/ui/canvas/Raycaster.h"
#include "engine/ui/widgets/Button.h"
#include "engine/ui/widgets/Image.h"
#include "engine/ui/widgets/Text.h"

#include <csignal>
#include <gmock/gmock.h>
#include <sys/wait.h>

using namespace engine;
using testing::HasSubstr;

namespace {

// A display that exists in memory only, at whatever number is free.
class Display {
public:
    Display() {
        // The server tells its number through this pipe: the child makes the write end its
        // standard output, and -displayfd 1 has Xvfb write the number there.
        int ends[2];
        if (pipe(ends) != 0) throw Error("no pipe");
        _server = fork();
        if (_server == 0) {
            dup2(ends[1], 1);
            execlp("Xvfb", "Xvfb", "-displayfd", "1", "-screen", "0", "1280x720x24", "-nolisten", "tcp", nullptr);
            // Reached when execlp failed. _exit skips the exit handlers and buffered output
            // inherited from the parent.
            _exit(127);
        }
        // With the parent's write end closed, a child that dies gives end of file and `Number`
        // stays empty; left open, the read would wait forever.
        close(ends[1]);
        for (char digit; read(ends[0], &digit, 1) == 1 && digit != '\n';) Number += digit;
        close(ends[0]);
    }
    ~Display() {
        kill(_server, SIGTERM);
        waitpid(_server, nullptr, 0);
    }
    std::string Number;

private:
    pid_t _server;
};

// Runs the game itself, as somebody with a file of steps does.
struct Game {
    Game(const std::string& mode, const std::string& file)
        : _folder(std::filesystem::temp_directory_path() / fmt::format("keldrath-drive-{}", getpid())) {
        std::filesystem::path steps = "../../../tests/engine/drive/" + file; // tests run in build/PRESET/bin
        // Lives to the end of the constructor, so the server outlasts the game, which pclose has
        // waited for by then.
        std::optional<Display> display;
        if (mode.empty()) display.emplace();
        // What the drivers of display and graphics never give back is no leak of ours.
        const char* leaks = mode == "--headless" ? "" : "ASAN_OPTIONS=detect_leaks=0";
        std::string command =
            fmt::format("DISPLAY=:{} {} ./keldrath {} --scene demo --drive {} --out {} --user-dir {} 2>&1",
                        display ? display->Number : "", leaks, mode, steps.string(), Picture("").string(),
                        (_folder / "user").string());
        FILE* game = popen(command.c_str(), "r");
        char part[4096];
        while (size_t got = fread(part, 1, sizeof(part), game)) output.append(part, got);
        // The output is read to its end first, as a game facing a full pipe would block.
        code = WEXITSTATUS(pclose(game));
    }
    ~Game() { std::filesystem::remove_all(_folder); }
    std::filesystem::path Picture(const char* name) const { return _folder / "out" / name; }

    std::string output;
    int code = 0;

private:
    std::filesystem::path _folder;
};

class AllModes : public testing::TestWithParam<const char*> {
protected:
    void SetUp() override {
        if (!std::filesystem::exists("keldrath")) GTEST_SKIP() << "the game is not built";
    }
};
// Test names can't hold dashes or be empty, so "--offscreen" loses its first two characters and
// the empty mode gets a word.
INSTANTIATE_TEST_SUITE_P(Drive, AllModes, testing::Values("", "--offscreen", "--headless"), [](const auto& mode) {
    return mode.param[0] ? std::string(mode.param + 2) : std::string("windowed");
});

TEST_P(AllModes, PlaysEveryKindOfStep) {
    Game game(GetParam(), "demo.drive");
    EXPECT_EQ(game.code, 0) << game.output;
    EXPECT_THAT(game.output, HasSubstr("To press\nUpgrade\nLocked\n"));
    bool draws = std::string_view(GetParam()) != "--headless";
    EXPECT_EQ(std::filesystem::exists(game.Picture("boat.png")), draws);
}

TEST_P(AllModes, SaysWhichStepFailed) {
    Game game(GetParam(), "wrong.drive");
    EXPECT_EQ(game.code, 2);
    EXPECT_THAT(game.output,
                HasSubstr("wrong.drive:4: wait text:\"Moon\" 0.3: text:\"Moon\": it is not visible after 0.3 s"));
    EXPECT_EQ(std::filesystem::exists(game.Picture("failed.png")), std::string_view(GetParam()) != "--headless");
}

// Two boxes with a button each, one above the other.
class TwoBoxes : public testing::Test {
protected:
    TwoBoxes() {
        Ref<Object> ui = Object::Create("Ui");
        ui->Add<Canvas>();
        ui->Add<Raycaster>();
        // Both boxes have the same size and place; Upper is made second and so covers Lower and
        // its button.
        for (const char* name : {"Lower", "Upper"}) {
            Ref<Object> box = Object::Create(name, ui);
            UiTransform::Of(*box->Add<Image>()).SetSize({400, 300});
            Ref<Object> ok = Object::Create("Ok", box);
            Tags::Add(*ok, name);
            ok->Add<Text>()->SetText(Format("<b>{}</b> ok", name));
            ok->Add<Button>()->OnClick.Subscribe([this, name] { pressed.push_back(name); });
        }
        app.Frames();
    }
    std::string ReasonOf(const char* target) {
        try {
            app.Tap(target);
        } catch (const Error& error) {
            return error.what();
        }
        return "";
    }
    Headless app;
    std::vector<std::string> pressed;
};

TEST_F(TwoBoxes, TargetsAreTakenAsWritten) {
    // Six ways to reach one button. "Ok#2" is the second match, after Lower's, and the text is
    // compared without its bold tags. The bare point goes to the box on top.
    for (const char* target : {"Upper/Ok", "/Ui/Upper/Ok", "text:\"Upper ok\"", "Ok#2", "tag:Upper", "at 960,540"})
        app.Tap(target);
    EXPECT_EQ(pressed, std::vector<std::string>(6, "Upper"));
    EXPECT_EQ(app.Print("screen Upper"), "Upper ok\n");
    // Visible accepts a target that matches twice, where Tap refuses it and lists both paths.
    EXPECT_TRUE(app.Visible("Ok")) << "both are";
    EXPECT_THAT(ReasonOf("Ok"), HasSubstr("2 match: /Ui/Lower/Ok, /Ui/Upper/Ok"));
    EXPECT_THAT(ReasonOf("Lower/Ok"), HasSubstr("it is covered by /Ui/Upper"));
    Scenes::FindNamed("Upper/Ok")->Find<Button>()->SetInteractable(false);
    EXPECT_THAT(ReasonOf("Upper/Ok"), HasSubstr("it is locked"));
    EXPECT_THAT(ReasonOf("screen Ok"), HasSubstr("it is not visible"));
    // Nothing at all, a count below 1, text without quotes, a point without numbers, and two bare
    // words.
    for (const char* wrong : {"", "Ok#0", "text:Play", "at here", "Upper Lower"})
        EXPECT_THROW(DriveTarget::Read(String(wrong)), FormatError) << wrong;
}

} // namespace
