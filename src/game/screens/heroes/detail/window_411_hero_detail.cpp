/*
 * Shows an owned hero, or a model without one, and lets the player switch between tabs and page
 * through a list of entries. What is on show lives in choice_, which TakeHero sets and each page
 * receives. A change of hero or tab ends in ShowAnew, which settles on a tab that is offered,
 * builds its page and asks for a redraw. That redraw shows the nodes of the tab and records the
 * drawn tabs and the place of the current one, on which later taps and changes rely.
 */
#include "screens/heroes/detail/window_411_hero_detail.h"
#include <utility>
#include "core/config_model_group.h"
#include "core/row_or_blank.h"
#include "host/event_classes.h"
#include "records/heroes/data_hero_red_points.h"
#include "records/heroes/data_hero_skin.h"
#include "records/player/data_function_unlock.h"
#include "screens/heroes/detail/window_411_hero_detail_page.h"
#include "screens/heroes/detail/window_420_hero_reset.h"
#include "shared/heroes/hero_figure.h"
#include "shared/heroes/hero_tips.h"
#include "shared/tips/tips.h"
#include "ui/full_screen.h"

namespace game {
namespace {

using Source = HeroDetailParams::Source;
using Tab = HeroDetailTab;

// The number of the tab also goes into the name of its button's skin, and the node is the part of
// the window that is visible while the tab is chosen.
struct TabKind {
  Tab tab;
  const char* key;
  const char* node;
};
/// In the order in which they stand, which is not that of their numbers.
constexpr TabKind tabKinds[] = {
    {Tab::Attribute, "loc_hero_attribute", HeroDetailNode::Attribute},
    {Tab::UpgradeStar, "loc_hero_star_up", HeroDetailNode::Star},
    {Tab::Friendship, "loc_hero_friendship", HeroDetailNode::Friendship},
    {Tab::Awake, "loc_hero_waken", HeroDetailNode::Awake},
    {Tab::HeroEquip, "loc_function_name_hero_equipment", HeroDetailNode::Equip},
    {Tab::HeroSkin, "loc_hero_skin", HeroDetailNode::Skin},
};

// A model without a hero has no dots, which also guards the dereferences below. Attributes,
// awakening and equipment have none in any case.
bool HasDot(Tab tab, const Hero* hero) {
  if (!hero) return false;
  if (tab == Tab::UpgradeStar) return IsShowHeroStarRedPoint(*hero);
  if (tab == Tab::Friendship) return IsShowHeroFriendshipRedPoint(*hero);
  return tab == Tab::HeroSkin && IsShowHeroSkinRed(hero->modelId);
}

/// One hero or model at a time: its figure, its name, and a tab for each way in which it can grow.
class WindowHeroDetail final : public Window<HeroDetailParams> {
 public:
  WindowHeroDetail() : Window("popup_411.ani") {
    TakeWholeScreen(*this);
    using enum EVENT_TYPE;
    SetNeedMask(true);
    Skin("", "ordinary");
    // Positions count from the middle, so the two sides move out to the edges of the safe area: at
    // a width of 1200 they stand at -600 and 600.
    Place("left", {-GetSafeAreaSize().width / 2, PositionOf("left").y});
    Place("right", {GetSafeAreaSize().width / 2, PositionOf("right").y});
    Text("left/back_btn/btn_label", tr("loc_hero_info"));
    ClosesOn("back");
    OnButton("shangyige", [this] { TurnHero(-1); });
    OnButton("xiayige", [this] { TurnHero(+1); });
    // The buttons are numbered from 1, as ChooseTabAt expects.
    OnButton("biaoqian", {std::ssize(tabKinds), "left/tag_anim"}, [this](const Button& tab) { ChooseTabAt(tab.id); });
    OnButton("xingxiang", [this] { ChooseTab(Tab::HeroSkin); });
    OnButton("suoding", [this] { LockHero(); });
    OnButton("chongzhi", [this] { ResetHero(); });
    AddTipButtons();
    OnAnimationEnd("into", [this] { TellGuide(host::EVENT_TYPE::e_event_trigger_event_enter_hero_detail_ui); });

    ClosesOn(e_event_type_resource_not_enough_close);
    ClosesOn(e_event_type_open_equip_develop);
    OnEvent(e_event_type_hero_goto_star, [this] { ChooseTab(Tab::UpgradeStar); });
    // A reset or a friendship upgrade builds the page anew, while the events in the list below
    // keep the page and just redraw.
    OnEvent(e_event_type_hero_reset_success, [this] { ShowAnew(tabPlace_); });
    OnEvent(e_event_type_hero_friendship_upgrade_success, [this] { ShowAnew(tabPlace_); });
    RedrawOn({e_event_type_hero_redpoint_upgrade, e_event_type_hero_stage_success, e_event_type_hero_equip_change,
              e_event_type_equip_upgrade_change, e_event_type_items_updated, host::event_hero_delete_one_hero::event});
  }

  void GoBack() override {
    // Both flags are read before the base class goes back, because OnClose clears coversList_ and
    // the list would then not be told to return.
    const bool isOverList = coversList_, closesList = params.isCloseHeroList;
    Window::GoBack();
    PushEvent(EVENT_TYPE::e_event_type_hero_close_detail);
    if (!isOverList) return;
    PushEvent(EVENT_TYPE::e_event_type_return_hero_list_ui);
    if (closesList) CloseWindow(WindowId::HeroList);
  }

 private:
  void AddTipButtons() {
    OnButton("skillicon", [this](const Button& icon) { ShowHeroTypeTips(icon.view, choice_.modelId); });
    OnButton("shuxing", [this](const Button& button) { ShowHeroAttrDetailTips(button.view, choice_.State()); });
    OnButton("shengming", [this](const Button& hp) { ShowHeroAttrTips(hp.view, choice_.State(), HeroAttribute::Hp); });
    OnButton("shanghai",
             [this](const Button& dps) { ShowHeroAttrTips(dps.view, choice_.State(), HeroAttribute::Attack); });
    OnButton("tanhao", [](const Button& button) {
      ShowDescTips(button.view, {.desc = tr("loc_hero_skill_info"), .bgWidth = 208});
    });
  }

  void OnOpen() override {
    // Added to the flag rather than assigned: opened from the list and then again from elsewhere
    // without closing, it stays true.
    coversList_ |= params.sourceType == Source::HeroList;
    choice_ = {};
    // Forgets what was last drawn, so that the background and the figure are set up again even for
    // the same model as before.
    landscapeModelId_ = figureModelId_ = 0;
    pagesRisingHeroes_ = false;
    TakeHero(params.modelId, params.heroId);
    // The requested tab may not be offered for this hero. ShowAnew(0) then falls back to the first
    // one that is.
    tab_ = params.pageType;
    ShowAnew(0);
    Play("", "into");
  }

  void OnClose() override { coversList_ = false; }

  // New data can withdraw the tab on show, as equipment goes when the hero does. The tab now at
  // its place takes over; otherwise the page is left as it is.
  void Fetch() override {
    if (!IsOffered(tab_)) ShowAnew(tabPlace_);
  }

  void TellGuide(host::EVENT_TYPE event) const {
    if (params.sourceType == Source::HeroList) PushEvent(event);
  }

  // The model of an owned hero wins over the one passed in, which counts just when no hero has
  // this id. In that case the selected skin is 0.
  void TakeHero(int64_t modelId, int64_t heroId) {
    const Hero* hero = GetHeroDataByHeroId(heroId);
    choice_.modelId = hero ? hero->modelId : modelId;
    choice_.heroId = heroId;
    choice_.skinSelectId = hero ? GetHeroCurSkinId(*hero) : 0;
  }

  // Tabs

  bool IsOffered(Tab tab) const {
    const ct_hero& model = RowOrBlank<ct_hero>(choice_.modelId);
    const Hero* hero = choice_.Owned();
    switch (tab) {
      case Tab::Attribute:
      case Tab::Friendship: return true;
      case Tab::UpgradeStar: return model.up_star == 1;
      case Tab::Awake:
        // The handbook offers awakening for any model that has it. Elsewhere the hero must be
        // owned and have enough stars: with awake_star at 5, a hero of 4 stars lacks the tab and
        // one of 5 has it.
        return model.is_awake == 1 &&
               (params.sourceType == Source::CollectionList || (hero && hero->star >= model.awake_star));
      case Tab::HeroEquip: return hero && IsFuncOpen(FUNC_UNLOCK_TYPE::heroEquip);
      case Tab::HeroSkin: return HasHeroSkins(model.hero_id);
    }
    return false;
  }

  // The result has at least one entry, since the attribute tab is offered for everyone. ShowAnew
  // counts on this when it falls back to index 0.
  std::vector<TabKind> OfferedTabs() const {
    std::vector<TabKind> offered;
    for (const TabKind& kind : tabKinds) {
      if (IsOffered(kind.tab)) offered.push_back(kind);
    }
    return offered;
  }

  // Looks the place up among the tabs as last drawn and does not work them out again, so that a
  // tap means the tab that the player saw even if the data has changed since. Place 3 is index 2.
  void ChooseTabAt(int64_t place) {
    if (place <= std::ssize(drawnTabs_)) ChooseTab(drawnTabs_[place - 1].tab);
  }

  void ChooseTab(Tab tab) {
    // Stands before the early return, so a tap on the current tab or on one that is not offered
    // still redraws.
    Redraw();
    if (tab == tab_ || !IsOffered(tab)) return;
    const bool isStar = tab == Tab::UpgradeStar;
    // The dot is marked as read when the tab is entered. HasDot is false without a hero, so the id
    // passed here belongs to an owned one.
    if (isStar && HasDot(tab, choice_.Owned())) ReadHeroStarRedPointRead(choice_.heroId);
    // Any other tab clears this again, and paging then goes through all entries.
    pagesRisingHeroes_ = isStar;
    tab_ = tab;
    ShowAnew(0);
    if (isStar) TellGuide(host::EVENT_TYPE::e_event_trigger_event_enter_hero_star_ui);
  }

  /// A new page of the tab. When that is not offered, the one at this place takes over, or else the first.
  void ShowAnew(size_t place) {
    if (!IsOffered(tab_)) {
      const std::vector<TabKind> offered = OfferedTabs();
      // With attributes, friendship and skins on offer, place 2 gives skins, but place 3 lies past
      // the end and gives attributes.
      tab_ = offered[place < offered.size() ? place : 0].tab;
    }
    page = MakePage();
    Redraw();
  }

  std::shared_ptr<Screen> MakePage() {
    switch (tab_) {
      case Tab::Attribute: break;
      case Tab::UpgradeStar: return MakeHeroStarPage(*this, choice_);
      case Tab::Friendship: return MakeHeroFriendshipPage(*this, choice_);
      case Tab::Awake: return MakeHeroAwakePage(*this, choice_);
      case Tab::HeroEquip: return MakeHeroEquipPage(*this, choice_);
      case Tab::HeroSkin: return MakeHeroSkinPage(*this, choice_);
    }
    return MakeHeroAttributePage(*this, choice_);
  }

  // Paging. An entry is a hero of the hero list, or a model of the handbook.

  /// 0 for a hero that has been consumed since.
  int64_t ModelOfEntry(int64_t entry) const {
    if (params.sourceType != Source::HeroList) return entry;
    const Hero* hero = GetHeroDataByHeroId(entry);
    return hero ? hero->modelId : 0;
  }

  // Filtered anew at each call, because heroes may have been consumed since the list was handed
  // over; ModelOfEntry gives 0 for those, and entries without a model are dropped. Without a
  // source there is nothing to page through.
  std::vector<int64_t> GetEntries() const {
    if (params.sourceType == Source::None) return {};
    std::vector<int64_t> entries = params.heroDataList;
    std::erase_if(entries, [this](int64_t entry) {
      const ct_hero* model = Table<ct_hero>().row(ModelOfEntry(entry));
      return !model || (pagesRisingHeroes_ && model->up_star != 1);
    });
    return entries;
  }

  void TurnHero(int64_t step) {
    const std::vector<int64_t> entries = GetEntries();
    // Leaves early when there is nobody to turn to, which also keeps the division below from
    // having 0 as its divisor.
    if (entries.size() < 2) return;
    const bool areHeroes = params.sourceType == Source::HeroList;
    const int64_t place = std::ranges::find(entries, areHeroes ? choice_.heroId : choice_.modelId) - entries.begin();
    // Adding the size keeps the index from going negative. With four entries, a step back from
    // place 0 gives (0 - 1 + 4) % 4 = 3, the last, and a step on from 3 gives 8 % 4 = 0.
    const int64_t entry = entries[(place + step + std::ssize(entries)) % std::ssize(entries)];
    TakeHero(ModelOfEntry(entry), areHeroes ? entry : 0);
    // The place matters just when the new hero lacks the current tab. From the skin tab the player
    // then lands on the first tab, from others on the one at the same place.
    ShowAnew(tab_ == Tab::HeroSkin ? 0 : tabPlace_);
  }

  // Drawing

  void UpdateUI() override {
    // Comes first because it settles which tabs are on screen and where the current one stands.
    DrawTabs();
    for (const TabKind& kind : tabKinds) Show(kind.node, kind.tab == tab_);
    Show(HeroDetailNode::EquipSlots, tab_ == Tab::HeroEquip);
    Show(HeroDetailNode::SkinPicture, tab_ == Tab::HeroSkin);
    Show(HeroDetailNode::AwakeArea, tab_ == Tab::Awake);
    Show("paging", GetEntries().size() > 1);
    Show("middle", tab_ != Tab::Awake);
    Show("right", true);  // the awakening takes it away until something is selected
    Show(HeroDetailNode::Power, tab_ != Tab::Awake);
    Show("right/nameplate", tab_ == Tab::Attribute || tab_ == Tab::UpgradeStar || tab_ == Tab::HeroSkin);
    DrawLandscape();
    // The middle and the power are hidden on this tab, so they need no drawing. After paging here,
    // figureModelId_ still names the former model, and the new figure is loaded when another tab
    // is opened.
    if (tab_ == Tab::Awake) return;
    DrawMiddle();
    DrawInformation(choice_.State());
  }

  void DrawTabs() {
    drawnTabs_ = OfferedTabs();
    const auto shown = std::ranges::find(drawnTabs_, tab_, &TabKind::tab);
    if (shown != drawnTabs_.end()) tabPlace_ = shown - drawnTabs_.begin();
    // Runs over every button of the strip and not just the offered tabs, so that spare ones are
    // hidden: with four on offer, buttons 5 and 6 disappear.
    for (int64_t place = 1; place <= std::ssize(tabKinds); ++place) {
      const View button = At("left/tag_anim", place);
      button.Show("", place <= std::ssize(drawnTabs_));
      if (place > std::ssize(drawnTabs_)) continue;
      const TabKind& kind = drawnTabs_[place - 1];
      // Built from the number of the tab, not from its place: number 2 gives "label2_select" when
      // chosen and "label2" otherwise.
      button.Skin("", fmt::format("label{}{}", static_cast<int>(kind.tab), kind.tab == tab_ ? "_select" : ""));
      button.Text("name_label", tr(kind.key));
      button.Show("red_dot", HasDot(kind.tab, choice_.Owned()));
    }
  }

  void DrawLandscape() {
    // Stores the new model and compares the former one in a single step, so the background is set
    // up once per model and not at each redraw.
    if (std::exchange(landscapeModelId_, choice_.modelId) == choice_.modelId) return;
    ShowHeroBackground(At("bg"), choice_.modelId);
    Play("eff_country", GetNationName(RowOrBlank<ct_hero>(choice_.modelId).nation));
  }

  void DrawMiddle() {
    if (std::exchange(figureModelId_, choice_.modelId) != choice_.modelId)
      ShowHeroFigure(*this, At("middle/figure/commander_role"), choice_.modelId);
    Show("middle/figure", tab_ != Tab::HeroSkin);
    const Hero* hero = choice_.Owned();
    // Locking and resetting need a hero of the player's own, so a mere model shows neither button.
    Show("middle/lock_btn", hero != nullptr);
    Show("middle/reset_btn", hero != nullptr);
    if (hero) Skin("middle/lock_btn", hero->isLock ? "lock" : "unlock");
  }

  void DrawInformation(const HeroState& hero) {
    Text(HeroDetailNode::Power, tr("loc_player_ce", GetHeroFightValue(hero)));
    const View plate = At("right/nameplate");
    ShowHeroNameplate(plate, {.modelId = choice_.modelId, .star = hero.star, .stage = hero.stage});
    ShowNameplateStars(plate, choice_.modelId, hero.star);
    plate.Text("title_label", tr("loc_hero_attribute"));
  }

  // Lock and reset

  void LockHero() {
    const Hero* hero = choice_.Owned();
    if (!hero) return;
    // The wanted state is fixed before the request and copied into its handler, so the message
    // tells what was asked for, whatever has become of the hero record by then.
    const bool locks = !hero->isLock;
    RequestHeroLock(hero->heroId, locks, [locks] { Inform(locks ? "loc_hero_lock_tips" : "loc_hero_unlock_tips"); });
  }

  void ResetHero() {
    const Hero* hero = choice_.Owned();
    if (!hero) return;
    // The order decides which reason the player hears: a hero who is both in symbiosis and locked
    // gets the message about symbiosis. The last check turns away heroes who have nothing to
    // reset.
    if (hero->symbiosis) return Warn("loc_error_hero_in_symbiosis_tips");
    if (hero->isLock) return Warn("loc_hero_reset_tips1");
    if (!GetHeroIsNurturance(hero->heroId)) return Warn("loc_hero_reset_tips2");
    OpenWindow(HeroResetParams{.heroId = hero->heroId});
  }

  bool coversList_ = false;  // which is hidden until this goes back, also when somebody else has opened it anew since
  HeroDetailChoice choice_;
  Tab tab_ = Tab::Attribute;
  // The tabs behind the buttons on screen, in their order; DrawTabs replaces them at each redraw.
  std::vector<TabKind> drawnTabs_;
  size_t tabPlace_ = 0;             // among those, from 0; kept when the hero no longer has that tab
  bool pagesRisingHeroes_ = false;  // since the star tab was chosen: paging passes over those that cannot rise
  int64_t landscapeModelId_ = 0, figureModelId_ = 0;  // a redraw lets both move on
};

}  // namespace
REGISTER_WINDOW(HeroDetail, WindowHeroDetail);

}  // namespace game
