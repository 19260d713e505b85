/// What the places of a leaderboard bring: a list of bands, and above it what the player's own place earns.
#pragma once
#include "core/band.h"
#include "ui/lists/list.h"

namespace game {

/// The rewards of some places. Each feature has them in a table of its own.
struct RankBand {
  int64_t id = 0;  // its row
  int64_t firstPlace = 0;
  int64_t lastPlace = 0;
  int64_t rankBaseline = 0;       // the score that these places ask for
  bool isShowEmptyPlace = false;  // lists its places also while nobody holds them
  std::vector<RewardEntry> rewards = {};

  bool Holds(int64_t place) const { return Band{firstPlace, lastPlace}.Holds(place); }
};
/// `places` is "first,last".
RankBand MakeRankBand(std::string_view places, std::vector<RewardEntry> rewards);
/// The first that holds the place, or null.
const RankBand* FindRankBand(const std::vector<RankBand>& bands, int64_t place);
/// "4~10"
std::string FormatBandPlaces(const RankBand& band);

// The popup that most of these tables share

inline constexpr const char* rankRewardLayout = "ranking_list_popup_common1_reward_show.ani";
inline constexpr const char* rankRewardRowLayout = "ranking_list_popup_common1_reward_show_res.ani";
/// The fixed texts of that layout for a window that shows one range only: its tabs are hidden.
void ShowSingleRangeTexts(const View& window);

struct RankRewardLook {
  const char* row = rankRewardRowLayout;
  double rowHeight = 45;
  std::string (*formatPlaces)(const RankBand&) = FormatBandPlaces;
  /// The icons begin with a band's last reward, and the own panel is arranged for all that the band has. Otherwise
  /// they begin with the first, and it is arranged for the six that fit.
  bool beginsWithLast = true;
};

class RankRewardTable : public ListBase {
 public:
  explicit RankRewardTable(Screen& screen, const RankRewardLook& look = {});

  /// A place that no band holds counts as none.
  void Show(std::vector<RankBand> bands, int64_t ownPlace);

  // For a window that words the player's place in its own way

  void ShowBands(std::vector<RankBand> bands);
  /// Null shows no icons.
  void ShowOwnReward(const RankBand* band, const char* captionKey = "loc_commander_battle_reward_preview") const;
  void ShowNoOwnReward() const { ShowOwnReward(nullptr, "loc_activity_loop_no_rank_reward"); }
  /// Absent reads as not ranked.
  void ShowOwnPlace(std::optional<int64_t> place, const char* key = "loc_commander_battle_my_rank") const;

 private:
  void DrawBand(const RankBand& band, const Row& row) const;
  std::vector<RewardEntry> InShownOrder(const RankBand& band) const;

  Screen& screen_;
  const RankRewardLook look_;
  std::vector<RankBand> bands_;
};

}  // namespace game
