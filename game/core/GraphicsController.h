// Applies a quality level to everything that draws, and the limit of frames a second. The settings screen uses it; the
// start-up applies what was chosen last.
#pragma once

#include "base/Ref.h"

enum class WaterQualityLevel { Medium, High };

class GraphicsController : public Referable {
public:
    void ApplyGraphicSettings(int level); // 0 to 3; remembered

    bool FPSLimitEnabled() const;   // at first on
    void SetFPSLimit(bool enabled); // 30 frames a second, else as many as the display shows
    WaterQualityLevel WaterQuality() const { return _waterQuality; }

private:
    WaterQualityLevel _waterQuality = WaterQualityLevel::High;
};
