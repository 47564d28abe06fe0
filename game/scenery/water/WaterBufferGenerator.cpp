/*
 * Supplies the one-pixel texture published for calm water, made at first use and then kept.
 */
#include "game/scenery/water/WaterBufferGenerator.h"

COMPONENT(WaterBufferGenerator)

const Ref<engine::Texture>& WaterBufferGenerator::GreenTexture() {
    if (!_greenTexture) _greenTexture = New<engine::Texture>(engine::Pixels{1, 1, {128, 255, 128, 255}});
    return _greenTexture;
}
