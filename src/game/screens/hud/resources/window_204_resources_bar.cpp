/*
 * Runs the strip of resource counters at the top right and lets several windows dress it at the
 * same time. Looks are kept in a stack by opener, and the last one decides the skin, the counters
 * shown and the extra currencies. A redraw writes amounts at once, while a change event makes one
 * counter run to its new value as its pipe widens. The free functions at the end reach the bar
 * through a record of the one opened last. Looks whose windows have gone are dropped on update,
 * and when none is left the bar closes.
 */
#include "shared/hud/window_204_resources_bar.h"
#include <utility>
#include "core/network.h"
#include "core/share.h"
#include "host/data_building.h"
#include "host/data_library.h"
#include "host/data_world_map.h"
#include "host/globle_func.h"
#include "protocol/module_12_building.h"
#include "records/city/data_building.h"
#include "records/player/data_guide.h"
#include "records/player/data_resource.h"
#include "records/tasks/task.h"
#include "screens/hud/main/diamond_shower.h"
#include "screens/hud/resources/window_204_resources_bar_currencies.h"
#include "shared/guide/guide_focus.h"
#include "shared/hud/hud_part.h"
#include "shared/tasks/task_go_to.h"
#include "ui/controls/counting_label.h"
#include "ui/motion.h"
#include "ui/screen_edges.h"

namespace game {
namespace {

using namespace host::ENUM_TIP_TYPE;
using HostEvent = host::EVENT_TYPE;

// The path is the prefix under which the counters' nodes are found, and the whole record goes to
// FollowGuideOrder, which shows or hides the strip during a guide.
constexpr SlidingPanel strip{.partId = 5, .path = "right_top", .side = {1, 1}, .lift = 74};

/// Which tip explains a resource, by what the player has of a shelter and an island that yields it.
struct ResourceTips {
  int64_t both, shelter, island, neither;
};

struct Counter {
  int64_t resource;  // ResourceType
  const char* skin;  // its node is this with "_anim"
  const char* button;
  // SetUp connects these to CountUp, which moves this one counter without a redraw of the bar.
  std::vector<EventId> changes;
  // Of the four that the city stores
  int64_t (*countIslands)() = nullptr;
  // Stays zeroed for diamonds, just as their countIslands stays null, so ChooseTip must not be
  // given that entry.
  ResourceTips tips = {};
};

/// From right to left.
const Counter counters[] = {
    {ResourceType::Diamond, "diamond", "zuanshi", {EVENT_TYPE::e_event_resource_diamond_reduce}},
    {ResourceType::Iron,
     "iron",
     "gangcai",
     {HostEvent::e_e_event_resource_iron_reduce, HostEvent::e_event_resource_max_iron_change},
     host::DataWorldMap::GetIronIslandSize,
     {TIP_TYPE_1016, TIP_TYPE_1017, TIP_TYPE_1018, TIP_TYPE_1019}},
    {ResourceType::Oil,
     "oil",
     "shiyou",
     {HostEvent::e_event_resource_oil_reduce, HostEvent::e_event_resource_max_oil_change},
     host::DataWorldMap::GetOilIslandSize,
     {TIP_TYPE_1006, TIP_TYPE_1009, TIP_TYPE_1012, TIP_TYPE_1015}},
    {ResourceType::Wood,
     "wood",
     "mucai",
     {HostEvent::e_event_resource_wood_reduce, HostEvent::e_e_event_resource_max_wood_change},
     host::DataWorldMap::GetWoodIslandSize,
     {TIP_TYPE_1005, TIP_TYPE_1008, TIP_TYPE_1011, TIP_TYPE_1014}},
    {ResourceType::Gold,
     "gold",
     "jinbi",
     {HostEvent::e_event_resource_gold_reduce, HostEvent::e_event_resource_max_gold_change},
     host::DataWorldMap::GetGoldIslandSize,
     {TIP_TYPE_1004, TIP_TYPE_1007, TIP_TYPE_1010, TIP_TYPE_1013}},
};

// Keeps the order of `counters`, because the index in the result becomes the place on the bar.
// Iron and oil drop out until they are unlocked and the rest close up: with both locked the list
// is diamond, wood, gold, so wood takes the second place from the right.
std::vector<int64_t> GetUsualResources() {
  std::vector<int64_t> resources;
  for (const Counter& counter : counters) {
    const bool canBeLocked = counter.resource == ResourceType::Iron || counter.resource == ResourceType::Oil;
    if (!canBeLocked || IsPlayerResourceUnlocked(counter.resource)) resources.push_back(counter.resource);
  }
  return resources;
}

double GetFillRatio(int64_t resource) { return ShareOf(GetPlayerResource(resource), GetPlayerMaxResource(resource)); }

// Needs a counter whose countIslands is set; SetUp calls it for base resources alone. For iron, a
// shelter without an island gives TIP_TYPE_1017, and an island without a shelter gives
// TIP_TYPE_1018.
int64_t ChooseTip(const Counter& counter) {
  const bool hasIsland = counter.countIslands() > 0;
  if (host::DataBuilding::IsHaveBuildingByTypeID(host::ENUM_BUILDING_MODEL_ID::BUILDING_MODEL_ID_Shelter))
    return hasIsland ? counter.tips.both : counter.tips.shelter;
  return hasIsland ? counter.tips.island : counter.tips.neither;
}

/// Leads to where a link has sent the player, or else to a level that he can attack.
void LeadOnWorldMap() {
  UnforcedGuide& guide = gUnforcedGuideData;
  if (!guide.unforcedGuideWorldMapAreaId) return WorldSelectPoint();
  // The exchange empties the point id while passing it on, so the next switch to the map does not
  // aim at the same point again.
  FocusOneWorldMapHistoryBattle(*guide.unforcedGuideWorldMapAreaId, std::exchange(guide.autoGvePointIdId, {}));
}

/// Clients are told apart by the second number of their versions.
void FetchAllianceBuilding() {
  constexpr int64_t lastVersionWithout = 821;
  const std::vector<int64_t> version = host::DataLibrary::getClientVersionNumber();
  // A version with fewer than two numbers counts as too old, which also keeps version[1] in range.
  // With {1, 821} nothing is sent; with {1, 822} the request goes out.
  if (version.size() < 2 || version[1] <= lastVersionWithout) return;
  SendQuietly(Protocol1213{}, [](const Protocol1213Reply& reply) {
    if (!reply.building) return;
    // Comes before the event, so that listeners who read the building find the new state.
    UpdateBuilding(*reply.building);
    PushEvent(EVENT_TYPE::e_event_army_group_change_shape_success);
  });
}

/// The host makes this window anew for every scene. This is the one that was opened last.
struct LastBar {
  // Weak, so that the record does not keep a closed bar alive.
  std::weak_ptr<Screen*> screen;
};
LastBar& gLastBar = NewRecord<LastBar>(Owner::Device);

struct Look {
  std::string skin = "hud";
  // An empty list differs from no value: it hides all the entries of `counters`, while no value
  // falls back to GetUsualResources.
  std::optional<std::vector<int64_t>> resources = {};  // instead of the usual ones, in this order
};

class WindowResourcesBar final : public Window<ResourcesBarParams> {
 public:
  // Connects buttons and events once. What depends on the look waits for UpdateUI, since no look
  // is known before OnOpen.
  WindowResourcesBar() : Window("res_collect_icon_hud_line.ani") {
    LetTouchesThrough();
    Place(strip.path, GetSafeAreaEdge(strip.side));
    for (const Counter& counter : counters) SetUp(counter);
    SetUpCurrencies(Row(At(strip.path), *this));
    ListenToAmounts();
    ListenToScenes();
  }

  // Going back leaves the bar alone; it closes through OnUpdate once its openers have gone.
  void GoBack() override {}

  // A known opener changes its look where it lies in the stack, so a covered window can restyle
  // itself without coming to the top. A new window goes to the end and is drawn at once. The look
  // is replaced whole, so setting a skin drops an earlier resource list, and setting a list drops
  // an earlier skin.
  void Dress(std::optional<WindowId> opener, Look look) {
    const auto own = std::ranges::find(looks_, opener, &Dressed::first);
    if (own != looks_.end())
      own->second = std::move(look);
    else  // that of the scene lies below all others
      looks_.emplace(opener ? looks_.end() : looks_.begin(), opener, std::move(look));
    Redraw();
  }

  void SetDice(int64_t itemId) {
    diceId_ = itemId;
    DrawOwnCurrencies();
  }

 private:
  View NodeOf(const Counter& counter) const { return At(fmt::format("{}/{}_anim", strip.path, counter.skin)); }

  void SetUp(const Counter& counter) {
    const Row node(NodeOf(counter), *this);
    node.Skin("", counter.skin);
    // The handlers may hold `counter` by reference, because it lies in a namespace-level array
    // that outlives the window.
    for (const EventId change : counter.changes) OnEvent(change, [this, &counter] { CountUp(counter); });
    if (IsBaseResource(counter.resource)) {
      // The tip is chosen at the tap, so it reflects the shelter and the islands of that moment.
      return OnBarButton(node, counter.button, [this, &counter] {
        host::GlobleFunc::AddGameTip(ChooseTip(counter), NodeOf(counter).Node("icon"));
      });
    }
    node.Show("diamond_increase", true);
    OnBarButton(node, counter.button, OfferDiamonds);
    OnBarButton(node, "goumai", OfferDiamonds);
  }

  void ListenToAmounts() {
    RedrawOn({HostEvent::e_event_system_refresh_window, HostEvent::e_event_change_name_end,
              HostEvent::e_event_ctype_refresh_maincity_ui, EVENT_TYPE::e_event_type_items_updated});
    for (const EventId event : std::initializer_list<EventId>{
             HostEvent::e_event_refresh_huodong, HostEvent::e_event_building_upgrade_complete,
             HostEvent::e_event_building_build_start, EVENT_TYPE::e_event_update_buildOrUpgrade_state,
             HostEvent::e_event_game_init}) {
      // Which counters stand where depends on what is unlocked. Amounts are left untouched here,
      // so a count that is running goes on.
      OnEvent(event, [this] { PlaceCounters(); });
    }
    for (const EventId event :
         {EVENT_TYPE::e_event_type_corps_battle_player_refresh, EVENT_TYPE::e_event_type_corps_card_update_map}) {
      OnEvent(event, [this] { DrawOwnCurrencies(); });
    }
    OnEvent<host::event_fly_resource_item_move_end>([this](const auto& landed) { Collect(landed.m_resourceType); });
    OnEvent<host::event_world_box>([this](const auto& box) {
      // Relies on diamonds being the first entry of `counters`.
      if (box.boxType == ResourceIcon::Diamond) PlayDiamondShower(*this, NodeOf(counters[0]), box);
    });
    OnEvent(HostEvent::e_event_build_army_group_resource_update, FetchAllianceBuilding);
  }

  void ListenToScenes() {
    OnEvent(HostEvent::e_event_worldmap_scene_switch_head, LeadOnWorldMap);
    OnEvent(HostEvent::e_event_switch_recorder_mode, [this] { FollowRecorderMode(At(strip.path)); });
    OnEvent<host::event_trigger_action_hide_show_main_city_ui_by_part>(
        [this](const auto& order) { FollowGuideOrder(*this, strip, order); });
  }

  void OnOpen() override {
    gLastBar.screen = Life();
    // With its old entry erased, a window that opens the bar again comes out on top. Otherwise
    // Dress would find that entry and leave it where it lay.
    std::erase_if(looks_, [this](const Dressed& dressed) { return dressed.first == params.opener; });
    Dress(params.opener, {params.skinName});
    PlayHudAnimation(*this, params.animationName);
  }

  void OnClose() override { looks_.clear(); }

  /// A scene that has no bar, such as a battle, keeps its own buttons in that corner, and nothing else would close it.
  void OnUpdate(double /*elapsed*/) override {
    // The scene's look has no window to ask about, so it does not expire here and keeps the bar
    // open.
    const auto hasGone = [](const Dressed& dressed) { return dressed.first && !IsWindowShow(*dressed.first); };
    if (std::erase_if(looks_, hasGone) == 0) return;
    looks_.empty() ? CloseWindow(WindowId::ResourcesBar) : Redraw();
  }

  // While a window's look lies above the scene's, the window's is drawn; when that window goes,
  // the scene's comes back.
  Look GetLook() const { return looks_.empty() ? Look() : looks_.back().second; }

  void UpdateUI() override {
    Skin("", GetLook().skin);
    PlaceCounters();
    for (const Counter& counter : counters) {
      ShowAmount(NodeOf(counter).At("numLabel"), GetPlayerResource(counter.resource));
      if (IsBaseResource(counter.resource)) DrawPipe(counter);
    }
    DrawOwnCurrencies();
  }

  /// Draws the counters that other looks lack. A whole redraw would stop the amounts that are counting up.
  void DrawOwnCurrencies() { DrawCurrencies(At(strip.path), GetLook().skin, diceId_); }

  // Place 0 lies at x = -45 and each further one 75 to the left, so the fifth is at -345. A
  // resource that is not in the list gets a place equal to the list's size, which marks it as
  // unlisted. Diamonds that a look hides still keep their slot, so the others do not move up.
  void PlaceCounters() {
    constexpr double firstX = -45, spacing = 75;
    const Look look = GetLook();
    const std::vector<int64_t> shown = look.resources ? *look.resources : GetUsualResources();
    for (const Counter& counter : counters) {
      const View node = NodeOf(counter);
      const auto place = std::ranges::find(shown, counter.resource) - shown.begin();
      const bool isListed = place < std::ssize(shown);
      node.Show("", isListed && !(counter.resource == ResourceType::Diamond && HidesDiamonds(look.skin)));
      if (isListed) node.Place("", {firstX - spacing * static_cast<double>(place), node.PositionOf().y});
      host::GlobleFunc::RegisterResouceInfo(ToIconId(counter.resource), node.Node("icon"));
    }
  }

  /// The bar of a full storage is yellow.
  void DrawPipe(const Counter& counter) {
    const View node = NodeOf(counter);
    const double ratio = GetFillRatio(counter.resource);
    // A widening begun by CountUp has to end first, or it would go on changing the width that is
    // set below.
    Motion(*this, node.At("pipe")).Stop();
    node.Show("pipe", ratio < 1);
    node.Show("pipe_yellow", ratio >= 1);
    for (const char* pipe : {"pipe", "pipe_yellow"}) node.Width(pipe, pipeWidth_ * ratio);
  }

  // Label and pipe run side by side. The normal pipe shows while it widens, even if the storage is
  // full, and DrawPipe picks the colour when the movement ends.
  void CountUp(const Counter& counter) {
    const View node = NodeOf(counter);
    CountToAmount(node.At("numLabel"), GetPlayerResource(counter.resource));
    if (!IsBaseResource(counter.resource)) return;
    node.Show("pipe", true);
    node.Show("pipe_yellow", false);
    Motion(*this, node.At("pipe")).WidenTo(pipeWidth_ * GetFillRatio(counter.resource), 1400ms, [this, &counter] {
      DrawPipe(counter);
    });
  }

  /// Flying icons have landed. The host names them by their ResourceIcon.
  void Collect(int64_t iconId) {
    for (const Counter& counter : counters) {
      if (ToIconId(counter.resource) != iconId) continue;
      NodeOf(counter).Play("", "shouji");
      CountUp(counter);
    }
  }

  using Dressed = std::pair<std::optional<WindowId>, Look>;  // by an open window, or by the scene
  // Runs from bottom to top, with at most one entry per opener. The scene's entry, which has no
  // window id, comes first.
  std::vector<Dressed> looks_;
  // Read while the window is built, before a draw scales the pipe, and taken from gold for all
  // base resources. Read later, it could already be shortened by a ratio, and the next draw would
  // shorten it again.
  const double pipeWidth_ = At(strip.path).SizeOf("gold_anim/pipe").width;
  // The item counted in the look "millionaire_dice" until SetDice names another.
  int64_t diceId_ = 161340006;
};

// Does nothing when no bar is open. The cast holds because gLastBar is written in
// WindowResourcesBar::OnOpen alone.
void WithOpenBar(const std::function<void(WindowResourcesBar&)>& change) {
  const std::weak_ptr<Screen*> bar = gLastBar.screen;
  Screen::RunIfOpen(bar, [&] { change(static_cast<WindowResourcesBar&>(**bar.lock())); });
}

}  // namespace
REGISTER_WINDOW(ResourcesBar, WindowResourcesBar);

// The window goes first, because OnUpdate treats a look whose opener is not shown as gone.
void OpenWithResourcesBar(WindowId window, std::string_view skinName) {
  OpenWindow(window);
  OpenWindow(ResourcesBarParams{.skinName = std::string(skinName), .opener = window});
}

void ResourcesBar::UpdateViewSkin(WindowId opener, std::string_view skinName) {
  WithOpenBar([&](WindowResourcesBar& bar) { bar.Dress(opener, {std::string(skinName)}); });
}

// The skin falls back to "hud", as the new look names none. The first of `resources` stands at the
// far right.
void ResourcesBar::UpdateHudSkin(WindowId opener, const std::vector<int64_t>& resources) {
  WithOpenBar([&](WindowResourcesBar& bar) { bar.Dress(opener, {.resources = resources}); });
}

void ResourcesBar::UpdateItemByID(int64_t itemId) {
  WithOpenBar([&](WindowResourcesBar& bar) { bar.SetDice(itemId); });
}

}  // namespace game
