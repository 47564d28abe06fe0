/*
 * Builds buttons, prices, bars and choosers from markup, presses them or sets their values, and
 * reads back texts, colours, sprites and sounds. The alias gives the shared fixture a name of its
 * own for these tests; Show, App and TextOf come from there. Most checks are about what a second
 * press, a second value or a switched-off object leaves behind.
 */
#include "engine/core/Time.h"
#include "engine/sound/Voices.h"
#include "engine/ui/widgets/Button.h"
#include "game/kit/widgets/ArrowButton.h"
#include "game/kit/widgets/UIColorButtonPrice.h"
#include "game/kit/widgets/UIToggle.h"
#include "game/kit/widgets/UIToggleGroup.h"
#include "game/kit/widgets/UiPriceList.h"
#include "game/kit/widgets/UiSlider.h"
#include "game/kit/widgets/UiStorageAmount.h"
#include "tests/game/ui/widgets/WidgetsTest.h"

using namespace Keldrath;

using ButtonsTest = WidgetsTest;

TEST_F(ButtonsTest, OneClickIsEnoughUntilTheButtonIsFreeAgain) {
    Ref<engine::Object> root = Show("<use template='gamewidgets/ColorButton' name='Buy' key='fire' icon='3'/>");
    Ref<UIColorButton> button = root->ChildNamed("Buy")->Find<UIColorButton>();
    int clicks = 0;
    button->OnClickEvent.Subscribe(button.Get(), [&clicks] { clicks++; });
    // Returns the clicks of this tap alone: exchange sets the counter back to 0, so no expectation
    // depends on the ones before it.
    auto tap = [&] {
        App.Tap("Buy");
        return std::exchange(clicks, 0);
    };
    EXPECT_EQ(tap(), 1);
    // After a click the button swallows further presses until it is enabled or shown anew. The tap
    // still goes through without an error, unlike the one on a disabled button below.
    EXPECT_EQ(tap(), 0);
    button->Enable();
    EXPECT_EQ(tap(), 1);
    button->Owner().SetActive(false); // its screen was left and opened again
    button->Owner().SetActive(true);
    EXPECT_EQ(tap(), 1);
    button->Disable();
    EXPECT_THROW(tap(), std::exception) << "locked";
    // Hiding frees a button that was clicked, but must not unlock one that was disabled on
    // purpose.
    button->Owner().SetActive(false);
    EXPECT_EQ(button->State(), ButtonState::Disabled);

    Ref<engine::Object> label = button->Owner().ChildNamed("Label");
    EXPECT_EQ(TextOf(label), "<sprite index=3> Fire");
    // The label keeps its key, not its text, so a change of locale rewrites it at once and the
    // icon stays in front.
    Texts->SetCurrentLocale("ru_RU");
    EXPECT_EQ(TextOf(label), "<sprite index=3> Огонь");
    // A key without a translation is shown as it stands.
    button->SetView(ButtonColor::Red, "no such key");
    EXPECT_EQ(TextOf(label), "<sprite index=3> no such key");
    EXPECT_EQ(button->Find<engine::Image>()->Sprite()->Name(), "button_red");
    // With neither icon nor name the label is quite empty: no sprite tag and no space are left
    // over.
    button->SetIcon("");
    button->SetName("");
    EXPECT_EQ(TextOf(label), "");
}

TEST_F(ButtonsTest, EachPressIsHeardOnceAndALockedOneNot) {
    Ref<engine::Object> root = Show("<use template='widgets/Button' name='Go'/><use template='widgets/Toggle' "
                                    "name='Choice' rect='bottom 420x72'/>");
    auto heard = [&](const char* name, const char* target) {
        // Gives the sounds of earlier presses time to end; otherwise the last check could count
        // the ui_tap of the first one.
        App.Run(1);
        engine::PointerEvent event;
        // Calls the click handler directly, so that the press reaches the locked button too and
        // its silence is really put to the test.
        root->ChildNamed(target)->Find<UiButton>().As<engine::IPointerClick>()->OnPointerClick(event);
        int count = 0;
        engine::Voices::Each([&](engine::Voice& voice) { count += voice.entry->name == name; });
        return count;
    };
    EXPECT_EQ(heard("ui_tap", "Go"), 1);
    EXPECT_EQ(heard("ui_toggle", "Choice"), 1);
    root->ChildNamed("Go")->Find<engine::Button>()->SetInteractable(false);
    EXPECT_EQ(heard("ui_tap", "Go"), 0);
}

TEST_F(ButtonsTest, PricesShowCurrencyAndAmount) {
    Ref<engine::Object> root =
        Show(R"(<use template='gamewidgets/PriceButton' name='Buy'/><use template='gamewidgets/PriceList' name='List'/>
        <object name='Own' rect='stretch'><UIPriceItem priceText='#' priceLabel='#Name'><list field='colorsMoney'><item type='MoneyTypeKeys' color='#FF0000'/></list></UIPriceItem>
          <Text/><object name='Name'><Text/></object></object>)");
    // Thousands are set apart, so 1415 reads "1 415", and the icon's sprite bears the name of the
    // currency type.
    root->ChildNamed("Buy")->Find<UIColorButtonPrice>()->SetPrice(MoneyType::MoneyTypeReal, 1415);
    Ref<engine::Object> item = root->ChildNamed("Buy/Back/Price");
    EXPECT_EQ(TextOf(item->ChildNamed("Amount")), "1 415");
    EXPECT_EQ(item->ChildNamed("Icon")->Find<engine::Image>()->Sprite()->Name(), "MoneyTypeReal");

    Ref<PriceDef> keys = New<PriceDef>({.Id = "box", .CurrencyType = MoneyType::MoneyTypeKeys, .CurrencyAmount = 2});
    Ref<UIPriceItem> own = root->ChildNamed("Own")->Find<UIPriceItem>();
    own->SetDef(keys);
    EXPECT_EQ(TextOf(root->ChildNamed("Own/Name")), "Keys");
    // Red comes from the item's own colorsMoney entry for keys: #FF0000 is (1, 0, 0).
    EXPECT_EQ(own->Find<engine::Text>()->Colour(), Colour(1, 0, 0));

    Ref<UiPriceList> list = root->ChildNamed("List")->Find<UiPriceList>();
    list->SetData(std::vector{keys, New<PriceDef>({.Id = "box", .CurrencyAmount = 7})});
    // New data replaces the old: two prices after two, so two children and not four, and the first
    // now shows 5.
    list->SetData(std::vector{New<PriceDef>({.CurrencyAmount = 5}), keys});
    ASSERT_EQ(list->Place().ChildCount(), 2);
    EXPECT_EQ(TextOf(list->Owner().ChildNamed("PriceItem/Amount")), "5");
}

TEST_F(ButtonsTest, BarsAndAmounts) {
    Ref<engine::Object> root = Show("<use template='gamewidgets/StatBar' name='Hull' max='1000'/><use "
                                    "template='gamewidgets/StorageAmount' name='Store'/>");
    Ref<UiSlider> hull = root->ChildNamed("Hull")->Find<UiSlider>();
    Ref<engine::Slider> bar = root->ChildNamed("Hull/Bar")->Find<engine::Slider>();
    hull->SetValue(500);
    App.Frames(2);
    EXPECT_EQ(TextOf(root->ChildNamed("Hull/Value")), "500") << "the text does not wait for the bar";
    // The bar glides towards its value. After two frames it is not yet halfway to 500, and three
    // seconds later it must rest exactly there.
    EXPECT_LT(bar->Value(), 250);
    App.Run(3);
    EXPECT_EQ(bar->Value(), 500);

    Ref<UiStorageAmount> store = root->ChildNamed("Store")->Find<UiStorageAmount>();
    Ref<engine::Image> fill = root->ChildNamed("Store/Bar/Fill")->Find<engine::Image>();
    // The share is current over maximum: 7 of 10 gives 0.7, 12 of 10 stops at 1, and 0 of 0 counts
    // as full instead of dividing by zero.
    for (auto [current, maximum, share] : {std::tuple(7, 10, 0.7f), {12, 10, 1.f}, {0, 0, 1.f}}) {
        store->SetValue(current, maximum);
        EXPECT_EQ(fill->Fill(), share);
    }
    EXPECT_EQ(TextOf(root->ChildNamed("Store/Text")), "<color=#FFFFFFFF>0<color=#9CC9C6FF>/<color=#9CC9C6FF>0");
}

TEST_F(ButtonsTest, ChoosersTellWhatWasChosen) {
    Ref<engine::Object> root = Show(R"(<UIToggleGroup allowNone='true'/>
        <object name='A' rect='top-left 100x100'><Image/><UIToggle group='#/'/></object>
        <object name='B' rect='top-right 100x100'><Image/><UIToggle group='#/'/></object>
        <use template='gamewidgets/ArrowButton' name='Side'><ArrowButton><list field='Content'><item Name='west' DisplayName='West'/><item Name='East'/></list></ArrowButton></use>)");
    Ref<UIToggleGroup> group = root->Find<UIToggleGroup>();
    std::string heard;
    group->onSelectedItemChanged.Subscribe(
        group.Get(), [&] { heard += group->selectedItem() ? group->selectedItem()->Owner().Name().Std() : "-"; });
    // A is chosen, then B, and the second tap on B clears the choice, which allowNone permits.
    // Going from A to B is heard once, not once for each toggle, hence "AB-".
    for (const char* toggle : {"A", "B", "B"}) App.Tap(toggle);
    EXPECT_EQ(heard, "AB-");

    Ref<engine::Object> name = root->ChildNamed("Side/Name");
    EXPECT_EQ(TextOf(name), "West");
    // Left of the first entry wraps round to the last, and right of the last back to the first.
    // East has no DisplayName, so its Name is shown.
    App.Tap("Side/Left");
    EXPECT_EQ(TextOf(name), "East");
    App.Tap("Side/Right");
    EXPECT_EQ(TextOf(name), "West");
}
