#include "game/ui/ratings/VanityScreen.h"

#include "engine/ui/widgets/Text.h"
#include "game/kit/framework/Gui.h"
#include "game/services/texts/ILocalization.h"
#include "game/ui/results/DedovododiRavizuDazudoveRozazuz.h"

COMPONENT(VanityScreen, FIELD(_text), HANDLER(Close))

void VanityScreen::OnCreated() {
    _text->SetText(Service<ILocalization>()->Get("season_description"));
    _vanityState->OnVanityLoaded.Subscribe(this, [this](Ref<RatingGroup> group, DateTime end) {
        _rating = {group, end};
    });
}

void VanityScreen::OnEnabled() {
    _vanityState->GetRatingGroup();
    StartRoutine(UpdateEverySecond());
}

void VanityScreen::Close() { Service<Gui>()->Close(*this); }

engine::Routine VanityScreen::UpdateEverySecond() {
    String description = Service<ILocalization>()->Get("season_description");
    while (true) {
        co_await engine::Seconds(1);
        if (_rating.Remaining().Ticks < 0) break;
        _text->SetText(_rating.IsRated() ? Format("{}\n\n{}\n\n{}", description, _rating.Report(), _rating.Timer())
                                         : Format("{}\n\n{}", description, _rating.Timer()));
    }
    Service<DedovododiRavizuDazudoveRozazuz>()->CheckMessagesNow();
    Close();
}
