/*
 * Shows the reservation rewards in a sideways list beside the portrait, quality and names of one
 * hero, and lets the player claim them or open the hero collection. What is drawn comes from
 * config tables alone, so the draw needs no reply first. A claim goes out as a request, and its
 * reply decides whether the award is shown and the window closes.
 */
#include <utility>
#include "core/config_model_group.h"
#include "core/text/localization.h"
#include "core/text/stringutils.h"
#include "records/events/config_activity_model.h"
#include "records/heroes/data_hero_handbook.h"
#include "records/heroes/hero_quality.h"
#include "records/player/data_award.h"
#include "records/player/data_prompt.h"
#include "shared/heroes/hero_icon.h"
#include "shared/icons/reward_icons.h"
#include "tables/ct_activity_config.h"
#include "tables/ct_hero.h"
#include "tables/ct_reservation.h"
#include "ui/texture_pool.h"
#include "ui/window.h"

namespace game {
namespace {

// The first entry of item_reward stands for the whole row, so at(0) relies on the list having at
// least one.
void DrawReward(const ct_reservation& line, const Row& cell) {
  cell.Text("number_label", tr(line.content));
  ShowRewardIcon(cell, ParseRewardList(line.item_reward).at(0), {.icon = "prop_anim", .button = "daoju"});
}

/// The reward for having registered before the release, with the hero who is its best part.
class WindowAppointment final : public WindowBase {
 public:
  WindowAppointment() : WindowBase("reservation_activity_ui.ani") {
    SetCloseableMask(true);
    Text("name_label", tr("loc_reservation_desc_1"));
    Text("reward_label", tr("loc_reservation_desc_2"));
    Text("specifics_label", tr("loc_reservation_desc_3"));
    Text("btn_1/btn_label", tr("loc_function_name_reservation"));
    ClosesOn("guanbi");
    OnButton("lingqu", [this] { Claim(); });
    // The collection window is opened from the callback of the request, not directly on the tap.
    OnButton("tujian", [] { RequestHeroCollection([] { OpenWindow(WindowId::HeroCollection); }); });
  }

 private:
  void UpdateUI() override {
    const auto& rewards = Table<ct_reservation>();
    rewards_.Show({rewards.begin(), rewards.end()});
    // The hero's id is kept as text in the para column of the activity's row, so it has to become
    // a number before it can be looked up in ct_hero.
    const int64_t modelId = ToNumber(Table<ct_activity_config>().at(FUNC_UNLOCK_TYPE::appointment).para);
    const ct_hero& model = Table<ct_hero>().at(modelId);
    Picture("role_reservation/commander_portrait", model.portrait, CommanderTexPool);
    Skin("quality_frame_anim", GetHeroQualityBgSkinName(model.quality));
    Skin("level_label_anim", GetHeroQualitySkinName(model.quality));
    Skin("emblem_country_anim", GetNationName(model.nation));
    Text("desclabel_label", Local::GetCommanderAlias(modelId));
    Text("name_role_label", Local::GetCommanderName(modelId));
  }

  void Claim() {
    // Only the closing is wrapped in WhileOpen. The reply handler holds nothing else of the
    // window, so an award can still be shown after the player has left.
    RequestAppointmentReward([close = WhileOpen([this] { GoBack(); })](const Award& award) {
      // A reply without items, resources or heroes shows nothing and leaves the window open.
      if (award.items.empty() && award.resources.empty() && award.heroes.empty()) return;
      ShowAward(award);
      close();
    });
  }

  List<ct_reservation> rewards_{
      *this, "slider", {.row = "reservation_activity_ui_res.ani", .rowHeight = 68, .isSideways = true}, DrawReward};
};

}  // namespace
REGISTER_WINDOW(Appointment, WindowAppointment);

}  // namespace game
