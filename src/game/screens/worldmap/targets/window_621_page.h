/// What the cards of all kinds of targets share. Each kind is a page of window 621, in a file of its own. It shows the
/// target as it was when it was tapped; only its clocks go on.
#pragma once
#include "records/worldmap/data_slg.h"
#include "screens/worldmap/targets/window_621_slg_union_map_tip.h"
#include "ui/window.h"

namespace game {

struct TargetCard {
  WindowBase& window;
  SLGUnionMapTipParams params;
  Action onUnfolded;  // an animation has ended, and the board has its size
};

class TargetPage : public Screen {
 public:
  /// Plays the page's animation, and tells the tutorial. It comes once, after the page was made.
  virtual void Unfold();

 protected:
  explicit TargetPage(const TargetCard& card);

  /// The layout's animation that shows the nodes of this page.
  virtual std::string Animation() const = 0;
  void PlayCard(std::string_view animation, Action then = {});

  struct Help {
    const char* animation;
    const char* node;
    std::string text;
  };
  /// Lets the card turn to a text and back.
  void OffersHelp(std::function<Help()> help);
  virtual void LeaveHelp();
  /// Lets the player choose how long a rally gathers.
  void OffersRallyTime();
  /// Lets him see the reinforcements that stand in the target.
  void OffersSupportList();

  void DrawPower(const char* captionKey, int64_t power) const;
  void DrawRewards(std::string_view rewards);

  // These close the card.

  /// Opens the troop list, where the player chooses who goes, also for a rally or a reinforcement. `attackType` is an
  /// SLGAtkType.
  void AttackMarch(const char* attackType, std::optional<int64_t> rallyCount = {});
  void Rally(std::optional<int64_t> rallyCount = {});
  void OpenSupportList();
  void Close() const { OwnWindow().GoBack(); }

  const SLGUnitRecord unit;

 private:
  void ShowRallyTimes(bool isOpen);
  void ChooseRallyTime(int64_t option);

  const Action onUnfolded_;
  std::chrono::minutes rallyTime_;
  bool areRallyTimesOpen_ = false;
};

std::shared_ptr<TargetPage> MakeCityPage(const TargetCard& card);
std::shared_ptr<TargetPage> MakeResourcePage(const TargetCard& card);
std::shared_ptr<TargetPage> MakeMonsterPage(const TargetCard& card);
std::shared_ptr<TargetPage> MakeRallyTargetPage(const TargetCard& card);
std::shared_ptr<TargetPage> MakeFrontPage(const TargetCard& card);

}  // namespace game
