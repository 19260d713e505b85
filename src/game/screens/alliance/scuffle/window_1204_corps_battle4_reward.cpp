/*
 * Lists the places of the scuffle, from 1 to scuffleAllianceCount, with the reward for each.
 * UpdateUI asks for the reward rows afresh whenever it draws, so the window holds no state.
 */
#include "core/text/stringutils.h"
#include "records/alliance/data_corps_battle4.h"
#include "shared/icons/reward_icons.h"
#include "tables/ct_activity_corps_scrum_rank.h"
#include "ui/window.h"

namespace game {
namespace {

/// What each member gets for the place of his alliance. A touch anywhere closes it.
class WindowCorpsBattle4Reward final : public WindowBase {
 public:
  WindowCorpsBattle4Reward() : WindowBase("popup_reward_corps_scuffle.ani") {
    SetZOrderLayer(2);
    SetCloseableMask(true);
    SetClickBoundBoxEmpty();
    TitleText("");
    Text("name_label1", "");
    Text("name_label2", "");
    ClosesOn("guanbi");
    ClosesOn(EVENT_TYPE::e_event_type_close_floating_window);
  }

 private:
  void UpdateUI() override {
    const std::vector<const ct_activity_corps_scrum_rank*> rows = GetScuffleRewards();
    for (int64_t place = 1; place <= scuffleAllianceCount; ++place) {
      const Row line(At("rank", place), *this);
      // Row place - 1 belongs to a place, so the rows must come in the order of places. With 3
      // rows, place 4 fails 4 <= 3 and gets an empty list instead of a read past the end.
      const std::string rewards = place <= std::ssize(rows) ? rows[place - 1]->member_reward : "";
      line.Text("ranking_label", place);
      ShowRewardIcons(line, ParseRewardList(rewards), {.look = {.icon = ""}});
    }
  }
};

}  // namespace
REGISTER_WINDOW(CorpsBattle4Reward, WindowCorpsBattle4Reward);

}  // namespace game
