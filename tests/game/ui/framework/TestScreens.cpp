#include "tests/game/ui/framework/TestScreens.h"

COMPONENT(PageA)
COMPONENT(PageB)
COMPONENT(PageC)
COMPONENT(MainMenuScreen)
COMPONENT(FixtureListScreen)
COMPONENT(OwnBack)
COMPONENT(TestOverlay)
COMPONENT(TestTooltip)
COMPONENT(TestDialog, BASE(Keldrath::UiSubmarineDialogBase))
COMPONENT(NoteA)
COMPONENT(NoteB)
