// Windows 942 and 963.
#include "records/events/config_activity_model.h"
#include "records/events/data_activity.h"
#include "screens/heroes/recruit/hero_choice.h"
#include "screens/heroes/recruit/windows_hero_choice.h"

namespace game {
namespace {

// Lets the player pick an event's hero from the list that the opener passes. The pick stays in
// selectedModelId and changes nothing in the event; it is handed to the confirming window, which
// makes the request.
class WindowChangeHeroListLayer : public HeroChoiceWindow<ChangeHeroListParams> {
 public:
  WindowChangeHeroListLayer() = default;

 protected:
  // Lets a derived window bring its own layout and keep the captions and the confirmation.
  explicit WindowChangeHeroListLayer(const char* layout) : HeroChoiceWindow(layout) {}

 private:
  /// Only the special sale has such a choice to start from.
  void OnOpen() override { selectedModelId = ReadOpenActivity(params.actId).buyout->selectHeroId; }

  void UpdateUI() override {
    DrawCaptions(Captions());
    DrawCandidates(params.heroList);
  }

  // An event without a config row counts as kind 0 and is meant to end in the default, with empty
  // captions.
  HeroChoiceCaptions Captions() const {
    const ct_activity* event = GetActivityCfgById(params.actId);
    switch (event ? event->module_id : 0) {
      case ActivityType::dailySign: return {"loc_choose_reward_hero", "loc_choose_reward_hero_tips"};
      case ActivityType::specialSale:
      case ActivityType::ssActivity:
      case ActivityType::sssActivity: return mainRewardCaptions;
      default: return {};
    }
  }

  // The close action travels as the callback, so this window goes when the choice has been
  // confirmed and stays if the player backs out.
  void AskToConfirm(Action close) override {
    OpenWindow(ChangeHeroSureParams{.actId = params.actId, .modelId = selectedModelId, .callBack = std::move(close)});
  }
};

/// The same in the look of the SS event, where the candidates take the left half.
class WindowChangeHeroListSS final : public WindowChangeHeroListLayer {
 public:
  WindowChangeHeroListSS() : WindowChangeHeroListLayer("ui_change_target_hero_ss.ani") {}

 private:
  // Starts with no hero selected, and so does not touch the sale record that the base version
  // reads.
  void OnOpen() override { selectedModelId = 0; }

  // Ignores the width that the candidates need: in an area 800 wide, the list gets 400.
  void PlaceCandidates(const View& area, double /*neededWidth*/) const override {
    PlaceList(area, {}, {area.SizeOf().width / 2, area.SizeOf().height});
  }
};

}  // namespace
REGISTER_WINDOW(ChangeHeroList, WindowChangeHeroListLayer);
REGISTER_WINDOW(ChangeHeroListSS, WindowChangeHeroListSS);

}  // namespace game
