/*
 * Derives the offset from the game time instead of adding up steps, so renderers with equal speeds
 * scroll in step.
 */
#include "game/legacy/battle/MoveTexture.h"

#include "engine/core/Time.h"
#include "engine/render/Renderer.h"

COMPONENT(MoveTexture, FIELD(scrollSpeed))

void MoveTexture::OnStarted() { _rend = Find<engine::Renderer>(); }

void MoveTexture::OnFrame() { _rend->Material()->SetTextureOffset({0, engine::Time::Game * scrollSpeed}); }
