/*
 * Tests the window that puts a mark, a symbol with a short text, on a point of the alliance war,
 * and its sibling for the scuffle. The war's window sends the mark with request 4212 and closes,
 * while the scuffle's closes without a request. Both look up their point by id, each in a table of
 * its own.
 */
#include "screens/alliance/scuffle/window_1206_corps_battle4_flag.h"
#include "screens/alliance/war/window_760_corps_battle_flag.h"
#include "tables/ct_activity_corps_scrum_map.h"
#include "tables/ct_corps_war_point.h"
#include "tests/records/alliance/battlefield_game.h"

namespace game {
namespace {

struct PointMarkGame : BattlefieldGame {
  static constexpr int64_t point = 7;
  PointMarkGame() { GivenRows<ct_corps_war_point>({{.id = point, .model = "fort"}}); }

  static Seen Open() {
    OpenWindow(CorpsBattleFlagParams{point});
    return Seen(WindowId::CorpsBattleFlag);
  }
  // Appends whole strings, so a character of several bytes is never split; zero times gives an
  // empty string.
  static std::string Repeat(std::string_view text, int times) {
    std::string all;
    while (times-- > 0) all += text;
    return all;
  }
};

}  // namespace

TEST_CASE_FIXTURE(PointMarkGame, "a mark needs a symbol and a text, is sent as it is, and the next one starts empty") {
  const Seen mark = Open();
  CHECK(Texts{mark.Skin("build"), mark.Skin("symbol3/symbol"), mark.Text("number_label")} ==
        Texts{"fort", "shield", "0/20"});
  // Two refusals are provoked in turn: first without a symbol, then with a symbol but no text.
  mark.Press("queren");
  mark.Press("symbol", {.id = 2});
  mark.Press("symbol", {.id = 5});
  // Pressing the chosen symbol again keeps it chosen; it is no toggle.
  mark.Press("symbol", {.id = 5});
  CHECK(Texts{mark.Skin("symbol2"), mark.Skin("symbol5")} == Texts{"ordinary", "select"});
  mark.Press("queren");
  CHECK(host::small::toasts.Texts() == Texts{"loc_corps_war_no_mark_tips", "loc_corps_war_no_massage_tips"});

  // Two spaces count as a text and are sent untrimmed.
  mark.Type("  ");
  mark.Press("queren");
  CHECK_FALSE(IsWindowShow(WindowId::CorpsBattleFlag));
  const auto sent = Answer<Protocol4212>();
  CHECK(sent.pointId == point);
  CHECK(*sent.mark == AvaMark{.flag = 5, .msg = "  "});

  const Seen next = Open();
  CHECK(Texts{next.Skin("symbol5"), next.Text("number_label")} == Texts{"ordinary", "0/20"});
}

TEST_CASE_FIXTURE(PointMarkGame, "the text of a mark ends with the character that reaches the limit") {
  // A wide character counts as two. Nineteen narrow ones leave room for one, yet the wide one that
  // follows is kept whole, as a character is accepted while the count before it is below 20. The
  // label still reads 20/20.
  const std::string narrowAndWide = Repeat("a", 19) + "旗";
  for (const auto& [typed, kept] :
       {std::pair(Repeat("旗", 11), Repeat("旗", 10)), std::pair(narrowAndWide, narrowAndWide),
        std::pair(Repeat("a", 25), Repeat("a", 20))}) {
    const Seen mark = Open();
    mark.Type(typed);
    CHECK(mark.Text("number_label") == "20/20");
    mark.Press("symbol", {.id = 1});
    mark.Press("queren");
    CHECK(Answer<Protocol4212>().mark->msg == kept);
  }
}

TEST_CASE_FIXTURE(PointMarkGame, "a mark of the scuffle shows the scuffle's point and sends nothing") {
  // This row has the same id as the war's "fort", so the skin "factory" proves that the scuffle's
  // own table was read.
  GivenRows<ct_activity_corps_scrum_map>({{.id = point, .type = 3, .point_name = "loc_works"}});
  OpenWindow(CorpsBattle4FlagParams{point});
  const Seen mark(WindowId::CorpsBattle4Flag);
  CHECK(Texts{mark.Skin("build"), mark.Text("stronghold_name"), mark.Skin("stronghold_icon")} ==
        Texts{"factory", "loc_works", "yellow"});
  mark.Press("symbol", {.id = 1});
  mark.Type("Here");
  mark.Press("queren");
  CHECK_FALSE(IsWindowShow(WindowId::CorpsBattle4Flag));
  CHECK(WaitingRequests().empty());
}

}  // namespace game
