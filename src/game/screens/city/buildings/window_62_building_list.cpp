/*
 * Offers the buildings of the catalogue in tabs and has the host add the one that is chosen.
 * UpdateUI filters one catalogue by tab, for the badges as well as for the rows, and DrawEntry
 * decides whether a row can be built from. Two guides cut in: the unforced one merely points at a
 * tab or a row, while the tutorial holds the window through focusLayer_ until the right row is
 * tapped. Choose, Build and GoBack therefore ask IsHeldByTutorial before they act.
 */
#include <utility>
#include "core/config_model_group.h"
#include "core/text/localization.h"
#include "host/data_army.h"
#include "host/data_library.h"
#include "host/data_player.h"
#include "host/event_classes.h"
#include "host/windows.h"
#include "records/city/building_catalogue.h"
#include "records/city/config_building.h"
#include "records/player/data_guide.h"
#include "screens/city/sideways_list.h"
#include "shared/guide/guide_focus.h"
#include "shared/icons/building_icon.h"
#include "shared/icons/cost_text.h"
#include "tables/ct_new_buildings.h"
#include "ui/bottom_strip.h"
#include "ui/controls/tabs.h"
#include "ui/guide_lock.h"
#include "ui/window.h"

namespace game {
namespace {

struct Tab {
  int64_t number;  // and the type of its button
  const char* node;
  const char* caption;
};
constexpr Tab tabs[] = {{1, "jingji", "loc_economy"}, {2, "fangyu", "loc_defense"}, {3, "zhichi", "loc_support"}};

constexpr double itemWidth = 130, listHeight = 212;

/// Outlasts the window, which goes with its scene.
struct LastChoice {
  int64_t tab = 1;
};
LastChoice& gLastChoice = NewRecord<LastChoice>(Owner::Device);

/// The tutorial's choice counts once.
int64_t TakeTabToShow() {
  if (!host::DataPlayer::IsInGuideStatus()) return gLastChoice.tab;
  // The page is emptied as it is read, so a second call during the tutorial gives tab 1. A page
  // below 1 is raised to 1 as well.
  return std::max<int64_t>(std::exchange(gBuildingListTutorial.page, std::nullopt).value_or(1), 1);
}

void DrawPicture(const View& picture, int64_t modelId, bool isGrey) {
  ShowBuildingPicture(picture, {.modelId = modelId, .level = 1});
  const bool hasPose = picture.Node().sharedData().hasAnimationNamed("ui_build_ui1");
  // Not every picture has the pose "ui_build_ui1"; one without it plays "ui_build_yuandi". Grey
  // goes before both.
  picture.Play("", isGrey ? "ui_build_hui1" : hasPose ? "ui_build_ui1" : "ui_build_yuandi");

  // The flag may hang in a nested body or directly in the picture, and some pictures have none.
  const View body = picture.Has("body") ? picture.At("body") : picture;
  if (!body.Has("qizi")) return;
  ShowNationFlag(body.At("qizi"));
  isGrey ? body.Play("qizi", "big_hui") : body.Hold("qizi", "big", 0);  // held, the flag goes on waving
}

void DrawTerms(const View& terms, const CatalogueEntry& entry, const ct_new_buildings& level) {
  terms.Text("time_label", tr("loc_buildtime") + Local::FormatRestTime(seconds(level.levelup_time)));
  terms.Text("count_label", fmt::format("{}/{}", entry.num, entry.maxNum));
  const std::vector<Amount> costs = GetBuildingCosts(level);
  terms.Show("res_anim", !costs.empty());
  // The skin is named for the number of costs: two give "res2", and the loop then fills slots 1
  // and 2. With no costs the block is hidden and no skin is asked for.
  if (!costs.empty()) terms.Skin("res_anim", fmt::format("res{}", costs.size()));
  int64_t number = 0;
  for (const Amount& cost : costs) {
    const View slot = terms.At("res_anim/res", ++number);
    slot.Skin("", GetResourcesSkinName(cost.id));
    slot.Text("number_label", cost.count);
  }
}

/// The strip at the bottom of the city from which a new building is chosen.
class WindowBuildingList final : public BottomStrip<WindowBase> {
 public:
  WindowBuildingList() : BottomStrip("ui_jianzao_building_banzi.ani") {
    SetNeedMask(true);
    SetCloseableMask(true);
    StandAtBottom(PositionOf("slider").y + listHeight);
    ClosesOn("fanhui");
    for (const Tab& tab : tabs) ConnectTab(tab);
    // The guides wait for the end of the opening animation, as they point at rows that have to be
    // in place.
    OnAnimationEnd("kaishi", [this] {
      list_.SetCanScroll(true);
      PushEvent(host::EVENT_TYPE::e_event_trigger_event_enter_building_list_ui);
      CheckUnforcedGuide();
    });
    OnEvent<host::event_trigger_action_focus_building_in_building_list>(
        [this](const auto& focus) { TutorialFocusBuilding(focus.m_buildingIndex, focus.m_bIsUnforced); });
    // Dropping the layer ends the hold, so the window can be closed and its tabs changed again.
    OnEvent(host::EVENT_TYPE::e_event_trigger_action_guide_end, [this] { focusLayer_.reset(); });
  }

  void GoBack() override {
    // While the tutorial holds the window, going back does nothing. Build therefore has to end the
    // hold before it calls this.
    if (!IsHeldByTutorial()) WindowBase::GoBack();
  }

 private:
  void ConnectTab(const Tab& tab) {
    Text(fmt::format("{}/label", tab.node), tr(tab.caption));
    const std::string type = TextOf(tab.number);
    // The handlers keep a reference to the tab, which holds because ConnectTab is given elements
    // of the constant array tabs and not copies.
    OnButton(type, Gesture::Press, [this, &tab] {
      // The tab that is open already does not react to a touch.
      if (tab.number != tab_) Play(tab.node, "Push");
    });
    OnButton(type, Gesture::Release, [this, &tab] {
      if (tab.number != tab_) Play(tab.node, "Release");
    });
    OnButton(type, [this, &tab] { Choose(tab.number); });
  }

  void OnOpen() override {
    focusLayer_.reset();
    catalogue_ = GetBuildingCatalogue();
    // Set before the first drawing, which marks this tab and lists its rows.
    tab_ = TakeTabToShow();
    Play("", "kaishi");
  }

  void Fetch() override { catalogue_ = GetBuildingCatalogue(); }

  void Choose(int64_t tab) {
    // A tap on the open tab would otherwise scroll its list back to the top.
    if (tab == tab_ || IsHeldByTutorial()) return;
    gLastChoice.tab = tab;
    tab_ = TakeTabToShow();
    list_.ScrollToTop();
    UpdateUI();  // now, as the guide may point at a row next
    CheckUnforcedGuide();
  }

  std::vector<CatalogueEntry> EntriesOf(int64_t tab) const {
    std::vector<CatalogueEntry> entries = catalogue_;
    std::erase_if(entries, [&](const CatalogueEntry& entry) { return entry.tab != tab; });
    return entries;
  }

  void UpdateUI() override {
    for (const Tab& tab : tabs) {
      int64_t buildable = 0;
      // The badge adds up what can still be built: entries with 2 and 1 left show 3.
      for (const CatalogueEntry& entry : EntriesOf(tab.number)) buildable += entry.Buildable();
      DrawTab(At(tab.node), tab.number == tab_);
      DrawBadge(At(tab.node), buildable);
    }
    list_.Show(EntriesOf(tab_));
  }

  void DrawEntry(const CatalogueEntry& entry, const Row& row) {
    const ct_new_buildings* level = GetBuildingRow(entry.modelId);
    const std::optional<std::string> refusal = FindBuildRefusal(entry);
    row.Skin("", refusal ? "huise" : "caise");
    DrawPicture(row.At("build_anim"), entry.modelId, refusal.has_value());
    row.Text("name_label", GetBuildingName(level));
    row.Text("note_label", GetBuildingNote(level));
    row.Text("notice_label", refusal.value_or(""));
    // During the tutorial the terms are shown even if nothing more can be built. Without a table
    // row there is nothing to show.
    const bool hasTerms = level && (entry.Buildable() > 0 || host::DataPlayer::IsInGuideStatus());
    row.Show("terms", hasTerms);
    if (hasTerms) DrawTerms(row.At("terms"), entry, *level);

    for (const Gesture gesture : {Gesture::Press, Gesture::Enter}) {
      // Each handler has a copy of the view, since it runs long after DrawEntry has returned.
      row.OnButton(anyButton, gesture, [view = View(row)] { view.Play("", "Push"); });
    }
    for (const Gesture gesture : {Gesture::Release, Gesture::Exit}) {
      row.OnButton(anyButton, gesture, [view = View(row)] { view.Play("", "Release"); });
    }
    // A refused row still moves under the finger, but it has no handler that builds.
    if (!refusal) row.OnButton(anyButton, [this, modelId = entry.modelId] { Build(modelId); });
  }

  void Build(int64_t modelId) {
    if (IsHeldByTutorial()) {
      // While the tutorial holds the window, a tap on another building is dropped.
      if (modelId != focusedModelId_) return;
      ContinueTutorial();
    }
    const bool isMine = modelId == host::ENUM_BUILDING_MODEL_ID::BUILDING_MODEL_ID_Landmine;
    // A landmine is added at the level of its technology, any other building at level 1.
    const int64_t level = isMine ? host::DataArmyTechnology::getTechnologyLevelByGroupID(modelId) : 1;
    host::DataBuilding::AddPlayerBuilding(modelId, host::DataPlayer::GetNationType(), level);
    GoBack();
  }

  // The guides. The base's TakeGuideFocus will not do: the arrow stands above the row, and a touch outside is held,
  // too.

  void CheckUnforcedGuide() {
    const std::optional<int64_t> target = gUnforcedGuideData.unforcedGuideBuildingModelId;
    if (!gUnforcedGuideData.isInUnforcedGuide || !target) return;
    for (const Tab& tab : tabs) {
      const std::vector<CatalogueEntry> entries = EntriesOf(tab.number);
      const auto found = std::ranges::find(entries, *target, &CatalogueEntry::modelId);
      if (found == entries.end()) continue;
      // The building is in another tab, so its tab button is pointed at first. After the tap
      // Choose calls this again, and then the row is found in the open tab.
      if (tab.number != tab_) return FocusOneButton(At(fmt::format("{}Button", tab.node)));
      // The position counts from 1 within the filtered entries, the same order that the list
      // shows. It reaches TutorialFocusBuilding as an event.
      return PushEvent(host::event_trigger_action_focus_building_in_building_list{
          .m_buildingIndex = found - entries.begin() + 1, .m_bIsUnforced = true});
    }
  }

  /// From 1.
  void TutorialFocusBuilding(int64_t position, bool isUnforced) {
    constexpr host::Point aboveTheRow{0, 75};
    // The list may be shorter than the guide expects; such a position is ignored.
    if (position < 1 || position > std::ssize(list_.Items())) return;
    const auto index = static_cast<size_t>(position - 1);
    const auto button = list_.HoldAt(index).Node("btn").shared_from_this();
    if (isUnforced) {
      list_.SetCanScroll(true);
      SetFocusArrow(0);
    } else {
      // The model is remembered and not the position, as Build is told only the model.
      focusedModelId_ = list_.Items()[index].modelId;
      focusLayer_ = std::static_pointer_cast<host::GuideLayer>(
          host::WindowManager::GetCurrentWindowManager().GetWindowByID(host::WINDOW_TYPE::LAYER_SCENE_TRIGGER));
    }
    PushEvent(host::event_trigger_layer_focus_button{.m_pButtonNode = button, .m_offset = aboveTheRow});
  }

  // Both are needed: the layer is kept from the moment a row is pointed at, but it holds the
  // window only while it has a button in focus.
  bool IsHeldByTutorial() const { return focusLayer_ && focusLayer_->getFocusButtonNode(); }

  void ContinueTutorial() {
    constexpr int64_t buildingChosen = 2;
    host::DataCountRecord::saveGuideStepValue(buildingChosen);
    // Emptied first, so that IsHeldByTutorial is false when Build goes back, while the local
    // pointer keeps the layer for the calls below. Call this only while the window is held, as the
    // layer is used without a check.
    const auto guide = std::exchange(focusLayer_, nullptr);
    guide->cleanFocusState();
    LockScreenForGuide(guide, {});
  }

  std::vector<CatalogueEntry> catalogue_;  // as of the opening
  int64_t tab_ = 1;
  std::shared_ptr<host::GuideLayer> focusLayer_;  // while the tutorial points at a row …
  int64_t focusedModelId_ = 0;                    // … which shows this
  List<CatalogueEntry> list_{
      *this, "slider",
      FitSidewaysList(At("slider"), {GetScreenSize().width, listHeight}, "jianzao_item.ani", itemWidth),
      &WindowBuildingList::DrawEntry};
};

}  // namespace
REGISTER_WINDOW(BuildingList, WindowBuildingList);

}  // namespace game
