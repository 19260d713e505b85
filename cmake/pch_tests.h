/*
 * Gives the tests their common headers, and lets doctest print lists and player texts when a check
 * fails.
 */
#pragma once
#include <doctest/doctest.h>
#include <ostream>
#include "codec/player_text.h"
#include "pch_game.h"

/// A list in a failed check: {3, 5}
template <class Item> struct doctest::StringMaker<std::vector<Item>> {
  static String convert(const std::vector<Item>& items) {
    String text = "{";
    // Items go through toString themselves, so a nested list prints as {{1}, {2, 3}}.
    for (size_t i = 0; i < items.size(); ++i) text += (i == 0 ? "" : ", ") + toString(items[i]);
    return text + "}";
  }
};

template <> struct doctest::StringMaker<codec::PlayerText> {
  // Prints up to the first zero byte.
  static String convert(const codec::PlayerText& text) { return text.raw.c_str(); }
};

#ifdef __clang__
#include "tests/support/screens.h"
#endif
