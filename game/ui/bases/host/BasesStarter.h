// Opens the bases from the hangar: the hub with the chart, the fleet with the choice of a base for its active boat.
//
//     BasesStarter::Instance->Run(BasesMapScreenFlow());
//     BasesStarter::Instance->Run(TransferScreenFlow(), "HQ");
#pragma once

#include "base/Container.h"
#include "game/core/InitableMonoBehaviour.h"
#include "game/ui/bases/host/IBasesFlow.h"

#include <memory>

namespace TavrinLib::UI {
class Gui;
}

namespace Keldrath {

class BasesStarter : public InitableMonoBehaviour {
public:
    static inline Ref<BasesStarter> Instance;

    // With any `currentBase` the headquarters are the chosen base.
    template <std::derived_from<IBasesFlow> Flow> void Run(Flow screenFlow, const String& currentBase = nullptr) {
        Open(std::make_shared<Flow>(screenFlow), currentBase);
    }

protected:
    void SafeStart() override;
    void OnDisabled() override;

private:
    void Open(std::shared_ptr<IBasesFlow> screenFlow, const String& currentBase);

    Service<TavrinLib::UI::Gui> _gui;
    Ref<BasesUiCtx> _ctx;
};

} // namespace Keldrath
