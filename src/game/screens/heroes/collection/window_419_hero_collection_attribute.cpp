/*
 * Fills a popup with the bonuses that the hero collection grants now and those its next step would
 * grant. UpdateUI builds a new row list on each run: the stars first, then the awakenings, both as
 * a present block followed by a next block where there is one. The builders only append rows. The
 * text is worked out at once, but a row is drawn later by its closure, which holds its own copy of
 * the strings it shows.
 */
#include "core/config_data_model.h"
#include "core/tables.h"
#include "core/text/localization.h"
#include "core/text/stringutils.h"
#include "records/heroes/data_hero_handbook.h"
#include "tables/ct_hero.h"
#include "tables/ct_hero_handbook.h"
#include "ui/lists/mixed_list.h"
#include "ui/window.h"

namespace game {
namespace {

using Rows = std::vector<MixedRow>;

/// Rows of ct_hero_config, each with what one claimed awakening gives.
constexpr int64_t levelCapRow = 15, stageCapRow = 16, firstBonusRow = 17, lastBonusRow = 22;

// Pairs a bonus type, as the config rows give it, with the text key of its line. A type that is
// missing here gets no line in the list.
constexpr struct {
  int64_t type;
  const char* name;
} awakeningBonuses[] = {{1006, "loc_guild_tech_building_atk"}, {1007, "loc_guild_tech_building_hp"},
                        {1008, "loc_guild_tech_army_atk"},     {1009, "loc_guild_tech_army_hp"},
                        {1030, "loc_elite_equip_1030"},        {1031, "loc_elite_equip_1031"}};

void AddTitle(Rows& rows, std::string heading, bool isNext) {
  rows.push_back({"add_attribute_title_illustrated_handbook_res.ani", 26, [heading, isNext](const Row& row) {
                    row.Text("add_name_label", heading);
                    row.Text("attribute_name_label",
                             tr(isNext ? "loc_collection_addition_next" : "loc_collection_addition_now"));
                  }});
}

// The row keeps the bare pointer in name and reads it when drawn, so it must outlive the list, as
// the string literals passed here do.
void AddValue(Rows& rows, const char* name, std::string value) {
  rows.push_back({"add_attribute_illustrated_handbook_res.ani", 18, [name, value](const Row& row) {
                    row.Text("name_label", tr(name));
                    row.Text("attribute_label", value);
                  }});
}

// The number is already a percentage and isn't scaled: 12.5 becomes 12.50%.
void AddPercent(Rows& rows, const char* name, double percent) { AddValue(rows, name, fmt::format("{:.2f}%", percent)); }

/// The next step names only what it gives.
void AddStarStep(Rows& rows, const ct_hero_handbook& step, bool isNext) {
  AddTitle(rows, tr("loc_collection_addition_effect", step.star_level), isNext);
  // A present bonus of zero still gets its line, as 0.00%.
  if (!isNext || step.hp_addition > 0) AddPercent(rows, "loc_collection_all_hero_hp_addition", step.hp_addition);
  if (!isNext || step.atk_addition > 0) AddPercent(rows, "loc_collection_all_hero_dps_addition", step.atk_addition);
}

void AddStars(Rows& rows) {
  const auto steps = Table<ct_hero_handbook>().rows(&ct_hero_handbook::star_level, GetCurHeroCollectionStarNum());
  // Without a row for the present number of stars, the next step is left out as well.
  if (steps.empty()) return;
  AddStarStep(rows, *steps.front(), /*isNext=*/false);
  // The next step is the row with the following id, so the table must number its steps without
  // gaps. After the last one there is no such row and no next block.
  if (const auto* next = Table<ct_hero_handbook>().row(steps.front()->id + 1))
    AddStarStep(rows, *next, /*isNext=*/true);
}

void AddAwakeningStep(Rows& rows, int64_t count, bool isNext) {
  AddTitle(rows, tr("loc_collection_addition_awake", count), isNext);
  // The config holds the gain of one awakening, so the total is a product: a gain of 5 with 3
  // awakenings shows 15.
  AddValue(rows, "loc_collection_hero_level_limited", TextOf(ToCount(GetHeroCommonCfg(levelCapRow)) * count));
  AddValue(rows, "loc_collection_hero_stage_limited", TextOf(ToCount(GetHeroCommonCfg(stageCapRow)) * count));
  for (int64_t row = firstBonusRow; row <= lastBonusRow; ++row) {
    const std::vector<std::string> bonus = GetHeroCommonCfgList(row);  // its type and its percentage
    for (const auto& [type, name] : awakeningBonuses) {
      // With type 1006, a percentage of 1.5 and 4 awakenings, this adds a 6.00% line under the
      // first name of the table.
      if (type == ToNumber(bonus.front())) AddPercent(rows, name, ToReal(bonus.at(1)) * static_cast<double>(count));
    }
  }
}

void AddAwakenings(Rows& rows) {
  const int64_t count = GetHeroCollectionAwakeCount();
  if (count == 0) return;
  AddAwakeningStep(rows, count, /*isNext=*/false);
  // The count of heroes that can awaken is the ceiling. Once it is reached, the present block
  // stands alone.
  if (count < std::ssize(Table<ct_hero>().rows(&ct_hero::is_awake, 1)))
    AddAwakeningStep(rows, count + 1, /*isNext=*/true);
}

/// What the handbook's stars and awakenings give now, and with the next of each.
class WindowHeroCollectionAttribute final : public WindowBase {
 public:
  WindowHeroCollectionAttribute() : WindowBase("popup_add_attribute_illustrated_handbook.ani") {
    SetNeedMask(true);
    SetCloseableMask(true);
    Title("loc_collection_addition_overview");
    Text("specifics_anim/btn_label", tr("loc_hero_info"));
    ClosesOn("guanbi");
    OnButton("xiangqing", [] { OpenWindow(WindowId::HeroCollectionStar); });
  }

 private:
  void UpdateUI() override {
    Rows rows;
    AddStars(rows);
    AddAwakenings(rows);
    list_.Show(std::move(rows));
  }

  MixedList list_{*this, "slider"};
};

}  // namespace
REGISTER_WINDOW(HeroCollectionAttribute, WindowHeroCollectionAttribute);

}  // namespace game
