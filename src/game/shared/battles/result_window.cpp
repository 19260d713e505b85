/*
 * Presents the end of a battle: the outcome with its music, the destroyed share, the items won and
 * the attacker's message. PlayOutcome starts an animation, and in windows built on ResultWindow
 * its cues reach PlayStarSound, so the sounds follow the animation and need no timer.
 */
#include "shared/battles/result_window.h"
#include "core/rounding.h"
#include "host/enums.h"
#include "host/sound.h"
#include "records/player/data_attribute_buff.h"
#include "shared/battles/window_916_battle_leave_message.h"
#include "shared/icons/reward_icons.h"

namespace game {

void PlayStarSound(std::string_view cue) {
  // Other cues of the same animation pass without a sound.
  if (cue == "se1" || cue == "se2" || cue == "se3") {
    host::SoundManager::PlayEffect(ENUM_SOUND_INDEX::sound_battle_get_star);
  }
}

void PlayOutcome(const View& result, int64_t starNum) {
  // Two stars play "win_star2"; 0 or less counts as a defeat, for the music too.
  result.Play("", starNum > 0 ? fmt::format("win_star{}", starNum) : "fail");
  PlayOutcomeMusic(starNum > 0);
}

void PlayOutcomeMusic(bool isWin) {
  using namespace host::ENUM_SOUND_INDEX;
  if (!isWin) host::SoundManager::StopSoundEffect(MUSIC_ESCAPE_BATTLE);
  host::SoundManager::PlaySoundEffect(isWin ? MUSIC_WIN_BATTLE : MUSIC_LOSE_BATTLE, /*loop=*/false);
}

void ShowDestruction(const View& result, double rate, std::string_view gap) {
  // `rate` is a share of 1: 0.423 becomes 42.3 and is written as 43%. The doubled braces leave
  // {S=18} in the text, as markup for the label.
  result.Text("completeness_label",
              fmt::format("{}{}{{S=18}}{:.0f}%", tr("loc_battle_destruction_rate"), gap, RoundUp(100 * rate)));
}

void ShowResultItems(Screen& result, const std::vector<ItemRecord>& items, bool tipHasCount) {
  std::vector<RewardEntry> rewards;
  for (const ItemRecord& item : items) rewards.push_back({item.itemId, item.count});
  ShowRewardIcons(Row(result.At("prop_anim"), result), rewards,
                  {.place = "item", .count = resultItemPlaces, .look = {.icon = "", .tipHasCount = tipHasCount}});
}

void ShowItemReward(Screen& result, const std::vector<ItemRecord>& items) {
  result.Show("prop_anim", !items.empty());
  // Three items select the skin "prop3", so the layout needs a skin for each number that can
  // occur.
  result.Skin("prop_anim", fmt::format("prop{}", items.size()));
  ShowResultItems(result, items);
}

void ReportMessage::Write(Screen& result, int64_t pvpType, int64_t reportId) {
  // The callback writes to a member of the result's window, which the dialog might outlast;
  // WhileOpen ties it to that window. The text sent is kept for the next time the dialog opens.
  OpenWindow(BattleLeaveMessageParams{.pvpType = pvpType,
                                      .reportId = reportId,
                                      .leaveMessage = sent_,
                                      .callback = result.WhileOpen([this](std::string_view sent) { sent_ = sent; })});
}

bool ReportMessage::IsAllowed() { return IsVipFuncOpen(ENUM_BUFFER_TYPE::BUFFER_TYPE_LEAVE_MESSAGE); }

}  // namespace game
