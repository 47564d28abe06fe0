// What can be begun in the dock: a line for each way, with the controls to tap, from the menu on. After a "!" comes a
// step of a driver file. A new screen gets a line, and another for each thing in it that can be left half done.
#pragma once

// One text with a deed on each line and its steps parted by semicolons, in the order in which they
// are done. Each line starts afresh, so deeds on the same screen repeat the way to it, as those of
// Menu/Workshop do. Waits such as "!advance 1" stand between taps where the next control needs
// time to appear, and some lines consist of driver steps alone. The steps name controls by their
// paths, so renaming a control in a screen means changing its lines here. The raw string takes
// quotes as they are, but a comment inside it would become a deed, and the text begins and ends
// with a line break.
inline constexpr const char* Deeds = R"(
UiBoatMenuController/Boxes; Free#1; !advance 6
UiBoatMenuController/Boxes; piratebox_advanced/Open; !advance 1
UiBoatMenuController/Boxes; UiRouletteScreen/Shop/Keys
BoatPanel/Offer; UiBuySubmarineMenuController/Offer; Sheet/Confirm; !advance 2
BoatPanel/Class
BoatPanel/Left
UiBoatMenuController/Hide
UiBoatMenuController/Left/Offer; Buy#1; Sheet/Confirm; !advance 2
Menu/Boats; SlotRow#2; Boat/Sell; Buttons/A
Menu/Boats; SlotRow#2; Boat/Upgrade
Menu/Boats; List/View/Content/SlotOffer; Sheet/Confirm; !advance 2
Menu/Boats; SlotRow#2; UiSelectBoatMenuController/Transfer; !advance 1; Bases/BaseName1; Buttons/A; !advance 1
Menu/Boats; UiSelectBoatMenuController/Tree; Content/east_t1_1; UiBuySubmarineMenuController/Buy; !advance 1.5
Menu/Boats; UiSelectBoatMenuController/Tree; Money/Hard; Rail/Boats; Buy#1; Sheet/Confirm; !advance 2
Menu/Boats; Money/Hard; Rail/Boats; Buy#1; Sheet/Confirm; !advance 2
Menu/Tree; Content/west_t1_1; UiBuySubmarineMenuController/Buy; !advance 1.5
Menu/Tree; Content/east_t2_2; UiBuySubmarineMenuController/Lock
Menu/Modules; Slots/Module1; UiConsumableMenuController/Fit
Menu/Modules; Title/Help; text:"Next"
Menu/Paint; Content/color_1; UiCustomizationController/Apply; !advance 1
Menu/Paint; Tabs/Decals; Content/decal_1
Menu/Workshop; Lines/Engine; Action/Upgrade; !advance 5; Chance/Content/Buttons/Ok; !advance 2
Menu/Workshop; Tiers/Blueprint#1
Menu/Workshop; Title/Help
Right/Bases; !advance 1; Bases/BaseName1; !advance 1; Card/Boats; !advance 1
Right/Bases; !advance 1; Bases/BaseName1; !advance 1; Card/Upgrade
Right/Bases; !advance 1; Bases/BaseName1; !advance 1; Corner/Battle; !advance 1
Right/Bases; !advance 1; Bottom/Build; !advance 1; Sites/BaseName3; !advance 1
Right/Bases; !advance 1; Bottom/Dock; !advance 1
Right/Bases; !advance 1; Money/Soft
Right/Leagues; Rail/World; Row#3
Right/Quests; Rail/Weekly; text:"Go"#1
Right/Quests; Rail/Career; text:"Claim"#1; !advance 2
Right/Quests; Active/Double#1; !advance 6
Right/Quests; Rail/Rewards; Rewards/Premium
Money/Hard; hard_100/Buy; Sheet/Confirm; !advance 2
Money/Soft; soft_5000/Buy; !advance 1; Buttons/A; !advance 1
Money/Materials
Money/Keys; keys_10/Buy; !advance 1
Home/GetPremium; premium_3/Buy; !advance 1; Sheet/Confirm; !advance 2
UiMainScreenController/Chat; Drawer/Field; !type "Hello"; Drawer/Send; !advance 1
Corner/Battle; Rail/Capture
Corner/Battle; Rail/Survival
Corner/Battle; Rail/Campaign; Steps/Step#4
Corner/Battle; Rail/Campaign; Chapters/Chapter#2
Corner/Battle; Rail/Team; Party/Invite
Corner/Battle; Rail/Team; Content/Fight
Corner/Battle; UiMainScreenController/Chat
Corner/Battle; UiMainScreenController/Settings
Home/Player; All/Avatar; AvatarChoice#3
Home/Player; Line/Edit; TitleChoice#2
Home/Player; Slots/Slot1
Home/Player; Rail/Medals
Home/Player; Rail/Friends; Tabs/Find
UiMainScreenController/Mail; Letter/Claim; !advance 1
UiMainScreenController/Settings; Rail/Sound
UiMainScreenController/Settings; Language/Choice; DropDownCover/List/View/Content/Row#3; !advance 1
UiMainScreenController/Settings; Promo/Code; !type "x"; Promo/Send; !advance 1
UiMainScreenController/Settings; SignIn/Games; !advance 1
!key Escape
!skip 25; !advance 3
!battle team; !advance 6
!battle c1_m0_easy; !autopilot on; !advance 60
!restart
)";
