/*
 * Shows level and experience, and celebrates a rise. Three levels follow one another: level_
 * changes as soon as the data is read, labelLevel_ when the pipe has run full, celebratedLevel_
 * when OpenLevelUp runs. Experience that lands goes through FillPipe, which animates; opening,
 * fetching and the refresh events go through CatchUp, which does not. On either path a new level
 * ends in ShowLevel, which reports it and may open the popup.
 */
#include <utility>
#include "core/config_data_model.h"
#include "core/scenes.h"
#include "core/text/localization.h"
#include "core/timeutils.h"
#include "host/data_library.h"
#include "host/data_player.h"
#include "host/globle_func.h"
#include "host/sound.h"
#include "records/modes/data_expedition.h"
#include "records/player/data_function_unlock.h"
#include "records/player/data_player.h"
#include "screens/hud/player/window_900_player_info_hud_parts.h"
#include "screens/player/progress/window_906_player_level_up.h"
#include "shared/players/player_look.h"
#include "tables/ct_function_unlock.h"
#include "ui/motion.h"

namespace game {
namespace {

namespace DataPlayer = host::DataPlayer;
using HostEvent = host::EVENT_TYPE;
using host::resourceFlyItemType::kResourceFlyItemType_exp;

/// What the pipe takes for that share of its length.
milliseconds TimeToFill(double share) { return std::chrono::round<milliseconds>(1400ms * share); }

// Called once for each change of the label, so a rise from 5 to 8 reports only 8. A player without
// an id is reported as 0.
void ReportLevelToPublisher(int64_t level) {
  const std::string zone = std::to_string(gPlayerData.zoneId);
  host::DataLibrary::GameLoginRole(
      "upgradeRole", DataPlayer::GetPlayerName(), std::to_string(DataPlayer::GetPlayerID().value_or(0)), level,
      std::to_string(DataPlayer::GetRoleCreateTime().count()), std::to_string(timeutils::Now().count()), zone, zone);
}

bool UnlocksExpedition(int64_t level) {
  // Also false when the row is missing, is not open, or depends on something other than the
  // player's level.
  const ct_function_unlock* expedition = GetFuncUnlockCfg(FUNC_UNLOCK_TYPE::expedition);
  return expedition && expedition->open == 1 && expedition->unlock == static_cast<int64_t>(UnlockKind::PlayerLevel) &&
         expedition->unlock_para == level;
}

class Level final : public PlayerLevelPart {
 public:
  explicit Level(WindowBase& window) : PlayerLevelPart(window, playerPanel) {
    for (const HostEvent event : {HostEvent::e_event_system_refresh_window, HostEvent::e_event_change_name_end,
                                  HostEvent::e_event_ctype_refresh_maincity_ui}) {
      OnEvent(event, [this] { CatchUp(); });
    }
    OnEvent(HostEvent::e_event_game_init, [this] { AttractExperience(); });
    OnEvent<host::event_fly_resource_item_move_end>([this](const auto& landed) {
      if (landed.m_resourceType == kResourceFlyItemType_exp) FillPipe();
    });
  }

  bool OpenLevelUp() override {
    // False lets the popup queue go on to its next step.
    if (celebratedLevel_ >= level_) return false;
    // Marked before the test for the tutorial, so a level reached during it counts as celebrated
    // and gets no popup later.
    const int64_t oldLevel = std::exchange(celebratedLevel_, level_);
    PushEvent(EVENT_TYPE::e_event_type_player_level_up);
    if (DataPlayer::IsInGuideStatus()) return false;

    // Emptied first, so that the list holds just what this rise has unlocked. The popup queue
    // later takes the ids from its front, one window at a time.
    gPlayerData.funcUnlockNew.clear();
    for (const ct_function_unlock* function : GetFuncUnlockCfgTotal(oldLevel, level_)) {
      gPlayerData.funcUnlockNew.push_back(function->ID);
    }
    if (UnlocksExpedition(level_)) gExpeditionData.isFirstUnlock = true;
    OpenWindow(PlayerLevelUpParams{.newLevel = level_});
    return true;
  }

 private:
  void OnOpen() override {
    // Both start at the present level; otherwise opening the HUD would look like a rise from 0 and
    // be reported and celebrated.
    labelLevel_ = celebratedLevel_ = DataPlayer::GetPlayerLevel();
    CatchUp();
  }

  void Fetch() override { CatchUp(); }

  void UpdateUI() override { Text("lv_label", tr("loc_hero_level", labelLevel_)); }

  void AttractExperience() { host::GlobleFunc::RegisterResouceInfo(kResourceFlyItemType_exp, Node("exp_pipe")); }

  /// False when nothing has changed.
  bool ReadExperience() {
    // A copy, since both fields are overwritten before the comparison.
    const std::pair before(level_, exp_);
    level_ = DataPlayer::GetPlayerLevel();
    exp_ = DataPlayer::GetPlayerExp();
    return before != std::pair(level_, exp_);
  }

  Motion Pipe() { return {*this, At("exp_pipe")}; }

  /// Shows the present level and experience at once, without the pipe's animation.
  void CatchUp() {
    AttractExperience();
    ReadExperience();
    // A motion still under way would go on changing the width that is set next.
    Pipe().Stop();
    Width("exp_pipe", pipeWidth_ * GetPlayerExpShare());
    ShowLevel();
  }

  /// However many levels were gained, the pipe runs full once.
  void FillPipe() {
    // When several items land for one gain, only the first finds a change; the others leave the
    // running motion alone.
    if (!ReadExperience()) return;
    const double share = GetPlayerExpShare();
    // Within a level the pipe takes the full 1400 ms, however short the way.
    if (labelLevel_ >= level_) return Pipe().WidenTo(pipeWidth_ * share, TimeToFill(1));

    // A pipe 200 wide that stands at 150 has 0.25 missing and fills in 350 ms. With a new share of
    // 0.4 it then runs from 0 to 80 in 560 ms. The test avoids a division by zero.
    const double missing = pipeWidth_ > 0 ? 1 - SizeOf("exp_pipe").width / pipeWidth_ : 0;
    Pipe().WidenTo(pipeWidth_, TimeToFill(missing), [this, share] {
      Width("exp_pipe", 0);
      Pipe().WidenTo(pipeWidth_ * share, TimeToFill(share));
      OwnWindow().Play("", "upgrade");
      host::SoundManager::PlayEffect(host::ENUM_SOUND_INDEX::MUSIC_PLAYER_LEVELUP);
      ShowLevel();
    });
  }

  /// While a window covers the scene, the popup of a new level is left to the queue.
  void ShowLevel() {
    Redraw();
    // The exchange moves the label on and compares its old value: from 5 to 6 it goes on, while a
    // second call finds 6 and stops. So each rise is reported once.
    if (std::exchange(labelLevel_, level_) >= level_) return;
    ReportLevelToPublisher(level_);
    if (IsSceneView()) OpenLevelUp();
  }

  // Read when the part is built, before anything narrows the pipe; every share is taken of this
  // full width.
  const double pipeWidth_ = SizeOf("exp_pipe").width;
  int64_t level_ = 0, exp_ = 0;  // that the pipe shows, or is on its way to
  int64_t labelLevel_ = 0;       // follows when the pipe has run full
  int64_t celebratedLevel_ = 0;  // follows with the popup
};

}  // namespace

std::shared_ptr<PlayerLevelPart> MakePlayerLevelPart(WindowBase& window) { return std::make_shared<Level>(window); }

}  // namespace game
