// This game's texts: at the first start it follows the device into more languages than the common table does.
#pragma once

#include "game/services/texts/LocalizationData.h"

class GameLocalizationData : public LocalizationData {
protected:
    void ChooseCurrentLocale() override;
};
