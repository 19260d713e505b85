/*
 * Lets the player pick a level for one kind of search target, shows what that level yields and
 * sends the search. The buttons and the knob all go through SetLevel, which stores the level for
 * the next opening and redraws. The highest level comes from table rows compared with the server
 * day or the headquarters level, and is worked out again when the day of the next opening arrives.
 * The answer to a search is handled by a free function, as the window may be gone by then.
 */
#include "screens/worldmap/targets/window_639_slg_search_detail.h"
#include "core/rounding.h"
#include "core/scenes.h"
#include "core/settings.h"
#include "core/tables.h"
#include "core/text/localization.h"
#include "core/text/stringutils.h"
#include "core/timeutils.h"
#include "host/data_building.h"
#include "records/player/data_player.h"
#include "records/player/server_day.h"
#include "records/worldmap/data_slg_server.h"
#include "screens/worldmap/slg_openers.h"
#include "shared/icons/reward_icons.h"
#include "tables/ct_slg_monster.h"
#include "tables/ct_slg_monster_assemble.h"
#include "tables/ct_slg_resource.h"
#include "tables/ct_slg_resource_queue.h"
#include "ui/drag.h"
#include "ui/map_popup.h"

namespace game {
namespace {

constexpr KnobLayout knob{.button = "tuodong", .knob = "slider_anim", .fill = "exp_progress", .track = 110};

/// The levels that the player can search for.
struct Reach {
  int64_t maxLevel = 1;
  std::optional<int64_t> nextOpening = {};  // what the level after that needs
};

/// The rows come by their levels, and each needs the player to have come so far.
template <class Row> Reach GetReach(RowList<Row> rows, int64_t Row::* needed, int64_t reached) {
  Reach reach;
  for (const Row* row : rows) {
    // The first row out of reach ends the walk, so the rows have to ascend. With levels 1, 2 and 3
    // that need days 1, 3 and 7, day 4 gives a highest level of 2 and a next opening of 7.
    if (row->*needed > reached) return {reach.maxLevel, row->*needed};
    // Never below 1, because ShareOf divides by it.
    reach.maxLevel = std::max<int64_t>(row->level, 1);
  }
  // Every row was within reach, so nothing is left to wait for. An empty list also ends here, with
  // level 1.
  return reach;
}

// Takes the rows whose map is 1, by level, as GetReach needs them.
template <class Monster> RowList<Monster> GetMonsters() {
  constexpr int64_t searchable = 1;
  return Table<Monster>().rows(&Monster::map, searchable, &Monster::level);
}

RowList<ct_slg_resource> GetResources(int64_t resource) {
  return Table<ct_slg_resource>().rows(&ct_slg_resource::resource, resource, &ct_slg_resource::level);
}

/// Only monsters open by the day, so only theirs has a next opening to wait for.
Reach GetMaxLevel(int64_t kind) {
  if (const auto resource = GetSearchedResource(kind)) {
    // Here the next opening would be a headquarters level. It is dropped, or OnSecond and OnUpdate
    // would take it for a server day.
    return {
        GetReach(GetResources(*resource), &ct_slg_resource::unlock, host::DataBuilding::GetPlayerHQLevel()).maxLevel};
  }
  const int64_t day = gPlayerData.zoneDay;
  // Whatever is neither a resource nor Monster falls to the assemble table. GetRewards has to
  // split the kinds in the same way, or the levels and the rewards would come from different
  // tables.
  return kind == SLGSearchType::Monster
             ? GetReach(GetMonsters<ct_slg_monster>(), &ct_slg_monster::day, day)
             : GetReach(GetMonsters<ct_slg_monster_assemble>(), &ct_slg_monster_assemble::day, day);
}

// Null if no row has this level, which can happen because a stored level is not held to the table.
template <class Row> const Row* FindLevel(RowList<Row> rows, int64_t level) {
  const auto found = std::ranges::find(rows, level, &Row::level);
  return found == rows.end() ? nullptr : *found;
}

template <class Monster> std::vector<RewardEntry> GetMonsterRewards(int64_t level) {
  const Monster* monster = FindLevel(GetMonsters<Monster>(), level);
  return ParseRewardList(monster ? monster->reward : "");
}

/// What one gathering brings, which grows with the number of gather slots.
std::vector<RewardEntry> GetYield(int64_t resource, int64_t level) {
  const ct_slg_resource* field = FindLevel(GetResources(resource), level);
  if (!field) return {};
  const ct_slg_resource_queue* slots = Table<ct_slg_resource_queue>().row(gSLGData.slgGatherQueue.limit);
  // Rounded only after the multiplication: a speed of 25 with a factor of 1.5 gives 37. Without a
  // row for the slots the factor is 1.
  return {{resource, static_cast<int64_t>(RoundDown(field->speed * (slots ? slots->speed : 1)))}};
}

std::vector<RewardEntry> GetRewards(int64_t kind, int64_t level) {
  if (const auto resource = GetSearchedResource(kind)) return GetYield(*resource, level);
  return kind == SLGSearchType::Monster ? GetMonsterRewards<ct_slg_monster>(level)
                                        : GetMonsterRewards<ct_slg_monster_assemble>(level);
}

/// The player may have closed the search meanwhile, or left the map.
void ShowFound(const MapTile& tile) {
  EndIfTooLate("show what was found");
  if (!IsInScene(host::SCENE_TYPE::SCENE_SLG_UNION)) return;
  MoveSLGCameraToTile({.tile = tile, .moveTime = 500ms});
  PushEvent(SlgFoundTile{tile.x, tile.y});
  // Only the closing depends on the search still being shown; the camera has moved to the tile in
  // any case.
  if (IsWindowShow(WindowId::SLGSearchHud)) CloseSLGSearchView();
}

class WindowSLGSearchDetail final : public MapPopup<SLGSearchDetailParams> {
 public:
  WindowSLGSearchDetail() : MapPopup("slg_popup_search_details.ani") {
    SetZOrderLayer(2);
    Text("search_anim/btn_label", tr("loc_slg_searcher_desc_3"));
    Text("reward_label", tr("loc_slg_searcher_desc_1"));
    OnButton("jian", [this] { SetLevel(std::max<int64_t>(level_ - 1, 1)); });
    OnButton("jia", [this] { RaiseLevel(); });
    // ShowFound holds nothing of this window, so the answer may come after it has closed.
    OnButton("sousuo", [this] { RequestSLGSearch(params.searchType, level_, ShowFound); });
    OnKnobDrag(*this, knob, [this](double share) { PullKnob(share); });
  }

 private:
  void OnOpen() override {
    // Not cut to the highest level: a stored 12 stays 12 even if only 8 can be reached now.
    level_ = Settings::getInteger(LevelKey(), 1);
    reach_ = GetMaxLevel(params.searchType);
    // A knob position from an earlier opening would otherwise hide the share of the level just
    // loaded.
    pulledTo_.reset();
    UpdatePos();
  }

  void UpdatePos() {
    constexpr double aboveIcon = 30, width = 190, height = 180;
    const Offset centre = GetScreenCenter();
    // Turns a place seen from the screen's corner into one seen from its centre. An icon at 300,
    // 100 on a screen with its centre at 480, 320 puts the foot at -180, -190.
    const Offset foot{params.pos.x - centre.x, params.pos.y + aboveIcon - centre.y};
    Place("", foot);
    // The popup stands on its foot, so the middle of the box lies half a height above it.
    SetClickBoundBoxSizeCenter(width, height, {foot.x, foot.y + height / 2});
  }

  void UpdateUI() override {
    Text("lv_label", tr("loc_elite_equip_level", level_));
    // While the player has pulled the knob, its own place counts; otherwise it stands at the share
    // of the level.
    ShowKnob(*this, knob, pulledTo_.value_or(ShareOf(level_)));
    ShowRewardStrip(*this, "slider_reward", GetRewards(params.searchType, level_),
                    {.iconWidth = 35, .icon = "btn_package_prop_scaling7.ani"});
    // Fills in the countdown at once instead of leaving it for the next second.
    OnSecond();
  }

  void OnSecond() override {
    FollowServerDay();  // the HUD, which counts the days, is closed
    Show("time_label", reach_.nextOpening.has_value());
    if (!reach_.nextOpening) return;
    // The rest of the current day is counted apart, hence the 1. For an opening on day 10 while it
    // is day 7, two whole days are added to the end of today.
    const std::chrono::days wholeDays(*reach_.nextOpening - gPlayerData.zoneDay - 1);
    const seconds left = timeutils::GetTimeLeft(timeutils::GetSpanDayTimeStamp(timeutils::Now()) + wholeDays);
    Text("time_label", tr("loc_slg_searcher_desc_2", timeutils::FormatDaysAndTime(left)));
  }

  void OnUpdate(double) override {
    // Without an opening to wait for, or before its day, there is nothing to do in a frame.
    if (!reach_.nextOpening || gPlayerData.zoneDay < *reach_.nextOpening) return;
    reach_ = GetMaxLevel(params.searchType);
    // Goes up by one from wherever the level stands: a player at 5 of 5 gets 6 when it opens, one
    // at 3 gets 4. The new reach names a later day or none, so this happens once for each opening.
    RaiseLevel();
  }

  // A stored level above the highest comes down to it: from 12 with a highest of 8, plus leads to
  // 8, while minus leads to 11.
  void RaiseLevel() { SetLevel(level_ < reach_.maxLevel ? level_ + 1 : reach_.maxLevel); }

  void PullKnob(double share) {
    share = std::max(share, ShareOf(1));
    // With a highest level of 8, a share of 0.45 is 3.6 and gives level 3. The outer limit holds 1
    // even if the product for the first level comes out just below it.
    SetLevel(std::max<int64_t>(static_cast<int64_t>(RoundDown(share * static_cast<double>(reach_.maxLevel))), 1));
    // Has to follow SetLevel, which clears it.
    pulledTo_ = share;
  }

  void SetLevel(int64_t level) {
    // The settings are written only on a real change, as a drag calls this again and again with
    // the same level.
    if (level != level_) Settings::setInteger(LevelKey(), level);
    level_ = level;
    pulledTo_.reset();
    Redraw();
  }

  // Above 1 for a stored level above the highest: 12 of 8 gives 1.5.
  double ShareOf(int64_t level) const { return static_cast<double>(level) / static_cast<double>(reach_.maxLevel); }
  std::string LevelKey() const { return fmt::format("{}_{}", PlayerKey("SearchType_"), params.searchType); }

  int64_t level_ = 1;  // as it was stored, also above the highest
  Reach reach_;
  std::optional<double> pulledTo_;  // the knob stays where the finger has left it, between two levels
};

}  // namespace
REGISTER_WINDOW(SLGSearchDetail, WindowSLGSearchDetail);

}  // namespace game
