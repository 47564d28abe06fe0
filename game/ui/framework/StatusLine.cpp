#include "game/ui/framework/StatusLine.h"

#include "game/ui/framework/Gui.h"

namespace Keldrath {

COMPONENT(StatusLine, FIELD(_text))

// A template of its own, so that it never takes the place of what the services have to tell.
void StatusLine::ShowBriefly(const String& text) {
    auto line =
        ContainerHolder::Get().Resolve<Gui>()->Show<StatusLine>("BriefNotice", GuiScreenType::ServerMessageOverlay);
    line->SetText(text);
    line->StartRoutine(line->CloseSoon());
}

engine::Routine StatusLine::CloseSoon() {
    co_await engine::RealSeconds(4);
    ContainerHolder::Get().Resolve<Gui>()->Close(*this);
}

} // namespace Keldrath
