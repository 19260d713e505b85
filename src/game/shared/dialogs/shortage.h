/// What is missing of a price, and what would make up for it. It only reads the records.
#pragma once
#include "core/core.h"

namespace game {

/// An owned item that gives a missing resource.
struct ResourceItem {
  int64_t itemId;
  int64_t resource;
  int64_t gives;  // each
  int64_t owned;
  int64_t rank;
  int64_t useCount = 0;  // how many are chosen
};

struct Shortage {
  std::vector<Amount> lacks;        // of gold, wood, oil and iron, in this order
  std::vector<ResourceItem> items;  // by resource, the chosen ones first, then by rank
  int64_t diamonds = 0;             // that buy all that is missing

  bool IsCovered() const;
  /// Item to count.
  std::map<int64_t, int64_t> ChosenItems() const;
};

/// The parts of a price in gold, wood, oil and iron of which the player has less, in this order.
std::vector<Amount> GetShortParts(const std::vector<Amount>& cost);
/// What is missing of those parts, as things stand now: one that has been covered meanwhile lacks 0.
Shortage GetShortage(const std::vector<Amount>& shortParts);
/// How much of an id a price asks for in all its parts. Diamonds count by either of their numbers.
int64_t GetTotalCost(const std::vector<Amount>& cost, int64_t id);

}  // namespace game
