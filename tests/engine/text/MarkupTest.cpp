/*
 * Compares what is left of a marked-up text once its tags are taken out, and how text from players
 * is kept from acting as tags. A tag counts only if its name and value are understood and, for a
 * closing one, if it was opened; otherwise it stays as text.
 */
#include "engine/text/Markup.h"

#include <gtest/gtest.h>

using namespace engine;

TEST(Markup, WhatReadersSee) {
    struct {
        const char *text, *seen;
    } cases[] = {
        {"plain", "plain"},
        {"<b>Gannet</b> is <color=#9BD48A>ready</color>", "Gannet is ready"},
        {"<size=16>a</size><size=80%>b</size>", "ab"},
        {"5 <sprite index=3> each", "5  each"},
        {"<color=red>runs on", "runs on"},
        {"a < b > c <i>x</i> <>", "a < b > c <i>x</i> <>"},
        {"<color=mauve>x", "<color=mauve>x"},
        {"<size=-4>x <size=huge>y <sprite index=a>", "<size=-4>x <size=huge>y <sprite index=a>"},
        {"stray</b></color>", "stray</b></color>"},
        {"<b", "<b"},
    };
    for (auto& c : cases) EXPECT_EQ(Markup::Plain(c.text), c.seen) << c.text;
}

// What a player wrote shows as it is and leaves its surroundings alone.
TEST(Markup, PlayersCannotWriteTags) {
    String nasty = "<b>I</b></color><size=900>!<sprite index=1><color=red>x";
    EXPECT_EQ(Markup::Plain("<color=blue>" + Markup::Literal(nasty) + "</color>: hi"), nasty + ": hi");
    // Made literal twice, it still reads the same.
    EXPECT_EQ(Markup::Plain("<color=blue>" + Markup::Literal(Markup::Literal(nasty)) + "</color>"), nasty);
    // The second closing tag has no partner and b is no colour, so a U+2060 after the < disarms
    // both; the colour left open is closed at the end.
    EXPECT_EQ(Markup::OnlyColours("<color=red>a</color></color><b>b<color=#00FF00>c"),
              "<color=red>a</color><\u2060/color><\u2060b>b<color=#00FF00>c</color>");
}
