/*
 * Moves the alpha from `From` towards `To` in each frame and puts it on the colour that the
 * graphic had at creation. Enabling the component starts the fade over through Reset. What happens
 * on arrival depends on the style: stay, start again, or finish and destroy the component.
 */
#include "game/legacy/tutorial/TweenAlpha_StandartGUI.h"

#include "engine/core/Time.h"
#include "engine/maths/Maths.h"
#include "engine/ui/widgets/Image.h"
#include "engine/ui/widgets/Text.h"

COMPONENT(TweenAlpha_StandartGUI, FIELD(Style), FIELD(From), FIELD(To), FIELD(Speed), FIELD(PingPongIterationMax),
          HANDLER(Reset))

void TweenAlpha_StandartGUI::OnCreated() {
    curImage = Find<engine::Image>();
    currentText = Find<engine::Text>();
    // Where both are present, the text is faded and the image left alone.
    TweenTarget = currentText ? TweenTargetType::Text : TweenTargetType::Image;
    if (auto graphic = Target()) DefaultColor = graphic->Colour();
}

Ref<engine::Graphic> TweenAlpha_StandartGUI::Target() const {
    if (TweenTarget == TweenTargetType::Text) return currentText;
    return curImage;
}

void TweenAlpha_StandartGUI::SetCurretValue(float alpha) {
    curValue = alpha;
    if (auto graphic = Target()) graphic->SetColour(DefaultColor.WithAlpha(alpha));
}

void TweenAlpha_StandartGUI::Reset() {
    SetCurretValue(From);
    IsCompleted = false;
}

void TweenAlpha_StandartGUI::OnFrame() {
    constexpr float AsGoodAsThere = 0.05f;
    if (IsCompleted) return;
    SetCurretValue(engine::MoveTowards(curValue, To, Speed * engine::Time::Delta));
    // `Once` goes on to `To` and stays there. The others count as arrived within 0.05: from 1 to 0
    // at 0.3 a second, that takes about 3.2 seconds.
    if (Style == TweenStyle::Once || std::abs(curValue - To) > AsGoodAsThere) return;
    SetCurretValue(From);
    if (Style == TweenStyle::Loop) return;
    // Both ping-pong styles count their rounds, but only `PinPong3` ends when the count reaches
    // the maximum.
    if (++CurrentPingPongIterations < PingPongIterationMax || Style != TweenStyle::PinPong3) return;
    // The graphic is left fully opaque, whatever `From` and `To` are.
    SetCurretValue(1);
    IsCompleted = true;
    Destroy();
}
