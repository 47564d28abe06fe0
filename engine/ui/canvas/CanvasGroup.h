// Fades, locks or lets through everything below its object. The three work apart from each other.
#pragma once

#include "engine/ui/layout/UiTransform.h"

namespace engine {

class CanvasGroup : public Switchable {
public:
    float Alpha() const { return _alpha; } // multiplies down
    void SetAlpha(float alpha);
    bool Interactable() const { return _interactable; }
    void SetInteractable(bool on) { _interactable = on; }
    bool BlocksHits() const { return _blocksHits; }
    void SetBlocksHits(bool on) { _blocksHits = on; }
    bool IgnoreParents() const { return _ignoreParents; }
    void SetIgnoreParents(bool on);

    // What all groups from an object upwards say together.
    static float AlphaOf(const Object& object);
    static bool LetsInteract(const Object& object); // widgets ask before they react
    static bool TakesHits(const Object& object);

protected:
    void OnEnabled() override;
    void OnDisabled() override;
    void OnFieldsWritten() override;

private:
    template <class Ask> static void EachAbove(const Object& object, Ask ask);

    float _alpha = 1;
    bool _interactable = true, _blocksHits = true, _ignoreParents = false;
};

} // namespace engine
