#include "core/jump_func.h"
#include <utility>
#include "core/among.h"
#include "core/logger.h"
#include "core/row_or_blank.h"
#include "core/scenes.h"
#include "core/tables.h"
#include "core/text/stringutils.h"
#include "core/toast.h"
#include "core/windows.h"
#include "host/data_building.h"
#include "host/data_player.h"
#include "jump_targets.h"
#include "records/events/data_activity.h"
#include "records/player/data_function_unlock.h"
#include "records/worldmap/data_slg_server.h"
#include "screens/shop/bag/window_955_source_jump.h"
#include "shared/guide/guide_focus.h"
#include "tables/ct_hero.h"
#include "tables/ct_item.h"
#include "tables/ct_jump.h"

namespace game {

JumpData& gJumpData = NewRecord<JumpData>(Owner::Login);

namespace {

using host::SCENE_TYPE;

constexpr int64_t none = -1;  // for a link, and for the event and the scene that it needs
constexpr int64_t neverOpenEvent = 0;

bool IsEventOpen(int64_t activityId) {
  return activityId == none || (activityId != neverOpenEvent && GetActivityIsOpen(activityId));
}

/// A battle is left through the loading scene, which alone fetches what the battle has changed on the server.
void JumpToCity() {
  IsInScene(SCENE_TYPE::SCENE_BATTLE) ? ReplaceScene(SCENE_TYPE::SCENE_MAIN_CITY) : EnterMainCityScene();
}

bool EnterSceneOf(const ct_jump& link) {
  switch (static_cast<SCENE_TYPE>(link.scene_id)) {
    case SCENE_TYPE::SCENE_MAIN_CITY: return JumpToCity(), true;
    case SCENE_TYPE::SCENE_WORLD_MAP: return EnterWorldMapScene(), true;
    default: logger::warn("link {} needs scene {}, which no link can enter", link.id, link.scene_id); return false;
  }
}

void JumpToScene(const ct_jump& link) {
  if (link.scene_id == none || IsInScene(static_cast<SCENE_TYPE>(link.scene_id))) return JumpToView(link);
  // The server may refuse the shared map. A link that was left pending then would open its window in another scene.
  if (static_cast<SCENE_TYPE>(link.scene_id) == SCENE_TYPE::SCENE_SLG_UNION) {
    return EnterSLGMap([jumpId = link.id] { JumpToManager(jumpId); });
  }
  // The switch is only asked for, so the scene finds the link when it comes.
  if (EnterSceneOf(link)) gJumpData.jumpId = link.id;
}

/// Rows of ct_hero and ct_item have the same three columns.
template <class Row> std::vector<JumpSource> JumpRebuildCfg(const Row& row) {
  const std::vector<int64_t> links = ParseNumbers(row.access, '|');
  if (links == std::vector{none}) return {};
  const std::vector<int64_t> levels = ParseNumbers(row.apear_level, '|');
  const std::vector<int64_t> marks = ParseNumbers(row.recommend, '|');
  if (levels.size() < links.size() || std::ranges::any_of(links, [](int64_t link) { return link <= 0; })) {
    logger::error("{}: \"{}\" is no list of links for the levels \"{}\"", Row::kTable.name, row.access,
                  row.apear_level);
  }

  std::vector<JumpSource> sources;
  for (size_t index = 0; index < links.size(); ++index) {
    const bool isListed = IsAmong(links[index], sources, &JumpSource::gotoType);
    if (isListed || levels[index] > host::DataPlayer::GetPlayerLevel()) continue;
    sources.push_back({.gotoType = links[index], .isRecommended = index < marks.size() && marks[index] == 1});
  }
  return sources;
}

}  // namespace

void ClearJumpData() { gJumpData = {}; }

const ct_jump* GetJumpCfg(int64_t jumpId) { return Table<ct_jump>().row(jumpId); }

bool CheckJumpIsOpen(int64_t jumpId) {
  if (jumpId == none) return false;
  const ct_jump& link = Table<ct_jump>().at(jumpId);
  if (!IsFuncOpen(link.function_id, /*showTip=*/true)) return false;
  if (IsEventOpen(link.activity_id)) return true;
  Warn("loc_activity_not_open");
  return false;
}

void JumpToManager(int64_t jumpId) {
  // A link is pending only while its scene is on the way, so one that is refused or raises leaves nothing behind.
  const bool wasPending = std::exchange(gJumpData.jumpId, none) == jumpId;
  if (!CheckJumpIsOpen(jumpId)) return;
  const ct_jump& link = Table<ct_jump>().at(jumpId);
  wasPending ? JumpToView(link) : JumpToScene(link);
}

void JumpToManager() { JumpToManager(gJumpData.jumpId); }

void JumpToBuild(int64_t buildingModelId) {
  EnterMainCityScene();
  if (host::DataBuilding::GetBuildingNum(buildingModelId) > 0) return FocusOneBuilding(buildingModelId);
  PushEvent(EVENT_TYPE::e_event_type_task_focus_building_list_button);
}

std::vector<JumpSource> GetJumpRebuildByType(SourceKind kind, int64_t id) {
  return kind == SourceKind::Hero ? JumpRebuildCfg(RowOrBlank<ct_hero>(id)) : JumpRebuildCfg(RowOrBlank<ct_item>(id));
}

bool OpenSourceJumpView(SourceKind kind, int64_t id) {
  if (GetJumpRebuildByType(kind, id).empty()) return false;
  OpenWindow(SourceJumpParams{.cfgType = kind, .id = id});
  return true;
}

}  // namespace game
