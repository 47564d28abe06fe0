// A canvas without a window and a handful of texts, for tests of widgets.
#pragma once

#include "engine/core/Headless.h"
#include "engine/templates/Templates.h"
#include "engine/ui/widgets/Text.h"
#include "game/kit/widgets/Services.h"
#include "game/services/texts/GameLocalizationData.h"

#include <gtest/gtest.h>

class WidgetsTest : public testing::Test {
protected:
    // App is a member, so the engine is already up when this body runs. The definitions are
    // registered before the texts are resolved.
    WidgetsTest() {
        Log::SetConsole(false);
        Container& container = ContainerHolder::Get();
        container.RegisterInstance<List<Ref<LocalizationDef>>>({
            New<LocalizationDef>({.Id = "fire", .en_US = "Fire", .ru_RU = "Огонь"}),
            New<LocalizationDef>({.Id = "MoneyTypeKeys", .en_US = "Keys", .ru_RU = "Ключи"}),
            New<LocalizationDef>({.Id = "offers_time_long", .en_US = "{0} d {1} h"}),
        });
        container.RegisterSingleton<GameLocalizationData>();
        // Both interfaces lead to the one GameLocalizationData, so a language set through Texts
        // reaches widgets that ask for either.
        container.RegisterCustom<LocalizationData>(
            [&container] { return Ref<LocalizationData>(container.Resolve<GameLocalizationData>()); });
        container.RegisterCustom<ILocalization>(
            [&container] { return Ref<ILocalization>(container.Resolve<GameLocalizationData>()); });
        widgets::RegisterServices(container);
        Texts = container.Resolve<GameLocalizationData>();
        Texts->SetCurrentLocale("en_US");
        // The sink captures this fixture, so the destructor must remove it before Logged goes
        // away.
        _sink = Log::AddSink([this](LogKind kind, const String& text, const String&) {
            if (kind != LogKind::Info) Logged = Logged + text + "\n";
        });
    }
    ~WidgetsTest() override { Log::RemoveSink(_sink); }

    // Runs one frame so that the new components have started before the test looks at them. The
    // root is returned, and paths given to ChildNamed start below it.
    Ref<engine::Object> Show(const std::string& inside) {
        std::string xml = "<object name='Root'><Canvas/><CanvasScaler/><Raycaster/>" + inside + "</object>";
        Ref<engine::Object> root = engine::Templates::FromText(xml)->Copy();
        App.Frames(1);
        return root;
    }
    // The object itself must hold a Text, since the result of Find is used unchecked.
    static const String& TextOf(const Ref<engine::Object>& object) { return object->Find<engine::Text>()->GetText(); }

    engine::Headless App;
    Ref<GameLocalizationData> Texts;
    String Logged = ""; // warnings and errors

private:
    int _sink;
};
