/*
 * Fills the text and the icon for one boost. BuffManager must have its instance by then, as the
 * stat is looked up there.
 */
#include "game/legacy/buffs/BuffView.h"

#include "game/legacy/buffs/BuffManager.h"

COMPONENT(BuffView, FIELD(_effectText), FIELD(_icon))

void BuffView::LoadBuff(const String& statName, float value) {
    Ref<BuffStat> stat = BuffManager::Instance->GetBuffStatByName(statName);
    // The cast cuts off the fraction, so 0.256 shows as 25.
    _effectText->SetText(Format(" + <color=cyan>{}</color>%", static_cast<int>(value * 100)));
    _icon->SetSprite(stat ? stat->_icon : nullptr);
}
