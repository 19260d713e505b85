/*
 * Shows a hero and the sources of that hero's shards, each with the total it has given and a
 * button that leads to it. The event's config names the hero, and ListCollectSources supplies the
 * rows. A source whose function is locked shows the unlock condition in place of its description,
 * but its button stays wired, and GoTo decides at the press whether to jump.
 */
#include "core/jump_func.h"
#include "core/text/localization.h"
#include "core/text/stringutils.h"
#include "records/alliance/data_corps.h"
#include "records/player/data_function_unlock.h"
#include "screens/events/hero_plate.h"
#include "screens/events/tasks/collect_source.h"
#include "screens/heroes/detail/window_411_hero_detail.h"
#include "shared/dialogs/window_208_custom_rule.h"
#include "shared/events/activity_page.h"
#include "shared/icons/icons.h"
#include "tables/ct_hero.h"

namespace game {
namespace {

constexpr HeroPlate heroNodes{.portrait = "role_glory/commander_portrait",
                              .name = "name_role_glory",
                              .alias = "desc_label_glory",
                              .nation = "emblem_country_anim_glory",
                              .quality = "level_label_anim_glory",
                              .cardFrame = "quality_frame_anim_glory"};

/// What it is, or why the player cannot do it yet.
std::string Describe(const ct_activity_collect_item& source) {
  // A function id of 0 means that the source has nothing to unlock; GoTo treats 0 the same way.
  if (source.function == 0) return tr(source.desc);
  const FuncUnlock unlock = GetFuncUnlock(source.function);
  return unlock.isUnlock ? tr(source.desc) : "{C=#FF7979}" + unlock.condition;
}

/// Where the shards of one hero come from, and how many each source has given.
class PageGloryGeneral final : public ActivityPage {
 public:
  explicit PageGloryGeneral(const ActivityPageContext& page) : ActivityPage(page) {
    ShowCountdown("time_label_glory");
    OnButton("glory", ShowsRules("loc_activity_hero_collect_help"));
    OnButton("handbook", [this] { OpenWindow(HeroDetailParams{.modelId = HeroModelId()}); });
  }

 private:
  // The config holds the id as text. The portrait, the shard icon and the handbook button all get
  // it from here, so they stay with the same hero.
  int64_t HeroModelId() const { return ToNumber(GetCfg().param1); }

  void UpdateUI() override {
    Text("name_label_glory", tr(GetCfg().title));
    Text("prop_desc_label_glory", tr("loc_collect_item_task_desc"));
    ShowHeroPlate(*this, heroNodes, HeroModelId());
    // The shard is drawn without a count, and the icon is left alone when the hero has no row in
    // the table.
    if (const ct_hero* hero = Table<ct_hero>().row(HeroModelId()))
      UpdateRewardIcon(At("prop_anim/item1"), {hero->shard_exchange_1, /*rewardCount=*/{}, "reward"});
    sources_.Show(ListCollectSources(GetActivity()));
  }

  void DrawSource(const CollectSource& source, const Row& row) {
    const ct_activity_collect_item& cfg = *source.cfg;
    // The count of payouts is multiplied by the size of one: 3 payouts of 5 shards read as 15. A
    // reward without a count gives 0.
    row.Text("res_anim/desc_label1", tr(cfg.name, source.times * source.reward.rewardCount.value_or(0)));
    row.Text("res_anim/desc_label2", Describe(cfg));
    row.Text("res_anim/btn_anim/btn_label", tr("loc_task_button_goto"));
    row.OnButton("btn", [this, functionId = cfg.function, jumpId = cfg.jump] { GoTo(functionId, jumpId); });
  }

  // The conditions are looked up at the press and not when the row was drawn, so a function
  // unlocked in the meantime works without a redraw.
  void GoTo(int64_t functionId, int64_t jumpId) {
    if (functionId != 0 && !IsFuncOpen(functionId, /*showTip=*/true)) return;
    // For the map an open function is not enough, since the player must also have joined an
    // alliance. Both checks come before CloseHub, so a refusal leaves the hub open.
    if (functionId == FUNC_UNLOCK_TYPE::SLGMap && !IsHasCorps()) return Warn("loc_crops_tips_notJoined");
    CloseHub();
    JumpToManager(jumpId);
  }

  List<CollectSource> sources_{*this,
                               "slider_glory",
                               {.row = "glory_general_activity_res_btn.ani", .rowHeight = 70},
                               &PageGloryGeneral::DrawSource};
};

[[maybe_unused]] const bool isRegistered = RegisterActivityPage<PageGloryGeneral>(
    {.hub = WindowId::ActivityMain, .key = "glory_general", .layout = "glory_general_activity_ui.ani"});

}  // namespace
}  // namespace game
