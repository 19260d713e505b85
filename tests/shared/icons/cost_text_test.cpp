/*
 * Checks the rich text of prices and amounts, and the icons and colours that go into it. A price
 * is compared with what the player holds, taken from the item records or from the player's
 * resources, and the result picks the colour tag. The cases that depend on holdings share one
 * fixture; the colours of qualities need none.
 */
#include "shared/icons/cost_text.h"
#include "records/player/data_item.h"
#include "records/player/data_resource.h"
#include "tables/ct_item.h"
#include "tests/support/game.h"

namespace game {
namespace {

using host::small::player;
constexpr int64_t ticket = 5001;

struct Prices : Game {
  Prices() {
    // The second row's picture must not be used: the item that serves as money has a fixed icon,
    // which wins over its row.
    GivenRows<ct_item>({{.ID = ticket, .rich_icon = "ticket.png"}, {.ID = 161040001, .rich_icon = "unused.png"}});
    UpdateOneItem({.itemId = ticket, .count = 2});
    player.diamond = 300;
    player.gold = 1000;
  }
};

TEST_CASE_FIXTURE(Prices, "a price is red when the player has less, whatever it is paid in") {
  CHECK(GetPriceText({ResourceIcon::Gold, 1000}) == "{T=rich/btn_consume_11_gold.png}{C=#ffffff}1000");
  // The player has 1000 gold, so 1000 is still affordable and 1001 is the first amount in red.
  CHECK(GetPriceText({ResourceIcon::Gold, 1001}, {.icon = "", .hasSeparators = true}) == "{C=#ff6d5a}1,001");
  CHECK(GetPriceText({ticket, 3}, {.icon = "key.png", .prefix = " X", .red = AmountColor::Red}) ==
        "{T=key.png}{C=#ff201a} X3");
}

TEST_CASE_FIXTURE(
    Prices, "a price can leave a lack of resources unmarked, but not of diamonds, by either number, or of items") {
  // With marksResources off, 9999 gold stays white against 1000 held, but 301 diamonds against 300
  // and 3 tickets against 2 are still red.
  const std::pair<Amount, std::string> cases[] = {{{ResourceType::Diamond, 300}, "{C=#ffffff}300"},
                                                  {{ResourceIcon::Diamond, 301}, "{C=#ff201a}301"},
                                                  {{ticket, 3}, "{C=#ff201a}3"},
                                                  {{ResourceIcon::Gold, 9999}, "{C=#ffffff}9999"},
                                                  {{ResourceIcon::Munition, 1}, "{C=#ffffff}1"}};
  for (const auto& [price, text] : cases) {
    CHECK(GetPriceText(price, {.icon = "", .red = AmountColor::Red, .marksResources = false}) == text);
  }
}

TEST_CASE_FIXTURE(Prices, "an item that serves as money has an icon of its own, and what is unknown has none") {
  CHECK(GetResourcesIconPathByIdx(161040001) == "rich/btn_consume_12_convert.png");
  for (const int64_t id : {13, 21, 100, 5002}) CHECK(GetResourcesIconPathByIdx(id).empty());
  CHECK(GetAmountText({ResourceIcon::Token, 5}) == "x5");
  CHECK(GetAmountText({ResourceIcon::Gold, 1300}) == "{T=rich/btn_consume_11_gold.png}x1,300");
}

TEST_CASE("a quality's tag has the colour of its text, and an unknown quality is white") {
  for (int64_t quality = 1; quality <= 6; ++quality) {
    // The six hex digits follow the four characters that open a colour tag; the FF added is the
    // alpha byte at the low end of the number.
    const std::string digits(GetItemQualityTag(quality).substr(4, 6));
    CHECK(std::stoul(digits + "FF", nullptr, 16) == GetItemQualityColor(quality));
  }
  for (const int64_t quality : {0, 7}) {
    CHECK(GetItemQualityColor(quality) == 0xFFFFFFFF);
    CHECK(GetBagQualityColor(quality) == 0xFFFFFFFF);
    CHECK(GetItemQualityTag(quality).empty());
  }
}

}  // namespace
}  // namespace game
