/*
 * Holds the tables that turn an event's id into sprite names and a colour. They share their keys,
 * so an id has to be spelt alike in each. The four grabpoints events are in all three tables, the
 * escort events only in those for score icons and colours.
 */
#include "game/kit/widgets/Design.h"

// A reader has to allow for a missing key here: "mp_grabpoints_easy_3" gives "MoneyTypeCollect3",
// but "event_escort_easy" finds nothing.
const Map<String, String> Design::eventsToCurrencyIcons = {{"mp_grabpoints_easy_1", "MoneyTypeCollect1"},
                                                           {"mp_grabpoints_easy_2", "MoneyTypeCollect2"},
                                                           {"mp_grabpoints_easy_3", "MoneyTypeCollect3"},
                                                           {"mp_grabpoints_easy_4", "MoneyTypeCollect4"}};

// Each grabpoints event has an icon with its own number, while the three escort difficulties share
// one star.
const Map<String, String> Design::eventsToScoreIcons = {{"mp_grabpoints_easy_1", "event_score_icon_1"},
                                                        {"mp_grabpoints_easy_2", "event_score_icon_2"},
                                                        {"mp_grabpoints_easy_3", "event_score_icon_3"},
                                                        {"mp_grabpoints_easy_4", "event_score_icon_4"},
                                                        {"event_escort_easy", "icon_star"},
                                                        {"event_escort_medium", "icon_star"},
                                                        {"event_escort_hard", "icon_star"}};

// One constant keeps the three escort entries alike. It stands before the table because statics in
// one source file are initialised in order, and the table copies this colour while it is built.
static const Colour ConvoyColour{0.824f, 0.38f, 1};
// Components are fractions of 1, not bytes up to 255.
const Map<String, Colour> Design::eventsColors = {{"mp_grabpoints_easy_1", {0.585f, 0.773f, 0.179f}},
                                                  {"mp_grabpoints_easy_2", {0.078f, 0.788f, 1}},
                                                  {"mp_grabpoints_easy_3", {1, 0.223f, 0.031f}},
                                                  {"mp_grabpoints_easy_4", {0.961f, 0.867f, 0.086f}},
                                                  {"event_escort_easy", ConvoyColour},
                                                  {"event_escort_medium", ConvoyColour},
                                                  {"event_escort_hard", ConvoyColour}};
