#include <utility>
#include "core/scenes.h"
#include "core/tables.h"
#include "host/data_player.h"
#include "records/alliance/data_corps_rally.h"
#include "records/arena/data_hero_arena.h"
#include "records/battle/data_battle.h"
#include "records/player/data_function_unlock.h"
#include "records/player/data_login.h"
#include "records/player/data_player.h"
#include "records/player/data_prompt.h"
#include "records/tasks/data_task.h"
#include "screens/alliance/rally/windows_rally.h"
#include "screens/arena/season/season_openers.h"
#include "screens/events/activity_openers.h"
#include "screens/hud/player/window_900_player_info_hud_parts.h"
#include "screens/player/progress/window_907_function_unlock.h"
#include "tables/ct_function_unlock.h"
#include "ui/timer.h"

namespace game {
namespace {

// The steps of the queue. One that answers true ends the run; the closing of its popup asks for the next.

bool Offer(void (*open)(bool isForced, Action onOpened)) {
  bool hasOpened = false;
  open(/*isForced=*/false, [&] { hasOpened = true; });
  return hasOpened;
}

bool AnnounceFunction() {
  if (gPlayerData.funcUnlockNew.empty()) return false;
  const FunctionUnlockParams function{.funcUnlock = gPlayerData.funcUnlockNew.front()};
  gPlayerData.funcUnlockNew.pop_front();
  OpenWindow(function);
  return true;
}

bool AnnounceRallyPoint() {
  const ZULGvePoint* point = GetNotLookedRallyPointData();
  if (point) OpenWindow(CorpsGVEFindParams{.pointId = point->pointId});
  return point != nullptr;
}

bool AnnounceArenaGroup() {
  if (host::DataPlayer::IsInGuideStatus() || gHeroArenaData.newGroupInfo.server.size() < 2) return false;
  OpenWindow(WindowId::HeroArenaGoto);
  return true;
}

bool ListAttacks() {
  if (!gBattleData.showPvpAttackedListUI || host::DataPlayer::IsInGuideStatus()) return false;
  gBattleData.showPvpAttackedListUI = false;
  OpenPvpAttackedListUI();
  return true;
}

/// A player who may be asked at all is offered nothing after it, whether it is time to ask him or not.
bool AskForRating() {
  OpenPlayerComment(IsInScene(host::SCENE_TYPE::SCENE_WORLD_MAP) ? CommentStage::OnWorldMap : CommentStage::InCity);
  return IsPlayerCommentAllowed();
}

/// Once in each login. An icon of the HUD leads there until the reward is claimed.
bool OfferRegistrationReward() {
  if (!gPromptData.offersAppointmentReward || host::DataPlayer::IsInGuideStatus()) return false;
  return std::exchange(gLoginData.appointmentIsOpen, false) && OpenAppointmentView();
}

/// Whether the first building of that model has unlocked any.
bool QueueFunctionsOfBuilding(int64_t modelId) {
  const size_t before = gPlayerData.funcUnlockNew.size();
  for (const ct_function_unlock& function : Table<ct_function_unlock>()) {
    const bool needsBuilding = function.unlock == static_cast<int64_t>(UnlockKind::Building);
    if (function.open == 1 && function.unlock_view == 1 && needsBuilding && function.unlock_para == modelId)
      gPlayerData.funcUnlockNew.push_back(function.ID);
  }
  return gPlayerData.funcUnlockNew.size() > before;
}

class PopupQueue final : public HudPart {
 public:
  PopupQueue(WindowBase& window, std::shared_ptr<PlayerLevelPart> level) : HudPart(window), level_(std::move(level)) {
    OnEvent(host::EVENT_TYPE::e_event_close_view_back_first_scene_view, [this] { OpenFaceView(); });
    OnEvent(host::EVENT_TYPE::e_event_maincity_scene_switch_head, [this] { OpenFaceView(); });
    OnEvent<host::event_trigger_event_building_up_to_level>([this](const auto& building) {
      if (building.m_buildingLevel == 1 && QueueFunctionsOfBuilding(building.m_buildingGroupId)) OpenFaceView();
    });
  }

 private:
  void OnOpen() override { OpenFaceView(); }

  /// The host does not announce it while there is a colour or a marquee above the scene.
  void OnSecond() override {
    const bool isCovered = !IsSceneView();
    if (std::exchange(wasCovered_, isCovered) && !isCovered) OpenFaceView();
    // Only its button ends this notice, but a change of scene has closed it.
    if (gPromptData.playTimeNotice && !IsWindowShow(WindowId::Addiction)) OpenWindow(*gPromptData.playTimeNotice);
  }

  /// Opens the next popup that waits, but a moment later: the window that has closed may be followed by another.
  void OpenFaceView() {
    if (!IsSceneView() || gTaskData.taskCfg) return;
    run_.Start(10ms, [this] {
      if (IsSceneView()) OpenFirstWaiting();
    });
  }

  bool OpenFirstWaiting() {
    return Offer(OpenFirstPayWindow) || Offer(OpenSuperGiftWindow) || level_->OpenLevelUp() || AnnounceFunction() ||
           AnnounceRallyPoint() || Offer(OpenConditionGiftWindow) || OpenPayRebateWindow() || AnnounceArenaGroup() ||
           ListAttacks() || AskForRating() || OfferRegistrationReward();
  }

  const std::shared_ptr<PlayerLevelPart> level_;
  Timer run_{*this};
  bool wasCovered_ = false;
};

}  // namespace

std::shared_ptr<HudPart> MakePopupQueue(WindowBase& window, std::shared_ptr<PlayerLevelPart> level) {
  return std::make_shared<PopupQueue>(window, std::move(level));
}

}  // namespace game
