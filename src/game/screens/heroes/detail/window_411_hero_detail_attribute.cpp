/*
 * Shows a hero's level, power, health, damage and skills, and offers the next way to grow.
 * UpdateUI reads the chosen hero afresh on each draw, and lays over it the level that the
 * experience popup previews. The main button has a single handler for several jobs: GetOperation
 * picks the job both for drawing and for the press, so the caption and the action follow the same
 * rule. The experience button opens the popup that the page owns.
 */
#include "core/jump_func.h"
#include "core/network.h"
#include "core/row_or_blank.h"
#include "host/event_classes.h"
#include "host/globle_func.h"
#include "records/heroes/data_hero_growth.h"
#include "records/heroes/data_hero_red_points.h"
#include "records/heroes/data_hero_skin.h"
#include "screens/heroes/detail/window_411_hero_detail_exp.h"
#include "screens/heroes/detail/window_411_hero_detail_page.h"
#include "screens/heroes/growth/window_414_hero_stage.h"
#include "shared/heroes/hero_icon.h"
#include "shared/heroes/hero_text.h"
#include "tables/ct_hero_level.h"
#include "ui/texture_pool.h"

namespace game {
namespace {

using host::GlobleFunc::FormatThousand;

/// What the main button does.
enum class Operation { None, GotoBase, GotoStar, GotoStage, GotoRecruit };
using enum Operation;

/// What the hero can do next.
Operation GetOperation(const HeroState& hero) {
  // The order ranks the jobs: a hero without data can only be recruited, and a pending stage hides
  // a pending star.
  if (!hero.heroData) return GotoRecruit;
  if (FindNextStage(hero)) return GotoStage;
  const ct_hero_star* next = FindNextStar(hero);
  // With a next star that the headquarters is too low for, the button leads to the headquarters;
  // once the level suffices, to the star; with no star left there is no job at all.
  return !next ? None : LacksHeadquarters(*next) ? GotoBase : GotoStar;
}

const char* CaptionKey(Operation operation) {
  switch (operation) {
    case GotoStage: return "loc_hero_stage_up";
    case GotoBase: return "loc_goto_base";
    case GotoRecruit: return "loc_how_to_get_hero";
    // Serves GotoStar and also None, whose button DrawOperation hides.
    default: return "loc_hero_star_up";
  }
}

std::string WithBonus(const std::string& value, int64_t bonus) {
  // A bonus of zero or less leaves the value bare. A value of 900 with a bonus of 50 gives
  // "900{C=#83F735}+50": the doubled braces in the format stand for single ones, which the label
  // reads as a colour code.
  return bonus > 0 ? fmt::format("{}{{C=#83F735}}+{}", value, FormatThousand(bonus)) : value;
}

std::string GetModelPicture(const HeroState& hero) {
  // Only a hero with data can wear a skin. Without one, or when the skin has no row in the table,
  // the model's battle image is used.
  const bool wearsSkin = hero.heroData && HasHeroSkins(hero.heroConfig->hero_id);
  const ct_hero_skin* skin = wearsSkin ? GetHeroSkinCfgById(GetHeroCurSkinId(*hero.heroData)) : nullptr;
  return skin ? skin->res_ui_small : hero.heroConfig->battle_image;
}

/// Level, numbers and skills, with the way to more levels and to whatever comes after them.
class AttributePage final : public Screen {
 public:
  // The choice is kept by reference, so it must outlive the page; a change made to it elsewhere
  // shows at the next redraw.
  AttributePage(WindowBase& window, const HeroDetailChoice& choice) : Screen(window), choice_(choice) {
    const View panel = Panel();
    panel.Text("skill_label", tr("loc_hero_skill"));
    panel.Text("hp_label", heroHp.Name());
    panel.Text("dps_label", heroDps.Name());
    panel.Text("model_label", tr("loc_hero_model"));
    OnButton("jingyan", [this] { OfferExpItems(); });
    OnButton("qianwang", [this] { OperateHero(); });
    OnButton("skill", {heroSkillCount, fmt::format("{}/skill_anim", HeroDetailNode::Attribute)},
             [this](const Button& skill) {
               ShowSkillTipsIfAny(Panel().At("skill_anim", skill.id), choice_.State(), skill.id);
             });
    OnEvent<host::event_trigger_action_focus_ui_node>([this](const auto& focus) {
      const bool isOurs = focus.m_windowId == static_cast<int64_t>(WindowId::HeroDetail);
      if (isOurs && focus.m_nodePathName == "prop1") expItems_.PointAtFirstItem();
    });
    OnEvent(host::EVENT_TYPE::e_event_trigger_event_close_reward_ui, [this] { expItems_.HideFromGuide(); });
    RedrawOn({EVENT_TYPE::e_event_type_close_tip_window});
  }

 private:
  View Panel() const { return At(HeroDetailNode::Attribute); }

  void UpdateUI() override {
    // A copy of the state, because the preview below overwrites its level.
    HeroState hero = choice_.State();
    const int64_t cap = GetLevelCap(hero);
    // Both calls come before the preview level is put in, so the buttons go by the level the hero
    // really has.
    DrawPictureAndButtons(hero);
    DrawOperation(hero);

    const View panel = Panel();
    const std::optional<HeroExp> preview = expItems_.Preview();
    // A preview beyond the cap is cut down to it: 45 with a cap of 40 becomes 40, which DrawLevel
    // then draws as a full bar. The power, health and damage below are reckoned from the same
    // level.
    if (preview) hero.level = std::min(preview->level, cap);
    const int64_t power = GetHeroFightValue(hero);
    Text(HeroDetailNode::Power, tr("loc_player_ce", preview ? FormatThousand(power) : TextOf(power)));
    DrawLevel(hero, cap, preview ? preview->exp : hero.heroData ? hero.heroData->exp : 0);
    // During a preview the green bonus is left out, here and for the damage, as WithBonus adds
    // nothing for 0.
    panel.Text("hp_number_label", WithBonus(heroHp.Separated(hero), preview ? 0 : GetHeroExtraHpValue(hero)));
    panel.Text("dps_number_label",
               WithBonus(heroDps.Separated(hero), preview ? 0 : GetHeroExtraSecondAtkValue(hero).total));
    for (int64_t skillIdx = 1; skillIdx <= heroSkillCount; ++skillIdx) {
      const HeroSkillState skill = GetHeroSkillState(hero, skillIdx);
      UpdateSkillIcon(panel.At("skill_anim", skillIdx), {skill.skillId, skill.skillLevel, skill.isUnlock});
    }
  }

  /// At the cap the bar stays full, with the numbers of the last level.
  void DrawLevel(const HeroState& hero, int64_t cap, int64_t exp) {
    const bool isAtCap = hero.level >= cap;
    // The row of a level holds the experience needed to reach it, so below the cap the next
    // level's row counts. At level 10 of 20 row 11 is read; at level 20 of 20 row 20 is read, and
    // gathered is set to the same number.
    const int64_t needed = RowOrBlank<ct_hero_level>(hero.heroConfig->quality, hero.level + (isAtCap ? 0 : 1)).exp;
    const int64_t gathered = isAtCap ? needed : exp;
    Panel().Text("lv_label", tr("loc_hero_level_ui", hero.level, cap));
    Panel().Text("exp_label", fmt::format("{}/{}", FormatThousand(gathered), FormatThousand(needed)));
    ShowBar(Panel().At("exp_bar/progress"), gathered, needed);
  }

  void DrawPictureAndButtons(const HeroState& hero) {
    const View panel = Panel();
    // Null for a hero that is not owned, which hides the experience button and its dot.
    const Hero* owned = choice_.Owned();
    panel.Picture("model_picture", GetModelPicture(hero), CommanderTexPool);
    panel.Show("skin_btn", HasHeroSkins(choice_.modelId));
    panel.Show("exp_btn", owned != nullptr);
    panel.Show("exp_btn/red_dot", owned && IsShowHeroUpgradeRedPoint(*owned));
  }

  void DrawOperation(const HeroState& hero) {
    const Operation operation = GetOperation(hero);
    const View button = Panel().At("action_btn");
    button.Show("", operation != None);
    button.Skin("", operation == GotoStage && !IsStageUpOpen() ? "grey_kc1" : "blue_kc1");
    button.Text("btn_label", tr(CaptionKey(operation)));
    // Owned() is dereferenced only after the test for GotoStage, which GetOperation returns only
    // for a state with data. Keep the test first.
    button.Show("red_dot", operation == GotoStage && IsShowHeroStageRedPoint(*choice_.Owned()));
    // GotoBase implies that a next star was found, so the second search has a row to read the
    // level from.
    Panel().Text("hint_label", operation == GotoBase ? tr("loc_goto_base_tips", FindNextStar(hero)->base_level) : "");
  }

  void OperateHero() {
    // Asked again at the press, not remembered from the last draw, as the hero may have changed in
    // between.
    switch (GetOperation(choice_.State())) {
      case GotoBase: return GoToHeadquarters(OwnWindow());
      case GotoStage: return OfferStage(*choice_.Owned());
      case GotoStar: return PushEvent(EVENT_TYPE::e_event_type_hero_goto_star);
      case GotoRecruit: OpenSourceJumpView(SourceKind::Hero, choice_.modelId); return;
      default: return;
    }
  }

  void OfferStage(const Hero& hero) {
    // A symbiotic hero is turned away before the level requirement is looked at, and neither
    // refusal marks the red dot as read.
    if (hero.symbiosis) return Warn("loc_error_hero_in_symbiosis_tips");
    if (!IsStageUpOpen()) return Warn("loc_task_button_unlock_2", GetStageUpLevel());
    // Marked as read before the redraw, because DrawOperation asks the same question to show the
    // dot.
    if (IsShowHeroStageRedPoint(hero)) ReadHeroStageRedPointRead(hero.heroId);
    Redraw();
    OpenWindow(HeroStageParams{.heroId = choice_.heroId});
  }

  void OfferExpItems() {
    const Hero* hero = choice_.Owned();
    if (!hero) return;
    if (hero->symbiosis) return Warn("loc_error_hero_in_symbiosis_tips");
    if (IsOnItsWay<Protocol3401>()) return;  // the popup begins with the hero's level, which is behind until then
    if (IsShowHeroUpgradeRedPoint(*hero)) ReadHeroUpgradeRedPointRead(hero->heroId);
    Redraw();
    // The state is taken anew for the cap test, without the popup's preview.
    const HeroState state = choice_.State();
    if (state.level < GetLevelCap(state)) return expItems_.Open(Panel().At("exp_btn"));
    // At the cap there are two reasons to refuse: a further star could still raise the limit, or
    // there is no star left.
    Warn(FindNextStar(state) ? "loc_hero_level_limited_tips" : "loc_hero_level_max_tips");
  }

  const HeroDetailChoice& choice_;
  // Must stay below choice_, as its initializer reads the hero's id through it and members are
  // initialized in the order of declaration.
  ExpItemPopup expItems_{*this, OwnWindow(), choice_.heroId};
};

}  // namespace

std::shared_ptr<Screen> MakeHeroAttributePage(WindowBase& window, const HeroDetailChoice& choice) {
  return std::make_shared<AttributePage>(window, choice);
}

}  // namespace game
