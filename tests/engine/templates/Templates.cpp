/*
 * Feeds XML texts to Templates::FromText, copies the result into live objects and looks at the
 * fields of the components there. The types at the top are registered by macros under the names
 * that the XML uses, and cover numbers, lists, maps, records, references and events. The tests
 * follow a template from plain fields through inclusion and authored calls to errors with file and
 * line. A text given under a name stays known by it, so a later one can include it.
 */
#include "engine/templates/Templates.h"
#include "tests/ExpectError.h"

#include "engine/core/Behaviour.h"
#include "engine/core/Headless.h"
#include "engine/core/Scenes.h"
#include "engine/core/Tags.h"
#include "engine/templates/Assets.h"

#include <cstring>
#include <gtest/gtest.h>

using namespace engine;

// The values have a gap, so reading Angry must give 5 and not its position in the list.
ENUM_HERE(TemplateMood, Calm, Angry = 5)

namespace {

// A record of the XML that others point to. The next reference lets records form a ring, which the
// first test uses. Clone comes from the base and must keep the derived type.
struct PlanNode : Cloneable<PlanNode> {
    String description;
    Ref<PlanNode> next;
    Event<int> OnDone;
};
struct StepPlan : PlanNode {
    float delay = 1;
    Ref<Object> mark;
};
// Not related to PlanNode, so a list of plan nodes must refuse it. The map holds it by value, not
// by reference.
struct Price {
    int gold = 0;
    String name;
};
DATA(PlanNode, FIELD(description), FIELD(next), EVENT(OnDone, "done"))
DATA(StepPlan, BASE(PlanNode), FIELD(delay), FIELD(mark))
DATA(Price, FIELD(gold), FIELD(name))

class IBlinking {
public:
    virtual ~IBlinking() = default;
};
// IBlinking comes before Behaviour among the bases, so the two parts don't begin at the same
// address and a reference to the interface needs a true conversion. The handlers differ in what
// they take: a string, a number, nothing or an object.
class Lamp : public IBlinking, public Behaviour {
public:
    Event<String> OnClick;
    void Press(const String& text) { OnClick(text); }
    void Note(const String& text) { heard.push_back(text.Std()); }
    void Count(int by) { count += by; }
    void Plain() { heard.push_back("plain"); }
    void Point(Ref<Object> at) { heard.push_back(at ? at->Name().Std() : "none"); }
    std::vector<std::string> heard;
    int count = 0;

    float _range = 3;
    Colour _colour;
    TemplateMood _mood = TemplateMood::Calm;
    List<int> _numbers;
    List<String> _words;
    Ref<Object> _partner;
    Ref<Transform> _place;
    Ref<IBlinking> _other;
    List<Ref<PlanNode>> _plan;
    Ref<PlanNode> _start;
    Map<String, Price> _prices;
    Price _price;
};
// The XML names leave out the leading underscore, so _range is written range. A second argument
// gives another name, as "cost" for _price.
COMPONENT(Lamp, FIELD(_range), FIELD(_colour), FIELD(_mood), FIELD(_numbers), FIELD(_words), FIELD(_partner),
          FIELD(_place), FIELD(_other), FIELD(_plan), FIELD(_start), FIELD(_prices), FIELD(_price, "cost"),
          EVENT(OnClick, "click"), HANDLER(Press), HANDLER(Note), HANDLER(Count), HANDLER(Plain), HANDLER(Point))

class TemplateTest : public testing::Test {
protected:
    // Made afresh for each test before its body runs, so objects can be created there at once.
    Headless app;
    static Ref<Lamp> Made(const char* xml) {
        // Copies the template first, since the parsed one is only stored. The search goes down
        // from the root and takes the first lamp, inactive objects included, which the first test
        // needs because its lamp is switched off.
        return Templates::FromText(xml, "main.xml")->Copy()->Find<Lamp>(Down, AlsoInactive);
    }
};

TEST_F(TemplateTest, ReadsFieldsOfEveryKind) {
    // Paths after # start at the object that holds the component: ../ is its parent and a leading
    // / the root of the template. @ names a record by its id, also one further down, so first and
    // second can point at each other. Numbers in a list are split at spaces, strings at
    // semicolons. A map takes its entries as item or by the name of their type.
    Ref<Lamp> lamp = Made(R"(
        <object name="Root" tags="one two" pos="1,2,3">
          <object name="Lamp" active="false">
            <Lamp range="2.5" colour="#FF000080" mood="Angry" numbers="1 2 3" words="a b;c" partner="#../Other" place="#/" other="#../Other">
              <list field="plan">
                <StepPlan id="first" description="Begin" delay="0.5" next="@second" mark="#../Other"/>
                <PlanNode id="second" next="@first"/>
              </list>
              <map field="prices"><item key="boat" gold="5"/><Price key="crew" gold="7" name="Crew"/></map>
              <record field="cost" gold="9"/>
            </Lamp>
          </object>
          <object name="Other"><Lamp start=""/></object>
        </object>)");
    EXPECT_EQ(lamp->_range, 2.5f);
    // The last two digits are alpha: 0x80 is 128, and 128 / 255 is about 0.502.
    EXPECT_NEAR(lamp->_colour.a, 0.5f, 0.01f);
    EXPECT_EQ(lamp->_mood, TemplateMood::Angry);
    EXPECT_EQ(lamp->_numbers, List<int>({1, 2, 3}));
    // The space belongs to the first string.
    EXPECT_EQ(lamp->_words, List<String>({"a b", "c"}));
    EXPECT_EQ(lamp->_partner->Name(), "Other");
    EXPECT_EQ(lamp->_place->Position(), Vec3(1, 2, 3));
    EXPECT_TRUE(lamp->_other);
    EXPECT_EQ(lamp->_prices.At("crew").name, "Crew");
    // Keys come out in the order of the file.
    EXPECT_EQ(lamp->_prices.Keys(), List<String>({"boat", "crew"}));
    EXPECT_EQ(lamp->_price.gold, 9);
    // The list is declared for PlanNode, yet this element keeps the type it was written with,
    // along with its own fields.
    Ref<StepPlan> first = lamp->_plan[0].As<StepPlan>();
    EXPECT_EQ(first->delay, 0.5f);
    EXPECT_EQ(first->next, lamp->_plan[1]);
    EXPECT_EQ(lamp->_plan[1]->next, first);
    EXPECT_EQ(first->mark, lamp->_partner) << "references lead into the copy, those of records too";
    // A reference left pointing into the stored template would change the source of later copies
    // instead of this object.
    EXPECT_FALSE(first->mark->IsStored());
    EXPECT_EQ(Tags::First("two"), lamp->Owner().Parent());

    Ref<PlanNode> clone = lamp->_plan[0]->Clone();
    EXPECT_EQ(clone.As<StepPlan>()->delay, 0.5f);
    EXPECT_EQ(clone->next, first->next) << "a clone shares what it refers to";
}

TEST_F(TemplateTest, IncludesChangesAndRemoves) {
    // Each param passes an attribute of use on to a field within the template, here the words of
    // the label's first lamp and the partner of the button's own.
    Templates::FromText(R"(
        <object name="Button" pos="1,0,0">
          <param name="text" to="#Label/Lamp.words"/> <param name="partner" to="#Lamp.partner"/>
          <Lamp range="1" partner="#Label"/>
          <object name="Label"><Lamp range="7"/><Lamp range="8"/></object>
          <object name="Shine"/>
        </object>)",
                        "Button");
    // Content of use is merged into the copy. An object with a known name is changed, one with a
    // new name is added, and components of one type are matched by position, so the second Lamp
    // under Label changes the second one there. Attributes that aren't given keep their old
    // values.
    Ref<Object> root = Templates::FromText(R"(
        <object name="Box">
          <use template="Button" name="Ok" text="Yes" pos="0,5,0">
            <Lamp colour="red"/>
            <object name="Label"><Lamp numbers="4"/><Lamp range="9"/></object>
            <object name="New"/>
            <remove name="Shine"/>
          </use>
          <use template="Button" name="No" partner="#/"/>
        </object>)",
                                           "Box")
                           ->Copy();
    Ref<Object> ok = root->ChildNamed("Ok"), no = root->ChildNamed("No");
    EXPECT_EQ(ok->Place().LocalPosition(), Vec3(0, 5, 0));
    EXPECT_EQ(no->Place().LocalPosition(), Vec3(1, 0, 0));
    EXPECT_EQ(ok->Find<Lamp>()->_colour, Colour(1, 0, 0, 1));
    EXPECT_EQ(ok->Find<Lamp>()->_range, 1);
    // Not overridden here, so the path from the template holds and leads to the label of this very
    // copy, not to that of the other button.
    EXPECT_EQ(ok->Find<Lamp>()->_partner, ok->ChildNamed("Label"));
    // "#/" was written in Box, so it means the root of Box, although the field that gets it is in
    // the button.
    EXPECT_EQ(no->Find<Lamp>()->_partner, root) << "a parameter is read where it is written";
    std::vector<Ref<Lamp>> lamps = ok->ChildNamed("Label")->All<Lamp>();
    ASSERT_EQ(lamps.size(), 2u);
    EXPECT_EQ(lamps[0]->_words, List<String>({"Yes"}));
    EXPECT_EQ(lamps[0]->_numbers, List<int>({4}));
    EXPECT_EQ(lamps[0]->_range, 7);
    EXPECT_EQ(lamps[1]->_range, 9);
    EXPECT_TRUE(ok->ChildNamed("New"));
    EXPECT_FALSE(ok->ChildNamed("Shine"));
    // The removal concerned only the use in which it stood; the template itself still has the
    // part.
    EXPECT_TRUE(no->ChildNamed("Shine"));
}

TEST_F(TemplateTest, CallsWhatItWasTold) {
    // A handler gets the fixed arg if there is one, or else the value of the event: Note hears the
    // text, Count gets 3. Calls may stand inside a component or directly in the object, and may
    // reach other objects, also to switch them off.
    Ref<Lamp> lamp = Made(R"(
        <object name="Root">
          <Lamp start="@end">
            <on event="click" call="#Lamp.Note"/>
            <on event="click" call="#Lamp.Count" arg="3"/>
            <on event="click" call="#/Panel/Lamp.Plain"/>
            <list field="plan"><PlanNode id="end"><on event="done" call="#Panel/Lamp.Count"/></PlanNode></list>
          </Lamp>
          <on event="click" call="#Panel/Object.SetActive" arg="false"/>
          <on event="click" call="#Lamp.Point" arg="#Panel"/>
          <on event="click" call="#Lamp.SetEnabled" arg="false"/>
          <object name="Panel"><object name="Inner"/><Lamp/></object>
        </object>)");
    Ref<Object> panel = lamp->Owner().ChildNamed("Panel");
    lamp->OnClick.Subscribe(&*lamp, [&](const String& text) { lamp->heard.push_back("listener " + text.Std()); });
    lamp->OnClick("hello");
    // Calls from the template run in the order written, those in the Lamp before those in the
    // object, and listeners from code come after them.
    EXPECT_EQ(lamp->heard, (std::vector<std::string>{"hello", "Panel", "listener hello"}));
    EXPECT_EQ(lamp->count, 3);
    EXPECT_EQ(panel->Find<Lamp>()->heard, std::vector<std::string>{"plain"});
    EXPECT_FALSE(panel->IsActive());
    EXPECT_FALSE(lamp->Enabled());
    lamp->OnClick.RemoveAllListeners();
    lamp->OnClick("again");
    // Three entries from the first click, then "again" and "Panel" from the second. The listener
    // is gone, and a disabled lamp still passes its event on.
    EXPECT_EQ(lamp->heard.size(), 5u) << "authored calls stay";
    // This call has no arg, so Count gets the 4 of the event. The panel being inactive doesn't
    // stop it.
    lamp->_start->OnDone(4);
    EXPECT_EQ(panel->Find<Lamp>()->count, 4);
    // The calls to the panel now have no target and must be passed over without a crash.
    panel->DestroyNow();
    lamp->OnClick("harmless");
}

TEST_F(TemplateTest, RefusesDamagedFilesWithLine) {
    // The layer name in the last case is logged as an error too, so it is announced here.
    ExpectError("Nowhere");
    // Registered under a name for the cases that use it with a wrong parameter or a wrong removal.
    Templates::FromText("<object name='Part'><param name='text' to='#Lamp.words'/><Lamp/></object>", "Part");
    struct Case {
        const char *xml, *error;
    };
    for (auto [xml, error] : {
             Case{"<object name='a'>\n<Lamp>\n</object>", "bad.xml:3: "},
             Case{"", "bad.xml:1: "},
             Case{"<scene/>", "bad.xml:1: a template begins with <object>"},
             Case{"<object>\n<Lampe/></object>", "bad.xml:2: no component class \"Lampe\""},
             Case{"<object>\n\n<Lamp rang='3'/></object>", "bad.xml:3: Lamp has no field \"rang\""},
             Case{"<object>\n<Lamp range='x'/></object>", "bad.xml:2: expected a number, found \"x\""},
             Case{"<object>\n<Lamp mood='Happy'/></object>", "bad.xml:2: expected one of Calm, Angry, found \"Happy\""},
             Case{"<object>\n<Lamp partner='#Nobody'/></object>", "bad.xml:2: no object \"#Nobody\""},
             Case{"<object>\n<Lamp partner='#../..'/></object>", "bad.xml:2: no object"},
             Case{"<object name='a'>\n<Lamp other='#Empty'/><object name='Empty'/></object>",
                  "bad.xml:2: /a/Empty has no"},
             Case{"<object>\n<Lamp start='@x'/></object>", "bad.xml:2: no record \"@x\""},
             Case{"<object><Lamp><list field='plan'><PlanNode id='a'/>\n<PlanNode id='a'/></list></Lamp><Lamp "
                  "start='@a'/></object>",
                  "bad.xml:2: the id"},
             Case{"<object><Lamp>\n<list field='plan'><Price/></list></Lamp></object>", "bad.xml:2: Price is no"},
             Case{"<object><Lamp>\n<list field='range'/></Lamp></object>", "bad.xml:2: Lamp.range is no list"},
             Case{"<object><Lamp><map field='prices'><Price key='a'/>\n<Price key='a'/></map></Lamp></object>",
                  "bad.xml:2: the key \"a\" comes twice"},
             Case{"<object><Lamp>\n<on event='clack' call='#Lamp.Plain'/></Lamp></object>",
                  "bad.xml:2: Lamp has no event"},
             Case{"<object><Lamp>\n<on event='click' call='#Lamp.Fly'/></Lamp></object>",
                  "bad.xml:2: Lamp has no handler \"Fly\""},
             Case{"<object><Lamp>\n<on event='click' call='#Lamp.Point'/></Lamp></object>", "bad.xml:2: Point takes"},
             Case{"<object><Lamp>\n<on event='click' call='#Lamp.Plain' arg='1'/></Lamp></object>",
                  "bad.xml:2: Plain takes no argument"},
             Case{"<object><Lamp/><Lamp/>\n<on event='click' call='#Lamp.Plain'/></object>",
                  "bad.xml:2: several components"},
             Case{"<object>\n<use template='Nothing'/></object>", "bad.xml:2: no template \"Nothing\""},
             Case{"<object>\n<use template='../secret'/></object>", "bad.xml:2: no template"},
             Case{"<object>\n<use template='bad.xml'/></object>",
                  "bad.xml:2: the template \"bad.xml\" includes itself"},
             Case{"<object>\n<use template='Part' size2='1'/></object>", "bad.xml:2: Part has no parameter \"size2\""},
             Case{"<object>\n<use template='Part'><remove name='x'/></use></object>", "bad.xml:2: "},
             Case{"<object>\nfoo</object>", "bad.xml:1: text between the elements"},
             Case{"<object layer='Nowhere'/>", "bad.xml:1: layer: no layer"},
         }) {
        try {
            Templates::FromText(xml, "bad.xml");
            // Notes the failure and goes on, so one run shows each case that was wrongly accepted.
            ADD_FAILURE() << "accepted: " << xml;
        } catch (const FormatError& problem) {
            EXPECT_EQ(std::string(problem.what()).substr(0, strlen(error)), error) << problem.what();
        }
    }
    // Each tag is closed properly, so only the depth of 100000 is a reason to refuse. It has to
    // end in a FormatError, not in a stack used up by recursion.
    std::string deep;
    for (int i = 0; i < 100000; i++) deep += "<object>";
    for (int i = 0; i < 100000; i++) deep += "</object>";
    EXPECT_THROW(Templates::FromText(deep, "bad.xml"), FormatError);
}

} // namespace
