/*
 * Lists the handbook's models as a sideways strip of cards, filtered by hero type, with a button
 * on each for what can be claimed. GetClaimButton decides the button's look and Claim what a press
 * does; the two make the same distinctions and have to change together. The paging methods work
 * out from the scroll offset which cards are in sight and search from there for claimable stars.
 * They read models_.Items(), so the list is filled before the arrows are drawn.
 */
#include <cmath>
#include "core/tables.h"
#include "core/text/localization.h"
#include "records/heroes/data_hero_growth.h"
#include "records/player/data_login.h"
#include "screens/heroes/collection/handbook_claim.h"
#include "screens/heroes/detail/window_411_hero_detail.h"
#include "screens/heroes/hero_card.h"
#include "shared/hud/window_204_resources_bar.h"
#include "tables/ct_hero.h"
#include "ui/controls/tabs.h"
#include "ui/full_screen.h"
#include "ui/lists/list_scroll.h"
#include "ui/window.h"

namespace game {
namespace {

constexpr int64_t allTypesTab = 1;  // each further tab is a type of hero, plus 1
// The list uses cardStep as its row size, so paging sums and layout agree. cardMargin lets a card
// count as whole when up to one unit of it is cut off.
constexpr double cardStep = 126, cardMargin = 1;

struct ClaimButton {
  std::string_view skin;  // "blue" while there is something to claim, "grey" or "max"
  const char* caption;
};

ClaimButton GetClaimButton(const ct_hero& model) {
  const HandbookRecord* book = FindCollected(model.hero_id);
  if (!book) return {"grey", "loc_collection_activate"};
  // Stars come first: awakening matters only once the last star is claimed, and then just for
  // models with is_awake 1.
  if (HasClaimedLastStar(*book, GetHeroMaxStar())) {
    if (model.is_awake != 1) return {"max", "loc_collection_level_max"};
    if (book->awakenState == HandbookAwakenState::NotYet) return {"grey", "loc_hero_waken"};
    if (book->awakenState == HandbookAwakenState::Claimable) return {"blue", "loc_hero_waken"};
    return {"max", "loc_hero_awakened"};
  }
  // A first state that is still claimable means that the model is yet to be activated. Otherwise
  // the last state decides: claimable gives blue, anything else grey.
  if (IsClaimable(book->states.front())) return {"blue", "loc_collection_activate"};
  return {IsClaimable(book->states.back()) ? "blue" : "grey", "loc_collection_levelup"};
}

void DrawClaimButton(const View& view, const ClaimButton& button) {
  view.Skin("", button.skin);
  view.Hold("btn", "Push", 0);
  view.Show("btn/reddot", button.skin == "blue");
  // The "max" skin takes its caption in a label of its own, outside the button.
  view.Text(button.skin == "max" ? "max_label" : "btn/btn_label", tr(button.caption));
}

void DrawCard(const View& card, const ct_hero& model) {
  const int64_t claimed = GetClaimedStar(model.hero_id);
  ShowHeroPortraitCard(card, model.hero_id, claimed > 0 ? claimed : model.init_star);
  // Here a record without states will do as well, which FindCollected would turn down.
  card.Skin("", GetOneCollectionDataByModelId(model.hero_id) ? "ordinary" : "unlocked");
  if (model.up_star != 1) card.Skin("star_level", fmt::format("star{}", model.init_star));
}

void Claim(int64_t modelId) {
  const HandbookRecord* book = FindCollected(modelId);
  if (!book) return WarnText(GetActivationHint(modelId));
  if (!HasClaimedLastStar(*book, GetHeroMaxStar()))
    return HasClaimableStar(modelId) ? ClaimHandbookReward(modelId) : WarnText(GetNextStarHint(*book));

  const bool canAwake = Table<ct_hero>().at(modelId).is_awake == 1;
  if (canAwake && book->awakenState == HandbookAwakenState::Claimable) return ClaimHandbookReward(modelId);
  const bool isToAwake = canAwake && book->awakenState == HandbookAwakenState::NotYet;
  Warn(isToAwake ? "loc_collection_awaken_tips" : "loc_collection_level_max");
}

/// The handbook: a card for each model, with what can be claimed for it.
class WindowHeroCollection final : public WindowBase {
 public:
  WindowHeroCollection() : WindowBase("ui_illustrated_handbook_commander.ani") {
    TakeWholeScreen(*this);
    Text("back_anim/btn_label", tr("loc_hero_collection"));
    Text("add_btn/label", tr("loc_collection_addition_overview"));
    Text("attribute_label", tr("loc_collection_activate_info"));
    ClosesOn("fanhui");
    OnButton("yulan", [this] { OpenOverview(); });
    OnButton("shang", [this] { PageBack(); });
    OnButton("xia", [this] { PageForward(); });
    OnScrolled(*this, "slider", [this] { DrawArrows(); });
    RedrawOn({EVENT_TYPE::e_event_type_hero_collection_upgrade_success});
    OnEvent(EVENT_TYPE::e_event_type_hero_redpoint_upgrade, [this] { RequestHeroCollection(ThenRedraw()); });
  }

  void GoBack() override {
    WindowBase::GoBack();
    PushEvent(EVENT_TYPE::e_event_type_return_hero_list_ui);
  }

 private:
  void OnOpen() override {
    Play("", "Push");
    tabs_.Select(allTypesTab);
  }

  std::vector<int64_t> ListModels() const {
    std::vector<int64_t> models;
    for (const ct_hero_collection* entry : GetHeroCollectionByQuality()) {
      const int64_t tab = tabs_.Selected();
      // Type 2 belongs to tab 3, so the labels in UpdateUI have to stay in the order of the types.
      if (tab == allTypesTab || Table<ct_hero>().at(entry->hero_id).type + 1 == tab) models.push_back(entry->hero_id);
    }
    return models;
  }

  void UpdateUI() override {
    tabs_.Draw({tr("loc_hero_order_all"), tr("loc_hero_type_atk"), tr("loc_hero_type_def"), tr("loc_hero_type_ass")});
    Show("add_btn/reddot", gLoginData.isShowCollectionTotalRedPoint);
    models_.Show(ListModels());
    // Comes after Show, because the arrows count the list's items.
    DrawArrows();
  }

  void DrawModel(int64_t modelId, const Row& row) {
    const ct_hero& model = Table<ct_hero>().at(modelId);
    row.Skin("", "illustrated");
    DrawCard(row.At("hero_card"), model);
    DrawClaimButton(row.At("btn"), GetClaimButton(model));
    row.OnButton("hero", [this, modelId] { OpenDetail(modelId); });
    row.OnButton("queren", [modelId] { Claim(modelId); });
  }

  void OpenDetail(int64_t modelId) {
    OpenWindow(HeroDetailParams{
        .modelId = modelId, .sourceType = HeroDetailParams::Source::CollectionList, .heroDataList = models_.Items()});
    OpenWindow(ResourcesBarParams{.opener = HeroDetailParams::window});
  }

  void OpenOverview() {
    // Cleared before the redraw, which reads it for the dot.
    gLoginData.isShowCollectionTotalRedPoint = false;
    Redraw();
    OpenWindow(WindowId::HeroCollectionAttribute);
  }

  // Paging. Cards count from 0, and are in sight when all of them is.

  int64_t Count() const { return std::ssize(models_.Items()); }
  // Keeps a card number within the list; an empty list gives 0, which is then no valid index.
  int64_t Limit(double card) const { return std::max<int64_t>(std::min(static_cast<int64_t>(card), Count() - 1), 0); }
  // A card cut off by the near edge is rounded away: offset 200 gives 199 / 126 = 1.58 and so card
  // 2.
  int64_t FirstInSight() const { return Limit(std::ceil((GetScrollOffset(At("slider")) - cardMargin) / cardStep)); }
  int64_t LastInSight() const {
    // At offset 0 and a width of 640, 641 / 126 is 5.09, so five cards fit and the last is number
    // 4.
    return Limit(std::floor((GetScrollOffset(At("slider")) + SizeOf("slider").width + cardMargin) / cardStep) - 1);
  }

  /// The nearest card with a star to claim, from this one on in the direction of the step.
  std::optional<int64_t> FindClaimable(int64_t card, int64_t step) const {
    // A start outside the list ends the search at once, so callers may pass first - 1 or last + 1
    // unchecked.
    for (; card >= 0 && card < Count(); card += step) {
      if (HasClaimableStar(models_.Items()[card])) return card;
    }
    return std::nullopt;
  }

  void DrawArrows() {
    const int64_t first = FirstInSight(), last = LastInSight();
    Show("page_down", first > 0);
    Show("page_down/reddot", FindClaimable(first - 1, -1).has_value());
    Show("page_up", last < Count() - 1);
    Show("page_up/reddot", FindClaimable(last + 1, +1).has_value());
  }

  // Both put the card that they aim at into the second place.

  void PageBack() {
    // Without a claimable star further back, the first card in sight takes the second place: from
    // card 5 the list goes to 4.
    const int64_t card = FindClaimable(FirstInSight() - 1, -1).value_or(FirstInSight());
    models_.ScrollTo(std::max<int64_t>(card - 1, 0));
  }

  void PageForward() {
    // Starts one card before the last in sight, so with card 4 last and nothing to claim from card
    // 3 on, the list goes to 2 and card 3 becomes second.
    const int64_t lastButOne = std::max<int64_t>(LastInSight() - 1, 0);
    const int64_t card = FindClaimable(lastButOne, +1).value_or(lastButOne);
    if (card > 0) models_.ScrollTo(card - 1);
  }

  Tabs tabs_{*this, {.node = "tga_anim", .button = "tga", .label = "log_label"}};
  List<int64_t> models_{
      *this,
      "slider",
      {.row = "hero_card_show_item_line_illustrated_handbook.ani", .rowHeight = cardStep, .isSideways = true},
      &WindowHeroCollection::DrawModel};
};

}  // namespace
REGISTER_WINDOW(HeroCollection, WindowHeroCollection);

}  // namespace game
