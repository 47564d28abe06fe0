/*
 * Scrolls lists that show many elements through a few reused cells, and checks a list that keeps
 * its views by id. The fixture supplies a row, a callback that writes an element's number into it,
 * and a reader that returns the visible numbers in order of position. Comparing those with a plain
 * run of numbers catches gaps, wrong order and stale cells at once.
 */
#include "engine/ui/layout/Layout.h"
#include "game/kit/widgets/Carousel.h"
#include "game/kit/widgets/CarouselHorizontal.h"
#include "game/kit/widgets/ContentList.h"
#include "tests/ExpectError.h"
#include "tests/game/ui/widgets/WidgetsTest.h"

class ListsTest : public WidgetsTest {
protected:
    Ref<engine::Object> Row =
        engine::Templates::FromText("<object name='Row' rect='centre 100x100'><Text/></object>", "test/Row");
    // Handed to Init as the filler: the list calls it with a cell and the element that the cell
    // now stands for.
    static void Number(engine::Object& cell, int element) { cell.Find<engine::Text>()->SetText(Format("{}", element)); }

    // The numbers that a person sees, from one end to the other; "gap" where cells don't touch.
    static std::vector<int> Seen(const Ref<engine::Object>& list, int axis) {
        // Goes by where cells lie in the view, because reused cells may stand in any order among
        // the children.
        const engine::UiTransform& view = engine::UiTransform::Of(*list->ChildNamed("View"));
        std::vector<std::pair<float, int>> cells;
        for (engine::Transform* cell : list->ChildNamed("View/Content")->Place().Children()) {
            Rect at = engine::UiTransform::Of(cell->Owner()).BoundsIn(view), seen = view.Rect();
            // A cell counts only if more than one unit of it shows, so one that merely touches the
            // edge is left out. Along the vertical axis positions are negated, as y grows upwards
            // and the list reads downwards.
            if (at.Max()[axis] > seen.Min()[axis] + 1 && at.Min()[axis] < seen.Max()[axis] - 1)
                cells.emplace_back((axis ? -1 : 1) * at.Min()[axis], std::stoi(TextOf(&cell->Owner()).Std()));
        }
        std::sort(cells.begin(), cells.end());
        std::vector<int> numbers;
        for (size_t i = 0; i < cells.size(); i++) {
            // Cells are 90 long with 10 between them in both lists, so neighbours must start 100
            // apart. The -1 can never match a run of Numbers.
            if (i && std::abs(cells[i].first - cells[i - 1].first - 100) > 0.5f) numbers.push_back(-1);
            numbers.push_back(cells[i].second);
        }
        return numbers;
    }
    // Both ends are included, and an end below the start gives an empty run, which the list
    // without elements relies on.
    static std::vector<int> Numbers(int from, int to) {
        std::vector<int> numbers;
        for (int i = from; i <= to; i++) numbers.push_back(i);
        return numbers;
    }
};

TEST_F(ListsTest, CarouselShowsEveryElementUnderAFinger) {
    Ref<engine::Object> root =
        Show("<use template='gamewidgets/Carousel' name='List' cell='400,90' spacing='0,10' rect='centre 460x500'/>");
    Ref<engine::Object> list = root->ChildNamed("List");
    Ref<Carousel> carousel = list->Find<Carousel>();
    Ref<engine::Scrollbar> bar = list->Find<engine::ScrollView>()->VerticalBar();
    carousel->Init(3, Row, &Number);
    carousel->Init(40, Row, &Number); // in place of the first ones
    App.Frames(1);
    // The view of 500 holds five cells at 100 each; seven objects serve all 40 elements.
    EXPECT_EQ(list->ChildNamed("View/Content")->Place().ChildCount(), 7);
    EXPECT_EQ(Seen(list, 1), Numbers(0, 4));
    // The handle's share is the view over the whole content: 40 elements at 100 make 4000.
    EXPECT_FLOAT_EQ(bar->Size(), 500.f / 4000);

    int lowest = 0;
    // Twenty drags of 260 make 5200, more than the 3500 there is to scroll, so the end is surely
    // reached.
    for (int drag = 0; drag < 20; drag++) {
        App.Drag("List/View", "by 0,260", 0.5f);
        std::vector<int> seen = Seen(list, 1);
        EXPECT_EQ(seen, Numbers(seen.front(), seen.back())) << "all in order, without gaps";
        EXPECT_GE(seen.back(), lowest);
        lowest = seen.back();
    }
    App.Run(2);
    EXPECT_EQ(Seen(list, 1), Numbers(35, 39));
    // The bar reads 0 at the bottom of the list and 1 at the top.
    EXPECT_LT(bar->Value(), 0.05f);
    for (int drag = 0; drag < 20; drag++) App.Drag("List/View", "by 0,-260", 0.5f);
    App.Run(2);
    EXPECT_EQ(Seen(list, 1), Numbers(0, 4));
    EXPECT_GT(bar->Value(), 0.95f);

    // Goes through an empty list, one shorter than the view and one longer: the expected ends are
    // -1, 1 and 4.
    for (int count : {0, 2, 40}) {
        carousel->SetElementsCount(count);
        App.Frames(1);
        EXPECT_EQ(Seen(list, 1), Numbers(0, std::min(count, 5) - 1));
    }
}

TEST_F(ListsTest, StripGoesOnForEver) {
    Ref<engine::Object> root = Show(
        "<use template='gamewidgets/CarouselStrip' name='Strip' cell='90,90' spacing='10,0' rect='centre 500x100'/>");
    Ref<engine::Object> strip = root->ChildNamed("Strip");
    Ref<CarouselHorizontal> carousel = strip->Find<CarouselHorizontal>();
    carousel->Init(8, Row, &Number);
    App.Frames(1);
    EXPECT_EQ(carousel->ElementsCount(), 7);
    for (int drag = 0; drag < 10; drag++) {
        App.Drag("Strip/View", "by -200,0", 0.5f);
        std::vector<int> seen = Seen(strip, 0);
        EXPECT_EQ(seen, Numbers(seen.front(), seen.back()));
    }
    // Ten drags of 200 pass about twenty cells. Element numbers are not wrapped to the count, so a
    // filler for a strip has to cope with numbers beyond it.
    EXPECT_GT(Seen(strip, 0).front(), 16) << "past the count, twice over";
    strip->SetActive(false);
    // A strip that is switched off keeps no cells.
    EXPECT_EQ(strip->ChildNamed("View/Content")->Place().ChildCount(), 0);
}

TEST_F(ListsTest, ContentListKeepsViewsById) {
    ExpectError("Already contains");
    Ref<engine::Object> root = Show("<ContentList container='#Rows' itemDefaultPrefab='#Model'/><object "
                                    "name='Rows'/><object name='Model'><ContentItem/></object>");
    Ref<ContentList> list = root->Find<ContentList>();
    // The model lies in the scene itself, so the list hides it and shows only its copies.
    EXPECT_FALSE(root->ChildNamed("Model")->IsActive());
    list->SetItems<ContentItem>(std::vector<String>{"a", "b", "c"});
    Ref<ContentItem> b = list->GetItem<ContentItem>("b");
    EXPECT_TRUE(b->Owner().IsActiveInHierarchy());
    // A second item with the same id is refused with an empty result and a logged error.
    EXPECT_FALSE(list->AddItem<ContentItem>("b"));
    EXPECT_EQ(Logged, "Already contains itemId = b\n");

    b->Owner().DestroyNow(); // by somebody else
    // The list must see that the view is gone and free its id for a new one.
    EXPECT_FALSE(list->Contains("b"));
    EXPECT_TRUE(list->AddItem<ContentItem>("b"));
    // Without the flag the list only forgets its views and hands them over; the objects stay under
    // Rows.
    EXPECT_EQ(list->RemoveAllItems<ContentItem>().size(), 3u);
    EXPECT_EQ(root->ChildNamed("Rows")->Place().ChildCount(), 3) << "they stay on the screen";
    list->AddItem<ContentItem>("d");
    // With the flag the views are destroyed too. Only "d" goes, because the three from before no
    // longer belong to the list.
    list->RemoveAllItems(true);
    EXPECT_EQ(root->ChildNamed("Rows")->Place().ChildCount(), 3);
    EXPECT_FALSE(list->hasItems());

    root->SetActive(false); // filled before it is shown, and never shown
    list->SetItems<ContentItem>(std::vector<String>{"e", "f"});
    list->GetItem<ContentItem>("e")->Owner().DestroyNow();
    App.Frames(1);
    EXPECT_EQ(list->itemsCount(), 1);
    root->DestroyNow();
    // One more frame after the end, so that anything still pending for the destroyed list would
    // show up here.
    App.Frames(1);
}
