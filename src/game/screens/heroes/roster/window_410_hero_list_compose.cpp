/*
 * Runs the page that merges six heroes into one. The choice lives in picked_, which the selection
 * window or the quick button fills, and from which UpdateUI draws the places, the expected result
 * and the price. A tap on compose passes the cost check and, for grown heroes, a confirmation
 * before Send makes the request. The picks are tested before and after these dialogs, since the
 * heroes can change while they are open.
 */
#include "core/network.h"
#include "records/heroes/data_hero_growth.h"
#include "records/heroes/data_hero_red_points.h"
#include "records/heroes/hero_quality.h"
#include "records/player/data_award.h"
#include "screens/heroes/growth/hero_material.h"
#include "screens/heroes/roster/window_410_hero_list_tab.h"
#include "screens/heroes/roster/window_416_hero_compose_select_card.h"
#include "shared/heroes/hero_icon.h"
#include "shared/icons/cost_text.h"
#include "shared/tips/tips.h"

namespace game {
namespace {

/// The new hero, and after it what the growth of the six had cost.
void ShowComposed(const Protocol3405Reply& reply) {
  Award composed;
  if (reply.hero) composed.heroes.push_back(*reply.hero);
  // The second popup comes later, when the reply behind the reference may be gone, so the award is
  // copied into the callback.
  ShowAward(composed, [returned = *reply.award] { ShowReturnedGoods(returned); });
}

/// Makes one hero of six of the same low quality.
class ComposePage final : public HeroListTab {
 public:
  explicit ComposePage(WindowBase& window) : HeroListTab(window, "compose_page") {
    Text("quick_btn/btn_label", tr("loc_hero_quick_select"));
    OnButton("cailiao", [this] { OpenSelectComposeCard(); });
    OnButton("tianjia", [this] {
      if (AutoAddComposeCard(picked_)) Redraw();
    });
    OnButton("hecheng", [this] { ComposeHero(); });
    // Fetch first drops the picks that no longer qualify; drawing without it would still count
    // them towards the six.
    OnEvent(EVENT_TYPE::e_event_type_hero_redpoint_upgrade, [this] {
      Fetch();
      Redraw();
    });
    // This one stands in the window's own layout, from where no tap reaches the page.
    Row(window, *this).OnButton("xinxi", [this] {
      ShowDescTips(
          OwnWindow().At("exclamation_btn"),
          {.desc = tr("loc_compose_intro"), .bgWidth = 208, .bgAnchorPoint = Offset{1, 1}, .offsetPos = {-4, -4}});
    });
  }
  void OnEnter() override { PushEvent(host::EVENT_TYPE::e_event_trigger_event_enter_hero_compose_ui); }
  void ClearChoice() override { picked_.clear(); }
  void Fetch() override { KeepComposeCandidates(picked_); }

 private:
  /// From 0; null for an empty place.
  const Hero* PickedAt(int64_t index) const {
    // An index of -1 does occur: UpdateUI asks for the last pick by size minus one, which is 0 - 1
    // for an empty choice. The signed size keeps that from becoming a huge index.
    return index >= 0 && index < std::ssize(picked_) ? GetHeroDataByHeroId(picked_[index]) : nullptr;
  }

  void UpdateUI() override {
    for (int64_t index = 0; index < Compose_Material_MAX; ++index) {
      // The places in the layout count from 1 and the picks from 0, so the first pick goes to
      // material 1. A place without a hero gets its empty skin back.
      const View place = At("material", index + 1);
      if (const Hero* hero = PickedAt(index))
        ShowHeroHeadIcon(place, {.heroModelId = hero->modelId, .level = hero->level, .star = hero->star});
      else
        place.Skin("", "unlocked");
    }
    // One material is enough to draw the result, as the six are of the same quality; the last one
    // picked stands for them.
    const Hero* last = PickedAt(std::ssize(picked_) - 1);
    last ? DrawResult(*last) : DrawNoResult();
    Show("quick_btn/red_dot", picked_.empty() && CanComposeHero());
    // The grey look does not stop the tap. ComposeHero answers it with a warning when fewer than
    // six are picked.
    Skin("compose_btn", std::ssize(picked_) == Compose_Material_MAX ? "blue_kc1" : "grey_kc1");
  }

  void DrawNoResult() {
    Text("result_label", tr("loc_add_material_tips"));
    Skin("result_card", "unlocked");
    KeepPlaying("result_card", "idle");
    // The cost of quality 1 is asked just for its currency; the amount shown is 0 while nothing is
    // picked.
    Text("compose_btn/btn_label", GetPriceText({GetHeroComposeCost(1).id, 0}));
  }

  // The result is one quality and one star above the material: quality 2 with 2 stars is drawn as
  // quality 3 with 3 stars. The card bottom takes its quality from the new star, the label and the
  // frame from the new quality. The price goes by the material's quality, here 2, not by the
  // result's.
  void DrawResult(const Hero& material) {
    const int64_t materialQuality = GetHeroQualityById(material.heroId);
    const int64_t quality = materialQuality + 1, star = material.star + 1;
    Text("result_label", tr("loc_compose_result", GetHeroQualityName(quality)));
    const View card = At("result_card");
    card.Skin("", fmt::format("star{}", star));
    card.KeepPlaying("", "effect");
    card.Skin("card_bottom", GetHeroQualityBgSkinName(GetHeroQualityByStar(star)));
    card.Skin("level_label_anim", GetHeroQualitySkinName(quality));
    card.Skin("quality_frame_anim", GetHeroCardFrameSkinName(quality, star));
    Text("compose_btn/btn_label", GetPriceText(GetHeroComposeCost(materialQuality)));
  }

  void OpenSelectComposeCard() {
    const auto keep = [this](const std::vector<int64_t>& picked) {
      // Replaces the choice and does not add to it, because the selection window was opened with
      // the current picks.
      picked_ = picked;
      Redraw();
    };
    OpenWindow(HeroComposeSelectCardParams{.selectCards = picked_, .callback = WhileOpen(keep)});
  }

  /// Asked again after the dialogs, during which a hero may have gone or been sent out.
  bool CheckPicked() {
    KeepComposeCandidates(picked_);
    if (std::ssize(picked_) == Compose_Material_MAX) return true;
    Redraw();
    Warn("loc_hero_compose_not_enough_tips");
    return false;
  }

  void ComposeHero() {
    // Until the reply, those who are on their way are still picked, and one more would send them again.
    if (IsOnItsWay<Protocol3405>()) return;
    if (!CheckPicked()) return;
    // Runs after the cost check, which hands over the diamonds that go along with the request.
    // Each step that waits for the player is wrapped in WhileOpen, so closing the page ends the
    // chain.
    const auto pay = [this](int64_t diamonds) {
      ConfirmIf(HasGrownHero(picked_), "loc_compose_confirm", WhileOpen([this, diamonds] { Send(diamonds); }));
    };
    CheckResourceEnough({GetHeroComposeCost(GetHeroQualityById(picked_.front()))}, WhileOpen(pay));
  }

  void Send(int64_t diamonds) {
    if (!CheckPicked()) return;
    // Just the clearing of the page depends on its being open. The reply handler itself is not
    // wrapped, so the player sees the new hero also after he has left.
    const Action clear = WhileOpen([this] {
      ClearChoice();
      Redraw();
    });
    RequestHeroCompose(picked_, diamonds, [clear](const Protocol3405Reply& reply) {
      clear();
      ShowComposed(reply);
    });
  }

  std::vector<int64_t> picked_;  // in the order picked
};

}  // namespace

std::shared_ptr<HeroListTab> MakeHeroComposePage(WindowBase& window) { return std::make_shared<ComposePage>(window); }

}  // namespace game
