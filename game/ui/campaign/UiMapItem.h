// What chapters, steps and levels of the campaign share: a toggle that reports its id to the panel when it is selected,
// and again whenever it is shown selected.
#pragma once

#include "base/Container.h"
#include "engine/core/Behaviour.h"

class ILocalization;
namespace engine {
class Image;
class Sprite;
class Text;
class Toggle;
} // namespace engine

class UiMapItem : public engine::Behaviour {
public:
    using Callback = std::function<void(const String& id)>;

    const String& Id() const { return _id; }
    void Select(bool selected);

protected:
    static constexpr float AnimationSeconds = 0.2f;

    void OnCreated() override;
    void OnEnabled() override;
    virtual void ShowSelected(bool /*selected*/, bool /*animated*/) {}
    void Reuse(const String& id, Callback onSelected); // deselects it
    engine::Toggle& Toggle() const;
    static void Scale(engine::Component& part, Vec3 scale, bool animated);

    Ref<engine::Image> _bg; // set in the template
    Service<ILocalization> _localization;

private:
    void OnToggle(bool on);
    void Report() const;

    String _id = "";
    Callback OnSetInfoEvent;
};
