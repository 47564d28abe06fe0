#include "game/kit/framework/GenericStatusMessage.h"

#include "game/kit/framework/Gui.h"

namespace Keldrath {

COMPONENT(GenericStatusMessage, FIELD(_text))

// A template of its own, so that it never takes the place of what the services have to tell.
void GenericStatusMessage::ShowBriefly(const String& text) {
    auto line = ContainerHolder::Get().Resolve<Gui>()->Show<GenericStatusMessage>("BriefNotice",
                                                                                  GuiScreenType::ServerMessageOverlay);
    line->SetMessage(text);
    line->StartRoutine(line->CloseSoon());
}

engine::Routine GenericStatusMessage::CloseSoon() {
    co_await engine::RealSeconds(4);
    ContainerHolder::Get().Resolve<Gui>()->Close(*this);
}

} // namespace Keldrath
