/*
 * Draws a troop's attributes into the formation window and shows, beside a pressed attribute, a
 * tip that splits it by source. Both paths turn the troop's props into Figure values, a base and a
 * bonus under a text key. The boxes print sums over the sources, while the tip adds a row for each
 * source it is given. Nothing is kept between calls, so the caller draws again when the props
 * change.
 */
#include "screens/worldmap/marches/window_623_attributes.h"
#include "core/text/localization.h"
#include "host/globle_func.h"
#include "records/worldmap/data_slg.h"
#include "ui/tip.h"

namespace game {
namespace {

using host::GlobleFunc::FormatThousand;

/// An attribute, or the share of it that one source gives.
struct Figure {
  const char* nameKey;
  int64_t base;
  // Stays zero for a figure that has no bonus part, such as power.
  int64_t bonus = 0;
};

void DrawBox(const View& box, std::string_view skin, const Figure& figure) {
  box.Skin("", skin);
  box.Text("name_label", tr(figure.nameKey));
  // A base of 500 with a bonus of 30 reads 500 and then +30 in the tag's colour; with a bonus of 0
  // only the 500 is seen.
  const std::string bonus = figure.bonus > 0 ? "+" + FormatThousand(figure.bonus) : "";
  box.Text("number_label", FormatThousand(figure.base) + "{C=#83F735}" + bonus);
}

std::vector<Figure> ByFighters(const SLGTroopPropParts& base, const SLGTroopPropParts& bonus) {
  return {{"loc_commander", base.hero, bonus.hero},
          {"loc_army", base.soldier, bonus.soldier},
          {"loc_elite_army", base.elite, bonus.elite}};
}

void DrawSource(const View& row, const Figure& source) {
  row.Text("name_label", tr(source.nameKey));
  row.Text("number_label", FormatThousand(source.base + source.bonus));
  row.Text("base_label", tr("loc_hero_base_attribute"));
  row.Text("base_number_label", FormatThousand(source.base));
  row.Text("add_label", tr("loc_hero_add_attribute"));
  row.Text("add_number_label", FormatThousand(source.bonus));
}

void ShowSources(Offset point, const char* titleKey, const std::vector<Figure>& sources) {
  constexpr double rowHeight = 48, lowestRow = 26;
  const Tip tip("slg_tips_attribute_add_army_arraying.ani");
  const Size bare = tip.SizeOf("tips_bg");
  // Three sources give 3 * 48 = 144. The rows then start from 26 + 144 = 170 and land at 122, 74
  // and 26, so the last source sits at lowestRow whatever their number.
  const double growth = rowHeight * static_cast<double>(sources.size());
  tip.Height("tips_bg", bare.height + growth);
  tip.Text("attribute_label", tr(titleKey));
  tip.Move("attribute_label", {0, growth});
  for (double y = lowestRow + growth; const Figure& source : sources) {
    const View row = tip.Add("", "slg_tips_attribute_add_army_arraying_res.ani");
    row.Place("", {0, y -= rowHeight});
    DrawSource(row, source);
  }
  tip.ShowAt(KeepOnScreen(point, {.left = bare.width, .below = bare.height}), {.tipsBg = "tips_bg"});
}

}  // namespace

void DrawSLGTroopAttributes(const View& window, const SLGTroopProps& props) {
  // These numbers are places in the window, not values of SLGTroopAttribute: speed is box 4 here
  // but 5 in the enum, and hit points have no box.
  const auto box = [&](int64_t number) { return window.At("attribute_anim", number); };
  DrawBox(box(1), "damage", {"loc_slg_attack", SumOf(*props.atkBase), SumOf(*props.atkAdd)});
  DrawBox(box(2), "shield", {"loc_slg_sheild", SumOf(*props.defBase), SumOf(*props.defAdd)});
  DrawBox(box(3), "fighting", {"loc_slg_power", props.power});
  DrawBox(box(4), "speed", {"loc_slg_march_speed", SumOf(*props.speedBase), SumOf(*props.speedAdd)});
}

void ShowSLGTroopAttributeTip(const View& button, SLGTroopAttribute attribute, const SLGTroopProps& props) {
  using enum SLGTroopAttribute;
  const Offset point = button.OnScreen("", {0, attribute == Hp ? 30.0 : 24.0});
  switch (attribute) {
    case Hp: return ShowSources(point, "loc_slg_hp", ByFighters(*props.hpBase, *props.hpAdd));
    case Attack: return ShowSources(point, "loc_slg_attack", ByFighters(*props.atkBase, *props.atkAdd));
    case Shield:
      return ShowSources(point, "loc_slg_sheild",
                         {{"loc_task_content_para_2", props.defBase->build, props.defAdd->build}});
    case Speed:
      return ShowSources(point, "loc_slg_march_speed", {{"loc_union", props.speedBase->alli, props.speedAdd->alli}});
    case Power: return;
  }
}

}  // namespace game
