/*
 * Registers the sheet as the single instance and keeps its renderer's shared material for the
 * WaterController to read.
 */
#include "game/scenery/water/WaveBufferController.h"

#include "engine/render/MeshRenderer.h"

COMPONENT(WaveBufferController)

void WaveBufferController::OnCreated() {
    SingletonBehaviour::OnCreated();
    _material = Find<engine::MeshRenderer>()->SharedMaterial;
}
