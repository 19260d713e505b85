/// A hero's five numbers, and what its health and its damage per second are made of.
#include "core/enums.h"
#include "core/rounding.h"
#include "core/text/localization.h"
#include "host/data_army.h"
#include "host/enums.h"
#include "records/events/data_activity_welfare.h"
#include "records/heroes/data_hero_handbook.h"
#include "records/heroes/data_hero_skin.h"
#include "records/heroes/hero_bonus.h"
#include "records/player/data_attribute_buff.h"
#include "records/player/data_function_unlock.h"
#include "shared/heroes/hero_tips.h"
#include "shared/tips/tip_layouts.h"
#include "shared/tips/tips.h"

namespace game {
namespace {

/// Both tips hang to the lower left of their point.
void ShowHanging(const Tip& tip, Offset point, int levels) {
  // The board is measured here, so its height must be final before this is called.
  const Size size = tip.SizeOf("tips_bg");
  tip.ShowAt(KeepOnScreen(point, {.left = size.width, .below = size.height}), {.levels = levels});
}

// The breakdown

/// The animation of a line, with the labels that it shows.
struct LineKind {
  std::string_view animation, titleLabel, numberLabel;
};
// The empty number label of a heading tells Draw to write no number.
constexpr LineKind heading{"title", "title_label", ""}, sum{"name", "name_label", "number_label"},
    part{"add", "add_name", "add_number"};

struct Line {
  LineKind kind;
  std::string_view key;
  double value = 0;
  bool isShown = true;
};
using Lines = std::vector<Line>;

/// What the hero has by itself. Its friendships are in the sum, but have no line.
Lines PrepareHeroAttrTips(const ct_hero& model, std::string_view title, const HeroValue& value) {
  // The last three lines depend on what the model has or the player has opened, not on the value,
  // so a line that is shown may read 0.
  return {{heading, title},
          {sum, "loc_hero_base_attribute", value.total},
          {part, "loc_level", value.level},
          {part, "loc_collection_addition_star", value.star},
          {part, "loc_collection_addition_stage", value.stage},
          {part, "loc_hero_waken", value.awake, model.is_awake == 1},
          {part, "loc_hero_skin", value.skin, HasHeroSkins(model.hero_id)},
          {part, "loc_function_name_hero_equipment", value.equip, IsFuncOpen(FUNC_UNLOCK_TYPE::heroEquip)}};
}

// The parts are worked out from the health total without these extras, and one whose bonus is zero
// is hidden. The sum comes from GetHeroExtraHpValue and is not added up from the lines below it.
Lines ExtraHpLines(const HeroState& hero) {
  const double hp = GetHeroHpValue(hero).total;
  const double handbook = GetHeroCollectionAddHpPro(), skins = GetCitySkinAddHpPro();
  const double vip = GetVipBuffValue(hp, host::ENUM_BUFFER_TYPE::BUFFER_TYPE_MAX_Hp_Up, GetVipLevel());
  return {{sum, "loc_hero_add_attribute", static_cast<double>(GetHeroExtraHpValue(hero))},
          {part, "loc_hero_collection", PercentOf(hp, handbook), handbook > 0},
          {part, "loc_player_skin", PercentOf(hp, skins), skins > 0},
          {part, "loc_vip", vip, vip > 0}};
}

// Collection and skin come ready from the extra value. The VIP part is worked out on the base
// attack instead, so it has to pass through AtkChangeToSecondAtk to stand beside them; whether it
// is shown is decided before that conversion.
Lines ExtraDamageLines(const HeroState& hero) {
  const HeroExtraAttack extra = GetHeroExtraSecondAtkValue(hero);
  const double attack = GetHeroBaseAttack(hero).total;
  const double vip = GetVipBuffValue(attack, host::ENUM_BUFFER_TYPE::BUFFER_TYPE_Attack_Up, GetVipLevel());
  return {{sum, "loc_hero_add_attribute", static_cast<double>(extra.total)},
          {part, "loc_hero_collection", static_cast<double>(extra.collection), GetHeroCollectionAddAtkPro() > 0},
          {part, "loc_player_skin", static_cast<double>(extra.skin), GetHeroSkinAddAtkPro() > 0},
          {part, "loc_vip", static_cast<double>(AtkChangeToSecondAtk(*hero.heroConfig, vip)), vip > 0}};
}

/// A tip that grows with its lines.
class Breakdown {
 public:
  // Rows stand from top to bottom in the order of the calls, and the skin applies to the whole
  // batch. A hidden line gets no row, so it leaves no gap.
  void Add(std::string_view skin, const Lines& lines) {
    for (const Line& line : lines) {
      if (line.isShown) Draw(rows_.emplace_back(tip_.Add("slider", TipLayout::BreakdownLine)), skin, line);
    }
  }

  // With three rows y starts at 18 * 2 = 36: the board grows by 36 and the rows stand at 32, 14
  // and -4. The last row thus ends at lowestLine whatever their number, and a single row adds no
  // height. The growth is added to the current height, so call this once, after the last Add.
  void Show(Offset point) const {
    constexpr double lineHeight = 18, lowestLine = -4;
    double y = lineHeight * (std::ssize(rows_) - 1);
    tip_.Height("tips_bg", tip_.SizeOf("tips_bg").height + y);
    for (const View& row : rows_) {
      row.Place("", {0, lowestLine + y});
      y -= lineHeight;
    }
    ShowHanging(tip_, point, /*levels=*/2);
  }

 private:
  static void Draw(const View& row, std::string_view skin, const Line& line) {
    row.Text(line.kind.titleLabel, tr(line.key));
    if (!line.kind.numberLabel.empty()) row.Text(line.kind.numberLabel, static_cast<int64_t>(RoundDown(line.value)));
    row.Skin("", skin);
    row.Play("", line.kind.animation);
  }

  const Tip tip_{TipLayout::Breakdown};
  std::vector<View> rows_;
};

// The five numbers

/// Their places in the panel, which are the ids of their buttons, too.
namespace Number {
// Interval must stay the highest, as ShowHeroAttrDetailTips also passes it as the number of
// buttons.
constexpr int64_t Hp = 1, Damage = 2, Speed = 3, Range = 4, Interval = 5;
}

void DrawNumbers(const View& tip, const HeroState& hero) {
  // An extra of 0 is written as "+0", while an absent one leaves nothing after the value: "120"
  // with an extra of 15 gives "120{C=#83f735}+15".
  const auto draw = [&](int64_t number, std::string_view key, std::string_view value, std::optional<int64_t> extra) {
    const View line = tip.At("attr", number);
    line.Text("name_label", tr(key));
    line.Text("addition_label", fmt::format("{}{{C=#83f735}}{}", value, extra ? fmt::format("+{}", *extra) : ""));
  };
  const ct_hero& model = *hero.heroConfig;
  draw(Number::Hp, "loc_hero_hp", TextOf(GetHeroHpValue(hero).total), GetHeroExtraHpValue(hero));
  draw(Number::Damage, "loc_hero_dps", TextOf(GetHeroSecondAtkValue(hero).total),
       GetHeroExtraSecondAtkValue(hero).total);
  draw(Number::Speed, "loc_hero_speed", host::DataArmy::GetSpeedStr(model.speed), {});
  draw(Number::Range, "loc_hero_range", host::DataArmy::GetGunRangeStr(model.range_max), {});
  draw(Number::Interval, "loc_hero_atk_cd", TextOf(model.true_cd), {});
}

// Health and damage open a breakdown, the other three a plain description. Both stand beside the
// tapped line with the same offset, and an unknown number opens nothing.
void ExplainNumber(const View& line, int64_t number, const HeroState& hero) {
  constexpr Offset offset{-77, 10};
  const auto describe = [&](std::string_view key) {
    ShowDescTips(line, {.desc = tr(key), .bgWidth = 208, .bgAnchorPoint = Offset{1, 1}, .offsetPos = offset});
  };
  switch (number) {
    case Number::Hp: return ShowHeroAttrTips(line, hero, HeroAttribute::Hp, offset);
    case Number::Damage: return ShowHeroAttrTips(line, hero, HeroAttribute::Attack, offset);
    case Number::Speed: return describe("loc_hero_speed_tips");
    case Number::Range: return describe("loc_hero_range_tips");
    case Number::Interval: return describe("loc_hero_atk_cd_tips");
  }
}

}  // namespace

void ShowHeroAttrDetailTips(const View& parent, const HeroState& hero, Offset offsetPos) {
  if (!hero.heroConfig) return;
  const Tip tip("tips_attribute_specifics_hero.ani");
  tip.Text("attribute_label", tr("loc_hero_attribute_info"));
  DrawNumbers(tip, hero);
  // The roster may change while the tip is open, so it keeps a record of its own.
  const auto record = hero.heroData ? std::make_shared<const HeroRecord>(*hero.heroData) : nullptr;
  // The copied state would still point at the caller's record, so its pointer is moved to the
  // copy. A hero without a record keeps a null one. The config is not copied: it must outlive the
  // tip.
  HeroState kept = hero;
  kept.heroData = record.get();
  tip.OnButton("shuxing", {.count = Number::Interval, .node = "attr"},
               [view = View(tip), record, kept](const Button& button) {
                 ExplainNumber(view.At("attr", button.id), button.id, kept);
               });
  ShowHanging(tip, parent.OnScreen("", offsetPos), /*levels=*/1);
}

// Whatever is not HeroAttribute::Hp is explained as damage per second. White lines are what the
// hero has by itself, green ones what the player's other bonuses add. Without a config no tip is
// made.
void ShowHeroAttrTips(const View& parent, const HeroState& hero, int64_t attributeId, Offset offsetPos) {
  if (!hero.heroConfig) return;
  Breakdown breakdown;
  if (attributeId == HeroAttribute::Hp) {
    breakdown.Add("white", PrepareHeroAttrTips(*hero.heroConfig, "loc_hero_hp", GetHeroHpValue(hero)));
    breakdown.Add("green", ExtraHpLines(hero));
  } else {
    breakdown.Add("white", PrepareHeroAttrTips(*hero.heroConfig, "loc_hero_dps", GetHeroSecondAtkValue(hero)));
    breakdown.Add("green", ExtraDamageLines(hero));
  }
  // Comes after both batches, since the height and the place of each row depend on the final
  // number of rows.
  breakdown.Show(parent.OnScreen("", offsetPos));
}

}  // namespace game
