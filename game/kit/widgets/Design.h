// How the event modes look: the currency that each pays out, its score icon and its colour, by the event's id. The
// convoy has no currency; an event without a colour is white.
#pragma once

#include "base/Map.h"
#include "base/Vec.h"

struct Design {
    static const Map<String, String> eventsToCurrencyIcons, eventsToScoreIcons; // names of sprites
    static const Map<String, Colour> eventsColors;
};
