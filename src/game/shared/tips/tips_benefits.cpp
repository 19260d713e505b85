/// The defence bonus of the alliance war: the level that the alliance has, and what the next one takes.
#include "core/tables.h"
#include "core/text/localization.h"
#include "records/alliance/data_corps_battle.h"
#include "shared/tips/tips.h"
#include "tables/ct_corps_war_addition.h"

namespace game {
namespace {

constexpr int64_t topLevel = 3;
constexpr std::string_view grey = "{C=#A4A4A4}", green = "{C=#84E662}", red = "{C=#FE465B}";

std::string NameOf(int64_t level) { return tr(fmt::format("loc_corps_war_buff_name_level{}", level)); }

std::string ConditionOf(int64_t level) {
  return tr("loc_corps_war_buff_active_request", gCorpsBattleData.mineAlliance.preparedPoints,
            Table<ct_corps_war_addition>().at(level).pos_need);
}

std::string EffectOf(int64_t level) {
  return tr("loc_corps_war_buff_active_effection", Table<ct_corps_war_addition>().at(level).addition);
}

std::string HeadingOf(int64_t level) {
  if (level == 0) return fmt::format("{} {}{}", NameOf(1), grey, tr("loc_corps_war_buff_unactivated2"));
  if (level == topLevel) return fmt::format("{}{} {}{}", red, NameOf(level), green, tr("loc_corps_war_buff_maxlevel2"));
  return fmt::format("{} {}{}", NameOf(level), green, tr("loc_corps_war_buff_activated"));
}

void DrawNextLevel(const View& tip, int64_t next) {
  tip.Text("condition_label",
           fmt::format("{} {}{{N}}{}", NameOf(next), tr("loc_corps_war_buff_upgradeable2"), ConditionOf(next)));
  tip.Text("upgrade_lable", EffectOf(next));
}

}  // namespace

void ShowBenefitsTips(const View& parent, Offset offsetPos) {
  const int64_t level = GetBenefitsLevel();
  const Tip tip("tips_defense_attribute_corps_battle.ani");
  tip.Text("name_label", HeadingOf(level));
  tip.Text("result_label", EffectOf(std::max<int64_t>(level, 1)));
  if (level == 0) {
    tip.Skin("", "unlocked");
    tip.Text("condition_label", ConditionOf(1));
  } else if (level < topLevel && gCorpsBattleData.stage == CorpsBattleStage::Prepare) {
    tip.Skin("", "upgrade");
    DrawNextLevel(tip, level + 1);
  } else {
    tip.Skin("", "max");
  }
  tip.ShowBeside(parent, {.offsetPos = offsetPos, .levels = 1});
}

}  // namespace game
