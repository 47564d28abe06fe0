/*
 * Restarts a one-second wait on each change of the input, then runs the filter over the text and
 * shows the result.
 */
#include "game/legacy/chat/BadWordTester.h"

#include "game/devtools/DevScreen.h"
#include "game/kit/framework/Gui.h"

COMPONENT(BadWordTester, FIELD(_input), FIELD(_output))

static const DevScreen badWordTester("BadWordTester", [] { Service<Gui>()->Show<BadWordTester>(); });

void BadWordTester::OnStarted() {
    _input->OnChange.Subscribe(this, &BadWordTester::InputChanged);
    _filter = Find<TavrinLib::ChatClient::IBadWordFilter>();
}

void BadWordTester::InputChanged(const String&) {
    // Without this stop, each key would leave its own wait running and filter the text once more.
    _filterCr.Stop();
    _filterCr = StartRoutine(FilterSoon());
}

engine::Routine BadWordTester::FilterSoon() {
    co_await engine::Seconds(1);
    Filter();
}

void BadWordTester::Filter() {
    String text = _input->Text();
    _filter->Filter(text, EngineSystemLanguage::Russian);
    _output->SetText(text);
}
