#include "game/start/ErrorsHandler.h"

#include "engine/platform/LogMessages.h"
#include "game/kit/framework/ScreenFade.h"

COMPONENT(ErrorsHandler)

void ErrorsHandler::OnCreated() {
    Log::OnMessage.Subscribe(this, [](const String&, const String&, LogKind kind) {
        constexpr float Covers = 0.99f, Speed = 1.5f;
        bool isError = kind == LogKind::Error || kind == LogKind::Exception;
        if (isError && ScreenFade::Alpha() > Covers) ScreenFade::FadeOut(Speed, 1, false);
    });
}
