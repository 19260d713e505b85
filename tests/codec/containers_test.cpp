/*
 * Checks the sorted map and the two holders of an optional message that messages are built from.
 * The cases change a container step by step and then compare it whole, so a wrong order, a
 * leftover duplicate or lost presence shows as inequality.
 */
#include "protocol/module_34_hero.h"
#include "samples/samples.h"

namespace game {
namespace {

using sample::Tree;

static_assert(Protocol3404::protocolNumber == 3404);
static_assert(std::is_same_v<Protocol3404::Reply, Protocol3404Reply>);

TEST_CASE("a message's map keeps its keys in order and tells absent from 0") {
  // Of the two items with key 9 the later one wins, so 9 holds 2 until the ++ below makes it 3.
  codec::Map<int64_t, int64_t> counts{{9, 1}, {3, 0}, {9, 2}};
  counts[5] += 4;
  ++*counts.find(9);
  CHECK(std::vector(counts.begin(), counts.end()) ==
        std::vector<codec::Item<int64_t, int64_t>>{{3, 0}, {5, 4}, {9, 3}});
  CHECK(counts.get(3, -1) == 0);

  // These lie before, between and behind the keys 3, 5 and 9.
  for (const int64_t absent : {1, 4, 10}) {
    CHECK(!counts.contains(absent));
    CHECK(counts.get(absent, -1) == -1);
    CHECK(!counts.erase(absent));
    CHECK_THROWS(counts.at(absent));
  }
  CHECK(counts.erase(5));
  CHECK(counts == codec::Map<int64_t, int64_t>{{3, 0}, {9, 3}});
}

TEST_CASE_TEMPLATE("an absent message reads as its defaults, and only writing makes it present", Holder,
                   codec::Sub<Tree>, codec::Box<Tree>) {
  Holder tree;
  CHECK(tree->left->graft->scion->value == 0);
  CHECK(*tree == Tree{});
  CHECK(!tree);
  CHECK(tree != Holder(Tree{}));

  tree.edit().value = 1;
  tree.edit().left.edit().value = 2;
  // The copy has to be deep: writing 3 afterwards must leave its 2.
  const Holder copy = tree;
  tree.edit().left.edit().value = 3;
  CHECK(copy == Holder(Tree{.value = 1, .left = Tree{.value = 2}}));

  tree.reset();
  CHECK(!tree);
  CHECK(tree->value == 0);
}

}  // namespace
}  // namespace game
