// Shows what the services have to tell, such as a lost connection, as plain message boxes and as a line above
// everything.
#pragma once

#include "game/kit/framework/Gui.h"
#include "game/services/IMessageBoxes.h"

namespace Keldrath {

class ServiceMessageBoxes : public IMessageBoxes, public Referable {
public:
    Ref<Referable> Show(const ServiceMessage& message) override;
    void Close(const Ref<Referable>& box) override;
    void ShowStatus(const String& text) override;
    void HideStatus() override;

private:
    Service<TavrinLib::UI::Gui> _gui;
};

} // namespace Keldrath
