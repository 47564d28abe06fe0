/*
 * Checks which language the game starts in, how labels follow a change of it, and how locales and
 * month names are looked up. MakeTexts() fills the container with a tiny table, and the texts
 * resolved from it read the device's language and the stored preference. Both therefore have to be
 * set before it is called, while SetCurrentLocale() changes the language later and stores the
 * choice.
 */
#include "engine/core/Headless.h"
#include "engine/platform/Device.h"
#include "engine/platform/Preferences.h"
#include "game/services/texts/CultureInfoHelper.h"
#include "game/services/texts/GameLocalizationData.h"
#include "game/services/texts/LocalizeText.h"

#include <gtest/gtest.h>

namespace {

Ref<GameLocalizationData> MakeTexts() {
    Container& container = ContainerHolder::Get();
    // The gaps matter: quiet has an empty Russian text, which is shown as it is, and no Japanese
    // one, which falls back to English.
    container.RegisterInstance<List<Ref<LocalizationDef>>>({
        New<LocalizationDef>(
            {.Id = "hello", .en_US = "Hello, {0}", .ru_RU = "Привет, {0}", .ja_JP = "こんにちは、{0}"}),
        New<LocalizationDef>({.Id = "quiet", .en_US = "Quiet", .ru_RU = ""}),
    });
    container.RegisterSingleton<GameLocalizationData>();
    // Leads to the same singleton, so whoever asks for the interface gets the very object whose
    // language the test switches.
    container.RegisterCustom<ILocalization>(
        [&container] { return Ref<ILocalization>(container.Resolve<GameLocalizationData>()); });
    return container.Resolve<GameLocalizationData>();
}

TEST(Localization, SwitchingTheLanguageChangesEveryLabel) {
    engine::Headless app;
    Log::SetConsole(false);
    auto texts = MakeTexts();
    std::vector<Ref<engine::Text>> labels;
    for (const char* key : {"hello", "quiet", "unknown"}) {
        auto label = engine::Object::Create(key, nullptr);
        labels.push_back(label->Add<engine::Text>());
        // A key that isn't in the table is shown itself, so the label unknown reads the same in
        // each language.
        label->Add<LocalizeText>()->SetKey(key);
    }
    labels.back()->Owner().SetActive(false); // hidden ones follow too
    // Reads the labels anew at each call, so the checks see what a change of language did to them
    // and not an earlier copy.
    auto shown = [&] {
        return std::vector{labels[0]->GetText().Std(), labels[1]->GetText().Std(), labels[2]->GetText().Std()};
    };
    EXPECT_EQ(shown(), (std::vector<std::string>{"Hello, {0}", "Quiet", "unknown"}));
    texts->SetCurrentLocale("ru_RU");
    EXPECT_EQ(shown(), (std::vector<std::string>{"Привет, {0}", "", "unknown"}));
    EXPECT_EQ(texts->Format("hello", {"Nemo"}), "Привет, Nemo");
    texts->SetCurrentLocale("ja_JP");
    EXPECT_EQ(shown(),
              (std::vector<std::string>{"こんにちは、{0}", "Quiet", "unknown"})); // English until it is translated
    EXPECT_TRUE(texts->IsAsian());
    EXPECT_EQ(texts->CurrentLanguage(), EngineSystemLanguage::Japanese);
    EXPECT_EQ(texts->Languages().Count(), 14);
    EXPECT_EQ(engine::Preferences::Text("CurrentLocale"), "ja_JP");
}

TEST(Localization, StartsInTheLanguageOfTheDeviceUnlessOneWasChosen) {
    using enum EngineSystemLanguage;
    // An empty stored value means that nothing was chosen, and IsNotSet counts as no choice
    // either, so the device decides. A language without texts of its own gets a related one, as
    // Catalan gets Spanish, or else English, as Finnish does. A real choice such as de_DE beats
    // the device.
    for (auto [device, stored, expected] :
         std::vector<std::tuple<EngineSystemLanguage, const char*, const char*>>{{Russian, "", "ru_RU"},
                                                                                 {Catalan, "", "es_ES"},
                                                                                 {ChineseTraditional, "", "zh_CN"},
                                                                                 {Portuguese, "", "pt_BR"},
                                                                                 {Finnish, "", "en_US"},
                                                                                 {Russian, "de_DE", "de_DE"},
                                                                                 {Russian, "IsNotSet", "ru_RU"}}) {
        engine::Headless app;
        Log::SetConsole(false);
        // The device's language is global and outlives the app of this row, so the old value is
        // kept and put back at the end.
        EngineSystemLanguage before = std::exchange(engine::Device::Language, device);
        if (*stored) engine::Preferences::SetText("CurrentLocale", stored);
        EXPECT_EQ(MakeTexts()->CurrentLocale(), expected);
        engine::Device::Language = before;
    }
}

TEST(CultureInfoHelper, KnowsLanguagesAndMonths) {
    using enum EngineSystemLanguage;
    // The second argument is what comes back for a locale that isn't known, as for qx_QX.
    for (auto [locale, language] : std::vector<std::pair<const char*, EngineSystemLanguage>>{{"en_US", English},
                                                                                             {"ru_RU", Russian},
                                                                                             {"es_MX", Spanish},
                                                                                             {"pt_BR", Portuguese},
                                                                                             {"zh_TW", Chinese},
                                                                                             {"id_ID", Indonesian},
                                                                                             {"qx_QX", Unknown}})
        EXPECT_EQ(CultureInfoHelper::LocaleToSystemLanguage(locale, Unknown), language) << locale;
    // Months count from 1, and the last argument asks for the short name. The culture may be a
    // code or the English name of a language; one that isn't known gives null and not an English
    // month.
    EXPECT_EQ(CultureInfoHelper::GetMonthName(3, "en-US", true), "Mar");
    EXPECT_EQ(CultureInfoHelper::GetMonthName(3, "ru-RU", false), "март");
    EXPECT_EQ(CultureInfoHelper::GetMonthName(3, "German", false), "März");
    EXPECT_TRUE(CultureInfoHelper::GetMonthName(3, "Klingonish", true).IsNull());
}

} // namespace
