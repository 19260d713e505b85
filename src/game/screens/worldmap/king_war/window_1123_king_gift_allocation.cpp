/*
 * Lets the player mark candidates for the copies of one gift pack, then sends all marks to the
 * server in a single request. The marks are a set of player ids that starts empty at each opening.
 * A touch on a row changes this set and redraws, so the ticks and the number of copies left follow
 * from it. Nothing is handed out before the button sends the set, and the window goes back when
 * the request's callback runs.
 */
#include "screens/worldmap/king_war/window_1123_king_gift_allocation.h"
#include <set>
#include <utility>
#include "core/text/localization.h"
#include "records/worldmap/data_slg_server.h"
#include "shared/icons/reward_icons.h"
#include "ui/refreshing_popup.h"

namespace game {
namespace {

struct Line {
  int64_t place;
  KingWarGiftCandidate candidate;
};

class WindowKingGiftAllocation final : public RefreshingPopup<Window<KingGiftAllocationParams>> {
 public:
  WindowKingGiftAllocation() : RefreshingPopup("event_building_fortrees_popup_gift.ani") {
    Title("loc_rank_reward");
    Text("name_label", tr("loc_activity_slg_king_war_sheet3_tips_3"));
    Text("integral_label", tr("loc_activity_slg_king_war_sheet3_tips_4"));
    Text("allocation_label", tr("loc_activity_slg_king_war_sheet3_tips_5"));
    Text("gift_btn_anim/btn_label", tr("loc_activity_slg_king_war_sheet3_tips_2"));
    OnButton("fenpei", [this] { HandOut(); });
  }

 private:
  void OnOpen() override { chosen_.clear(); }

  // Marks count against the copies before anything is sent: with 3 copies and two players marked,
  // 1 is left.
  int64_t CopiesLeft() const { return params.count - std::ssize(chosen_); }

  void UpdateUI() override {
    DrawPack();
    Text("gift_number_label", tr("loc_activity_slg_king_war_sheet3_tips_7", CopiesLeft()));
    std::vector<Line> lines;
    // The size is read before the row is added, so places run from 1 in the given order.
    for (const KingWarGiftCandidate& candidate : params.candidates) lines.push_back({std::ssize(lines) + 1, candidate});
    lines_.Show(std::move(lines));
  }

  void DrawPack() {
    constexpr int64_t icons = 5;
    const Row strip(At("gift_prop_anim"), *this);
    for (int64_t icon = 1; icon <= icons; ++icon) strip.At("item", icon).Show("", icon == 1);
    Text("gift_label",
         ShowRewardIcon(strip, {.rewardId = params.pkgId, .rewardCount = std::nullopt, .skin = "reward"}));
  }

  void DrawLine(const Line& entry, const Row& row) {
    const Row line = row.At("gift_res_anim");
    const KingWarGiftCandidate& candidate = entry.candidate;
    const int64_t playerId = candidate.player->playerId;
    line.Skin("", candidate.assigned ? "receive" : "ordinary");
    line.Text("number_label2", entry.place);
    line.Text("name_label2", candidate.player->name);
    line.Text("integral_label2", candidate.score);
    line.Text("get_label", tr("loc_activity_slg_king_war_sheet3_tips_6"));
    line.Skin("tick_anim", chosen_.contains(playerId) ? "activation" : "not_activation");
    // An assigned candidate gets no handler here, so he cannot be marked for another copy.
    if (!candidate.assigned) row.OnButton("tick", [this, playerId] { Toggle(playerId); });
  }

  void Toggle(int64_t playerId) {
    // A marked player can be unmarked even with no copies left; erase returns 0 for anyone else,
    // and only then does the limit apply.
    if (!chosen_.erase(playerId)) {
      if (CopiesLeft() <= 0) return Warn("loc_activity_slg_king_war_1_tips_3");
      chosen_.insert(playerId);
    }
    Redraw();
  }

  void HandOut() {
    if (chosen_.empty()) return;
    const Protocol6061 gift{.actId = params.actId, .pkgId = params.pkgId, .playerId = {chosen_.begin(), chosen_.end()}};
    RequestAllocationKingWarItem(gift, [close = WhileOpen([this] { GoBack(); })] {
      Warn("loc_activity_slg_king_war_1_tips_4");
      close();
    });
  }

  std::set<int64_t> chosen_;  // players
  List<Line> lines_{*this,
                    "slider_gift",
                    {.row = "event_building_fortrees_popup_gift_res_btn.ani", .rowHeight = 26},
                    &WindowKingGiftAllocation::DrawLine};
};

}  // namespace
REGISTER_WINDOW(KingGiftAllocation, WindowKingGiftAllocation);

}  // namespace game
