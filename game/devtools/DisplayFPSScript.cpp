/*
 * Counts frames and shows the last finished count as a label, on an object that stays when the
 * scene changes.
 */
#include "game/devtools/DisplayFPSScript.h"

#include "engine/core/App.h"
#include "engine/core/Time.h"
#include "engine/platform/Device.h"
#include "engine/render/Overlay.h"

COMPONENT(DisplayFPSScript)

void DisplayFPSScript::OnStarted() {
    timeA = engine::Time::SinceSceneLoad;
    Owner().KeepAcrossScenes();
    SetEnabled(engine::Device::IsEditor || engine::App::Options().developer);
}

void DisplayFPSScript::OnFrame() {
    fps++;
    // The count closes on the first frame more than a second after timeA: begun at 3.0, it is
    // still open at 4.0 and closes at 4.01, with that frame included.
    if (engine::Time::SinceSceneLoad - timeA <= 1) return;
    lastFPS = std::exchange(fps, 0);
    timeA = engine::Time::SinceSceneLoad;
}

void DisplayFPSScript::OnOverlay() { engine::Overlay::Label({450, 5, 30, 30}, Format("{}", lastFPS)); }
