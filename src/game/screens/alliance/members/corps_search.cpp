/*
 * Shows one list that holds either the recommended alliances or the outcome of a search by name.
 * An empty found_ means that no search is in force, which differs from a search that found
 * nothing. Start, a search and its reply all change found_ through ShowFound, which asks the
 * screen to redraw; the owner's drawing is then expected to call Draw.
 */
#include "screens/alliance/members/corps_search.h"
#include "records/alliance/data_corps.h"
#include "shared/alliance/corps_flag.h"
#include "shared/players/window_707_corps_info.h"

namespace game {

CorpsSearch::CorpsSearch(Screen& screen, void (*drawRow)(const AllianceInfo&, const Row&))
    : screen_(screen),
      name_(screen, {.area = "search_bg", .font = "search_label", .keyboard = Keyboard::Line}),
      list_(screen, "slider", {.row = "popup_703_row.ani", .rowHeight = 52}, drawRow) {
  name_.SetPlaceHolder(tr("loc_guild_create_type_in_name"));
  screen.Text("search_anim/btn_label", tr("loc_guild_search_button"));
  screen.Text("recommended_name", tr("loc_guild_recommended_name"));
  screen.Text("recommended_badge", tr("loc_guild_recommended_badge"));
  screen.Text("recommended_population", tr("loc_guild_recommended_population"));
  screen.Text("recommended_condition", tr("loc_guild_kind_2"));
  Row(screen).OnButton("sousuo", [this] { Search(); });
}

// The box is emptied along with the result, so that an old name does not stand above the
// recommended list.
void CorpsSearch::Start(std::vector<AllianceInfo> recommended) {
  recommended_ = std::move(recommended);
  name_.SetText("");
  ShowFound(std::nullopt);
}

void CorpsSearch::Draw() {
  list_.Show(found_ ? *found_ : recommended_);
  // Without a search the skin is left alone, since the window chooses it.
  if (!found_) return;
  screen_.Skin("", found_->empty() ? "no_result" : "list_corps");
  screen_.Text("no_guild_label", tr("loc_guild_recommended_no_guild"));
}

// An empty box takes the player back from a result to the recommended alliances. If these are
// shown already, nothing happens, and the list keeps its place.
void CorpsSearch::Search() {
  if (!name_.IsEmpty()) {
    // WhileOpen ties the reply to the opening, as the callback uses this object.
    RequestSearchCorps(name_.Text(),
                       screen_.WhileOpen([this](const std::vector<AllianceInfo>& found) { ShowFound(found); }));
  } else if (found_) {
    ShowFound(std::nullopt);
  }
}

void CorpsSearch::ShowFound(std::optional<std::vector<AllianceInfo>> found) {
  found_ = std::move(found);
  // The new rows have nothing to do with the old ones, so the old scroll position would mean
  // nothing.
  list_.ScrollToTop();
  screen_.Redraw();
}

void DrawCorpsRow(const AllianceInfo& alliance, const Row& row, PowerFormat format) {
  const View card = row.At("res_anim");
  card.Hold("", "Push", 0);
  card.Skin("", "normal");
  UpdateCorpsFlag(card.At("badge_anim"), &alliance);
  card.Text("name_label", alliance.name);
  card.Text("badge_number_label", GetMedalsToJoin(alliance.medalLimitIndex));
  card.Text("peoples_number_label", fmt::format("{}/{}", alliance.curNum, alliance.maxNum));
  card.Text("condition_label", GetJoinConditionText(alliance.examine));
  card.Text("fight_label", GetCorpsPowerText(alliance.totalPower, format));
  // The button keeps a copy of the alliance, because the reference belongs to a list that the next
  // search replaces.
  row.OnButton("confirm", [alliance] { OpenWindow(CorpsInfoParams{alliance}); });
}

}  // namespace game
