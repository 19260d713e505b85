/*
 * Shows the best score of the attack test on a strip of reward thresholds, claims rewards and
 * starts the test. OpenWoodenStake requests the score and the claimed ids first, and they live in
 * `params.data` from then on. UpdateUI makes one piece for each position, with 0 as the start and
 * the others doubling as row ids of ct_instance_boss_score. Each piece works out its own share of
 * the bar from the score, so the fills have to agree where pieces meet. A claim is noted in
 * `params.data` after the reply, and the strip is drawn again.
 */
#include "screens/battle/instances/window_914_wooden_stake.h"
#include <numeric>
#include "core/among.h"
#include "core/logger.h"
#include "core/tables.h"
#include "core/text/stringutils.h"
#include "host/globle_func.h"
#include "records/army/data_embattle.h"
#include "records/army/window_899_player_info_embattle.h"
#include "records/battle/data_battle.h"
#include "shared/dialogs/window_208_custom_rule.h"
#include "shared/icons/icons.h"
#include "shared/tips/tips.h"
#include "tables/ct_instance_boss_score.h"
#include "ui/window.h"

namespace game {
namespace {

// The strip has a piece for each threshold, which stands in the piece's middle, and a short one before them.
constexpr double startLength = 20, startBar = 10, pieceLength = 44, halfPiece = pieceLength / 2;

// Also the id of the last row: the code steps from 1 to this count and looks up each number, so
// the ids must have no gaps.
int64_t CountThresholds() { return std::ssize(Table<ct_instance_boss_score>()); }
/// From 1; 0 is where the strip begins.
int64_t ScoreOf(int64_t threshold) { return threshold == 0 ? 0 : Table<ct_instance_boss_score>().at(threshold).score; }

/// How far the score has come from the threshold, in lengths of the way from `before` to the next one.
double GetProgress(int64_t score, int64_t threshold, int64_t before) {
  // With scores of 100 and 300 for the first two rows, a score of 150 gives 50 / 200 = 0.25 from
  // threshold 1 with `before` 1, and -150 / 200 = -0.75 from threshold 2. Negative means not
  // reached yet. The scores must rise, since this is the divisor.
  const int64_t way = ScoreOf(before + 1) - ScoreOf(before);
  if (way <= 0) logger::error("the score of row {} of ct_instance_boss_score does not rise", before + 1);
  return static_cast<double>(score - ScoreOf(threshold)) / static_cast<double>(way);
}

double GetStartFill(int64_t score) {
  // The way from 0 to the first threshold covers 32 units: 10 here and 22 in the left half of the
  // next piece. With a first threshold of 100, a score of 25 fills 8 units, and from about 31 on
  // this piece is full.
  return std::clamp(GetProgress(score, 0, 0) * (startBar + halfPiece), 0.0, startBar);
}

/// The left half fills on the last stretch before the threshold, the right half on the first behind it.
double GetMiddleFill(int64_t score, int64_t threshold) {
  // The first threshold has the shorter way of 32 units behind it. At half its score the fill is
  // 22 - 16 = 6, which with the full 10 of the start piece makes 16, half the way.
  const double way = threshold == 1 ? startBar + halfPiece : pieceLength;
  // Measured from the middle, where the threshold stands. With thresholds of 100 and 300, a score
  // of 150 fills the first piece to 22 + 0.25 * 44 = 33; a score of exactly 100 gives 22.
  const double fill = score > ScoreOf(threshold) ? halfPiece + GetProgress(score, threshold, threshold) * pieceLength
                                                 : halfPiece + GetProgress(score, threshold, threshold - 1) * way;
  return std::clamp(fill, 0.0, pieceLength);
}

double GetEndFill(int64_t score, int64_t threshold) {
  return std::clamp(GetProgress(score, threshold, threshold - 1) * pieceLength, 0.0, pieceLength);
}

void DrawBar(const View& piece, int64_t score, int64_t position) {
  if (position == 0) {
    piece.Load("", "tactical_exercises_prop_reward_progress_start.ani");
    piece.Width("progress_bar_start", GetStartFill(score));
  } else if (position < CountThresholds()) {
    piece.Load("", "tactical_exercises_prop_reward_progress_middle.ani").Skin("", "full");
    piece.Width("progress_bar_middle", GetMiddleFill(score, position));
  } else {
    piece.Load("", "tactical_exercises_prop_reward_progress_end.ani").Skin("", "ordinary");
    piece.Width("progress_bar_end", GetEndFill(score, position));
  }
}

void AttackStake() {
  const auto start = [] {
    // Checked when the troop window calls back, so it sees the troops as set there. If it fails,
    // no battle is requested.
    if (!CheckAttackForce({.hasHero = HasHeroToAttack(EmBattleType::Camp, Wounds::Matter)})) return;
    RequestPveStartBattle({.pveType = BattlePveType::InstanceBoss});
  };
  OpenEmbattleWindow({.isBossBattle = true, .callback = start});
}

/// A test of the player's attack, whose best score unlocks a row of rewards.
class WindowWoodenStake final : public Window<WoodenStakeParams> {
 public:
  WindowWoodenStake() : Window("tactical_exercises_popup_warlord_island_corps.ani") {
    SetNeedMask(true);
    SetCloseableMask(true);
    Title("loc_attack_test");
    Text("reward_label", tr("loc_attack_test_reward"));
    Text("confirm_anim1/btn_label", tr("loc_claim_all"));
    Text("confirm_anim2/btn_label", tr("loc_button_challenge"));
    ClosesOn("guanbi");
    OnButton("lingqu", [this] { Claim(allThresholds); });
    OnButton("tiaozhan", AttackStake);
    OnButton("info", ShowsRules("loc_attack_test_intro"));
    OnAnimationEnd("Push", [] { PushEvent(host::EVENT_TYPE::e_event_trigger_event_enter_military_exercise_ui); });
  }

 private:
  static constexpr int64_t allThresholds = 0;

  void OnOpen() override { Play("", "Push"); }

  void Fetch() override {
    RequestBattleStance(WhileOpen([this](const Protocol3801Reply& stake) {
      params.data = stake;
      Redraw();
    }));
  }

  ClaimState GetRewardState(int64_t threshold) const {
    // The score is compared first, so the claimed ids count only for thresholds that were reached.
    if (ScoreOf(threshold) > params.data.score) return ClaimState::NotReached;
    return IsAmong(threshold, params.data.rewardId) ? ClaimState::Claimed : ClaimState::Claimable;
  }

  /// The piece before the first reward that is still to be had.
  size_t GetFirstPosition() const {
    for (int64_t threshold = 1; threshold <= CountThresholds(); ++threshold) {
      if (GetRewardState(threshold) != ClaimState::Claimed) return threshold - 1;
    }
    // Everything is claimed, so the strip starts at its beginning. Otherwise, with rewards 1 and 2
    // claimed, the loop stops at 3 and returns 2.
    return 0;
  }

  void UpdateUI() override {
    Skin("", "ordinary");
    Text("integral_label", tr("loc_attack_test_his_best", params.data.score));
    // One more than the thresholds, for the short piece in front: three thresholds give positions
    // 0 to 3.
    std::vector<int64_t> positions(CountThresholds() + 1);
    std::iota(positions.begin(), positions.end(), 0);
    strip_.Show(std::move(positions));
    strip_.ScrollTo(GetFirstPosition());
  }

  double LengthOf(int64_t position) const { return position == 0 ? startLength : pieceLength; }

  void DrawPiece(int64_t position, const Row& piece) {
    DrawBar(piece, params.data.score, position);
    if (position > 0) DrawThreshold(Table<ct_instance_boss_score>().at(position), piece);
  }

  void DrawThreshold(const ct_instance_boss_score& threshold, const Row& piece) {
    const ClaimState state = GetRewardState(threshold.id);
    const bool isClaimable = state == ClaimState::Claimable, isClaimed = state == ClaimState::Claimed;
    // Only the first reward of the row is shown and offered as a tip.
    const RewardEntry reward = ParseRewardList(threshold.item_reward).at(0);
    const View icon = piece.At("prpo_anim/prop_anim");
    piece.Text("number_label", host::GlobleFunc::FormatThousand(threshold.score));
    UpdateRewardIcon(icon, {reward.rewardId, reward.rewardCount, "reward"});
    piece.Play("prpo_anim", isClaimable ? "effects" : isClaimed ? "complete" : "idle");
    icon.Play("", isClaimable ? "effects" : "Release");
    icon.Skin("", isClaimable ? "effects" : isClaimed ? "reward_complete" : "reward");
    // The state is captured as it was drawn. The redraw after a claim sets a new handler, and the
    // next tap shows the item instead.
    piece.OnButton("prop", [this, isClaimable, icon, reward, id = threshold.id] {
      isClaimable ? Claim(id) : ShowRewardItemView(icon, reward);
    });
  }

  void Claim(int64_t threshold) {
    RequestBattleStanceReward(threshold, WhileOpen([this, threshold] { MarkClaimed(threshold); }));
  }

  void MarkClaimed(int64_t threshold) {
    for (const ct_instance_boss_score& row : Table<ct_instance_boss_score>()) {
      // For a claim of all, the rows up to the best score are meant: 250 takes thresholds of 100
      // and 200 but not 300. Ids claimed earlier are added again, which changes no state, as
      // GetRewardState only asks whether an id is present.
      const bool isMeant = threshold == allThresholds ? row.score <= params.data.score : row.id == threshold;
      if (isMeant) params.data.rewardId.push_back(row.id);
    }
    Redraw();
  }

  // The row has no layout of its own, because DrawBar loads one of three by position. LengthOf
  // supplies the matching lengths, 20 for the first piece and 44 for the others.
  List<int64_t> strip_{*this,
                       "slider_prop",
                       {.row = "", .isSideways = true},
                       &WindowWoodenStake::DrawPiece,
                       &WindowWoodenStake::LengthOf};
};

}  // namespace
REGISTER_WINDOW(WoodenStake, WindowWoodenStake);

void OpenWoodenStake() {
  // The window opens from the reply, so its first drawing already has the score and the claimed
  // ids.
  RequestBattleStance([](const Protocol3801Reply& reply) { OpenWindow(WoodenStakeParams{reply}); });
}

}  // namespace game
