#include "engine/core/Behaviour.h"
#include "engine/core/Frame.h"
#include "engine/core/Headless.h"
#include "engine/core/Scenes.h"
#include "engine/platform/Adverts.h"
#include "engine/platform/Device.h"
#include "engine/platform/Files.h"
#include "engine/platform/Notifications.h"
#include "engine/platform/Preferences.h"
#include "engine/platform/SignIn.h"
#include "engine/platform/Store.h"
#include "engine/platform/StoreSheet.h"
#include "tests/ExpectError.h"
#include "tests/KeptAside.h"

#include <fstream>
#include <gmock/gmock.h>

using namespace engine;
using testing::ElementsAre;

namespace {

// An application that can be started again with the same files.
class Restarting : public testing::Test {
protected:
    Restarting() : _folder(std::filesystem::temp_directory_path() / fmt::format("keldrath-restart-{}", getpid())) {
        Start();
    }
    ~Restarting() override {
        App::Stop();
        std::filesystem::remove_all(_folder);
    }
    void Start() {
        AppOptions options;
        options.mode = AppMode::Headless;
        options.userFolder = _folder;
        App::Start(options);
    }
    void Restart() {
        App::Stop();
        Start();
    }
    static void Frames(int count = 3) {
        for (int i = 0; i < count; i++) Frame::Run(1.0 / 30);
    }

    std::filesystem::path _folder;
};

TEST_F(Restarting, PreferencesStayAndDamagedOnesAreSetAside) {
    ExpectError("no finite number");
    ExpectError("is damaged");
    Preferences::SetInt("count", -3);
    Preferences::SetFloat("volume", 0.1f);
    Preferences::SetText("name", "Zoë \"7\"");
    Preferences::SetFloat("volume", NAN);
    Frames(1); // written without being asked
    EXPECT_TRUE(std::filesystem::exists(_folder / "preferences.json"));
    Restart();
    EXPECT_EQ(Preferences::Int("count"), -3);
    EXPECT_EQ(Preferences::Float("volume"), 0.1f);
    EXPECT_EQ(Preferences::Text("name"), "Zoë \"7\"");
    EXPECT_EQ(Preferences::Text("count", "another kind"), "another kind");

    App::Stop();
    std::ofstream(_folder / "preferences.json") << "{\"count\": 4, \"na";
    Start();
    EXPECT_FALSE(Preferences::Has("count"));
    EXPECT_FALSE(KeptAside(_folder / "preferences.json").empty());
}

TEST_F(Restarting, FilesStayInTheirFolder) {
    Files::Write("logs/today.txt", "one ");
    Files::Append("logs/today.txt", "two");
    EXPECT_EQ(Files::ReadText("logs/today.txt"), "one two");
    EXPECT_TRUE(Files::Read("logs/tomorrow.txt").IsNull());
    for (const char* name : {"../outside", "logs/../../outside", "/tmp/outside", "", "logs"})
        EXPECT_THROW(Files::Write(name, "x"), Error) << name;
    EXPECT_TRUE(Files::Delete("logs/today.txt"));
    EXPECT_FALSE(Files::Exists("logs/today.txt"));
}

// Hears the store and notes what it says.
class Shopper {
public:
    explicit Shopper(bool completes) {
        Store& store = Store::Instance();
        store.Ready.Subscribe([this] { heard.push_back("ready"); });
        store.StartFailed.Subscribe([this](String reason) { heard.push_back("no start: " + reason.Std()); });
        store.Bought.Subscribe([this, completes, &store](Ref<Product> product) {
            heard.push_back("bought " + product->Id.Std());
            receipts.push_back(product->Receipt.Std());
            completes ? store.Complete(product) : store.Keep(product);
        });
        store.BuyFailed.Subscribe([this](Ref<Product>, PurchaseFailure reason) {
            heard.push_back("failed: " + std::string(EnumText(reason)));
        });
        store.Start(Store::Catalogue());
    }
    std::vector<std::string> heard, receipts;
};

TEST_F(Restarting, KeptPurchaseComesAgainUntilItIsComplete) {
    Local::Fail("Store", "no network");
    {
        Shopper shopper(false);
        Frames();
        Store::Instance().Start(Store::Catalogue());
        Frames();
        Store::Instance().Buy("hard_100", "for me");
        Frames();
        Scenes::Find<StoreSheet>()->Confirm();
        Frames();
        Local::Fail("Store", "UserCancelled");
        Store::Instance().Buy("hard_300");
        Store::Instance().Buy("moon");
        Frames();
        EXPECT_THAT(shopper.heard, ElementsAre("no start: no network", "ready", "bought hard_100",
                                               "failed: UserCancelled", "failed: NotAvailable"));
        EXPECT_THAT(shopper.receipts[0], testing::HasSubstr("for me"));
    }
    Restart();
    {
        Shopper shopper(true);
        Frames();
        EXPECT_THAT(shopper.heard, ElementsAre("ready", "bought hard_100"));
    }
    Restart();
    Shopper shopper(true);
    Frames();
    EXPECT_THAT(shopper.heard, ElementsAre("ready"));
}

TEST_F(Restarting, SignInAnswersOnceAndIsRemembered) {
    std::vector<std::string> answers;
    auto note = [&](const SignInResult& result) { answers.push_back(result.Success ? "yes" : result.Error.Std()); };
    SignIn::Games().Start(note);
    Local::Fail("Games", "UserCancelled");
    SignIn::Games().SignIn(note);
    SignIn::Games().SignIn(note);
    EXPECT_THAT(answers, ElementsAre()); // never inside the call
    Frames();
    EXPECT_THAT(answers, ElementsAre("yes", "UserCancelled", "yes"));
    String id = SignIn::Games().Account().Id;
    Restart();
    SignIn::Games().Start(note);
    Frames();
    EXPECT_EQ(SignIn::Games().Account().Id, id);
    EXPECT_FALSE(SignIn::Social().IsSignedIn());
}

TEST(Device, KnowsTheLanguageOfALocale) {
    using enum EngineSystemLanguage;
    const std::pair<const char*, EngineSystemLanguage> locales[] = {{"en_GB.UTF-8", English},
                                                                    {"ru", Russian},
                                                                    {"pt_BR.UTF-8", Portuguese},
                                                                    {"de_DE@euro", German},
                                                                    {"tr_TR", Turkish},
                                                                    {"ja_JP", Japanese},
                                                                    {"zh_CN.UTF-8", ChineseSimplified},
                                                                    {"zh-TW", ChineseTraditional},
                                                                    {"tlh", Unknown}};
    for (auto [locale, language] : locales) EXPECT_EQ(LanguageOfLocale(locale), language) << locale;
}

TEST(Notifications, ThinOutWhileTheGameIsAway) {
    Headless app;
    Notifications& notes = Notifications::Instance();
    DateTime now = DateTime::UtcNow().ToLocalTime();
    auto schedule = [&](int id, double seconds, bool reschedule) {
        notes.Schedule({.Id = id, .Title = Format("{}", id), .Time = now.AddSeconds(seconds)})->Reschedule = reschedule;
    };
    auto pending = [&] {
        std::vector<int> ids;
        for (auto& entry : notes.Pending()) ids.push_back(*entry->Note.Id);
        return ids;
    };
    std::vector<int> delivered;
    notes.Delivered.Subscribe([&](Ref<PendingNotification> entry) { delivered.push_back(*entry->Note.Id); });
    notes.Filter = [](const Notifications::Entries& entries) {
        entries.RemoveAll([](auto& entry) { return entry->Note.Id == 3; });
    };
    schedule(1, -1, true);
    for (int id : {2, 3, 4, 5}) schedule(id, 1000, id != 4);
    notes.Cancel(5);
    app.Frames();
    EXPECT_THAT(delivered, ElementsAre(1));
    Tell::Paused(true);
    EXPECT_THAT(pending(), ElementsAre(2, 4));
    Tell::Paused(false);
    EXPECT_THAT(pending(), ElementsAre(2));
}

TEST(Adverts, EachEndsWithClosed) {
    Headless app;
    std::vector<std::string> heard;
    Adverts& adverts = Adverts::Instance();
    adverts.Rewarded.Subscribe([&](AdvertKind, String placement) { heard.push_back("rewarded " + placement.Std()); });
    adverts.Failed.Subscribe([&](AdvertKind, String reason) { heard.push_back("failed: " + reason.Std()); });
    adverts.Closed.Subscribe([&](AdvertKind) { heard.push_back("closed"); });
    adverts.Start("key");
    adverts.Show(AdvertKind::Rewarded, "freeChest");
    app.Run(1.8f);
    EXPECT_TRUE(app.Visible("screen Advert"));
    EXPECT_THAT(heard, ElementsAre());
    app.Run(0.4f);
    EXPECT_THAT(heard, ElementsAre("rewarded freeChest", "closed"));
    EXPECT_FALSE(app.Visible("screen Advert"));
    Local::Fail("Adverts", "no filling");
    adverts.Show(AdvertKind::Rewarded, "freeChest");
    app.Frames(2);
    EXPECT_THAT(heard, ElementsAre("rewarded freeChest", "closed", "failed: no filling", "closed"));
}

} // namespace
