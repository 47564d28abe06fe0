// "Please wait": turns the image on its object, and shows it only while it is on.
#pragma once

#include "engine/ui/canvas/Graphic.h"

namespace engine {

class Spinner : public Behaviour {
public:
    bool On() const { return _on; }
    void SetOn(bool on);

protected:
    void OnCreated() override;
    void OnEnabled() override { Show(); }
    void OnFrame() override;
    void OnFieldsWritten() override { Show(); }

private:
    void Show();
    bool _on = true;
};

} // namespace engine
