/*
 * Moves a window of one tile over the texture by changing the material's offset and scale each
 * frame. The position is kept as a fraction of the whole sheet, and enabling the object starts it
 * from zero.
 */
#include "game/legacy/battle/AnimatedTrailRender.h"

#include "engine/core/Time.h"
#include "engine/render/Renderer.h"

COMPONENT(AnimatedTrailRender, FIELD(Renderer, "renderer"), FIELD(uvAnimationTileX), FIELD(uvAnimationTileY),
          FIELD(speed), FIELD(Repeat, "repeat"), HANDLER(ResetTrail))

void AnimatedTrailRender::OnCreated() {
    if (!Renderer) Renderer = Find<engine::Renderer>();
}

void AnimatedTrailRender::OnFrame() {
    _currentFrame += engine::Time::Delta * speed;
    if (_currentFrame > 1 && Repeat) _currentFrame = 0;
    int columns = std::max(uvAnimationTileX, 1), rows = std::max(uvAnimationTileY, 1);
    // With 15 by 4 tiles, a position of 0.5 gives tile 30, hence row 2 and column 0.
    auto [row, column] = std::div(static_cast<int>(_currentFrame * static_cast<float>(columns * rows)), columns);
    Vec2 tile(1.f / static_cast<float>(columns), 1.f / static_cast<float>(rows));
    // Texture heights count from the bottom, so row 2 of 4 lies at 1 - 0.25 * 3 = 0.25.
    Renderer->Material()->SetTextureOffset(
        {tile.x * static_cast<float>(column), 1 - tile.y * static_cast<float>(row + 1)});
    Renderer->Material()->SetTextureScale(tile);
}
