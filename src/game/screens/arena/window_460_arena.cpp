/*
 * Lists the competitive modes as a sideways row of cards and sends the player into the one he
 * picks. A constant table describes the modes; opening the window filters and sorts it once, and
 * each redraw then builds the cards from that list. While drawing, the cards record when their
 * state next changes, and a check each second refreshes the window at that moment. Red point
 * events refresh it too. A jump index or a tutorial event can bring a certain card into view.
 */
#include "screens/arena/window_460_arena.h"
#include <algorithm>
#include "core/jump_func.h"
#include "core/tables.h"
#include "core/text/localization.h"
#include "core/timeutils.h"
#include "host/anim_node.h"
#include "host/event_classes.h"
#include "records/alliance/data_corps.h"
#include "records/alliance/data_corps_battle.h"
#include "records/arena/data_hero_arena.h"
#include "records/battle/data_battle.h"
#include "records/modes/data_expedition.h"
#include "records/modes/data_maze.h"
#include "records/modes/data_ore.h"
#include "records/player/data_function_unlock.h"
#include "screens/arena/heroes/hero_arena_openers.h"
#include "screens/arena/season/season_openers.h"
#include "screens/modes/maze/maze_openers.h"
#include "shared/alliance/corps_battle_drawing.h"
#include "shared/guide/guide_focus.h"
#include "tables/ct_function_unlock.h"
#include "ui/controls/countdown.h"
#include "ui/full_screen.h"
#include "ui/window.h"

namespace game {
namespace {

// What the hub needs to know of a mode: how its card looks, whether it has a red dot and how it is
// opened. Behaviour that differs by mode beyond this is chosen by `function` in the drawing code.
struct Mode {
  int64_t function;  // a FUNC_UNLOCK_TYPE
  const char* skin;
  const char* nameKey;
  const char* descKey;
  bool (*hasDot)();
  void (*open)();
  bool checksItsLock = false;       // its opener does; for the others the hub has to
  std::string_view guideName = {};  // by which the tutorial points at it
};

// The list holds pointers into this table and compares modes by address, so entries must not be
// copied. To add a mode, add a row here; its place on screen comes from ct_function_unlock.
constexpr Mode modes[] = {
    {FUNC_UNLOCK_TYPE::pvp, "arena6", "loc_season", "loc_season_info", IsShowPVPRedPoint, [] { OpenPvpUI(); },
     /*checksItsLock=*/true, "pvp"},
    {FUNC_UNLOCK_TYPE::CorpsBattle, "arena1", "loc_corps_war", "loc_corps_war_info", IsShowCorpsBattleRedPoint,
     [] { OpenCorpsBattleMainWindow(); }},
    {FUNC_UNLOCK_TYPE::heroArena, "arena2", "loc_commander_battle", "loc_commander_battle_info",
     IsShowHeroArenaRedPoint, [] { RequestOpenHeroArenaWindow(); }, /*checksItsLock=*/false, "node"},
    {FUNC_UNLOCK_TYPE::maze, "arena3", "loc_maze", "loc_maze_label_intro", [] { return false; }, OpenMazeView},
    {FUNC_UNLOCK_TYPE::ore, "arena4", "loc_armoury_battle", "loc_armoury_battle_info", IsShowOreRedPoint,
     [] { OpenOreMainWindow(); }, /*checksItsLock=*/true},
    {FUNC_UNLOCK_TYPE::expedition, "arena5", "loc_expedition", "loc_expedition_dec", IsShowExpeditionRedPoint,
     [] { RequestOpenExpedition(); }, /*checksItsLock=*/true, "expedition"},
};

/// The modes that the game has, open to the player or not.
std::vector<const Mode*> ListModes() {
  std::vector<const Mode*> listed;
  for (const Mode& mode : modes) {
    if (HasFunc(mode.function)) listed.push_back(&mode);
  }
  // Modes with the same zb_order keep the order of the table above, because the sort is stable.
  // The filter runs first, so the row of a mode that the game lacks is not looked up.
  std::ranges::stable_sort(listed, {},
                           [](const Mode* mode) { return Table<ct_function_unlock>().at(mode->function).zb_order; });
  return listed;
}

// An open alliance war is still of no use to a player without an alliance, so this is checked
// apart from the function's own lock.
bool LacksAlliance(const Mode& mode) { return mode.function == FUNC_UNLOCK_TYPE::CorpsBattle && !IsHasCorps(); }

void DrawLock(const View& entry, std::string_view condition) {
  entry.Play("", "unlocked");  // the layout's name for the locked look
  entry.Text("unlocked_label", condition);
}

void DrawStatus(const View& entry, const char* key) {
  entry.Play("", "truce");
  entry.Text("truce_label", tr(key));
}

/// The competition hub: a card for each mode.
class WindowArena final : public Window<ArenaParams> {
 public:
  WindowArena() : Window("popup_460.ani") {
    TakeWholeScreen(*this);
    Place("left", {-GetSafeAreaSize().width / 2, PositionOf("left").y});
    Text("back_anim/btn_label", tr("loc_hud_combat_button"));
    ClosesOn("fanhui");
    for (const EVENT_TYPE event :
         {EVENT_TYPE::e_event_type_corps_battle_red_point_refresh, EVENT_TYPE::e_event_type_ore_red_point_refresh,
          EVENT_TYPE::e_event_type_hero_arena_red_point_update, EVENT_TYPE::e_event_type_expedition_wipe_success,
          EVENT_TYPE::e_event_type_pvp_red_point_update}) {
      OnEvent(event, [this] { Refresh(); });
    }
    OnEvent<host::event_trigger_action_focus_ui_node>([this](const auto& focus) {
      if (focus.m_windowId == static_cast<int64_t>(params.window)) PointAt(focus.m_nodePathName);
    });
  }

 private:
  void OnOpen() override {
    Play("", "Push");
    // Taken once per opening. A refresh redraws these same modes and does not look for new ones.
    showFuncList_ = ListModes();
    Fetch();
    RunLater(10ms, [] { PushEvent(host::EVENT_TYPE::e_event_trigger_event_enter_contend_for_hegemony_ui); });
  }

  void Fetch() override { FetchSeasonForDot(); }

  void UpdateUI() override {
    // Must precede the drawing, which fills both again. A time left over from the last drawing
    // would stay the minimum in RedrawAt, and once past it would cause a refresh each second.
    nextChange_.reset();
    goButtons_.clear();
    list_.Show(showFuncList_);
    // jumpIndex counts from 1 and the list from 0, so 4 scrolls to index 3. With 0, which means no
    // jump, the -1 is raised to 0 and the list starts at its beginning.
    list_.ScrollTo(static_cast<size_t>(std::max<int64_t>(params.jumpIndex - 1, 0)));
  }

  void OnSecond() override {
    // The redraw clears the time and sets the next one, so a change that has passed is handled
    // once.
    if (nextChange_ && *nextChange_ <= timeutils::Now()) Refresh();
  }

  void Refresh() {
    Fetch();
    Redraw();
  }

  /// From 1.
  int64_t PositionOfMode(const Mode* mode) const {
    return std::ranges::find(showFuncList_, mode) - showFuncList_.begin() + 1;
  }

  void DrawEntry(const Mode* mode, const Row& entry) {
    const View goButton = entry.At("goto_anim");
    // Kept weakly, since the list owns the cards and may drop them while the map still has the
    // entry.
    goButtons_[mode] = goButton.Node().weak_from_this();
    entry.Skin("", mode->skin);
    entry.Text("name_label", tr(mode->nameKey));
    entry.Text("desc_label", tr(mode->descKey));
    entry.Show("time_label", false);
    DrawState(*mode, entry);
    if (mode->function == FUNC_UNLOCK_TYPE::maze) DrawMazeWeek(entry);
    goButton.Text("btn_label", tr("loc_task_button_goto"));
    goButton.Show("reddot", mode->hasDot());
    entry.OnButton("qianwang", [this, mode] { Enter(*mode); });
    // Positions start at 1, so a jumpIndex of 0 matches no card.
    if (PositionOfMode(mode) == params.jumpIndex) FocusOneButton(goButton);
  }

  void DrawState(const Mode& mode, const View& entry) {
    // The order of the cases matters. The function's own lock comes first, then the missing
    // alliance, and the stage of the war is shown just to those who could take part.
    const FuncUnlock unlock = GetFuncUnlock(mode.function);
    if (!unlock.isUnlock) {
      DrawLock(entry, unlock.condition);
      if (unlock.opensAt) CountDown(entry.At("unlocked_label"), "loc_maze_unlock_countdown", *unlock.opensAt);
    } else if (LacksAlliance(mode)) {
      DrawLock(entry, tr("loc_corps_war_open_tips"));
    } else if (mode.function == FUNC_UNLOCK_TYPE::CorpsBattle) {
      DrawStatus(entry, GetCorpsBattleStageKey(gCorpsBattleData.stage));
    } else {
      entry.Play("", "idle");
    }
  }

  /// The last hour of the week is its settlement, and the countdown ends where that begins.
  void DrawMazeWeek(const View& entry) {
    constexpr seconds settlement = 1h;
    const seconds now = timeutils::Now(), leftOfWeek = timeutils::GetTimeUntilMonday(now);
    // With 30 minutes left the card shows the settlement and is redrawn when the week turns. With
    // 10 hours left it counts down 9 hours, and the redraw at their end switches it to the
    // settlement.
    if (leftOfWeek < settlement) {
      DrawStatus(entry, "loc_seasons_settlement_button");
      return RedrawAt(now + leftOfWeek);
    }
    entry.Show("time_label", true);
    CountDown(entry.At("time_label"), "loc_maze_label_countdown", now + leftOfWeek - settlement);
  }

  // Pairs the visible countdown with a redraw at its end, so that the card doesn't stay at zero in
  // its old state.
  void CountDown(const View& label, const char* key, seconds end) {
    ShowTimeLeft(*this, label, {.end = end, .key = key});
    RedrawAt(end);
  }

  // Keeps the earliest time of the cards drawn. When none is set yet, value_or makes the new time
  // compare with itself and win.
  void RedrawAt(seconds time) { nextChange_ = std::min(nextChange_.value_or(time), time); }

  void Enter(const Mode& mode) {
    // Modes that check their own lock are passed on, so that the player doesn't get the same tip
    // twice.
    if (!mode.checksItsLock && !IsFuncOpen(mode.function, /*showTip=*/true)) return;
    if (LacksAlliance(mode)) return Warn("loc_corps_war_open_tips");
    // The jump is over once the player enters a mode. Otherwise later redraws would scroll back
    // and focus that button again.
    params.jumpIndex = 0;
    mode.open();
  }

  // Serves the tutorial: scrolls until the named mode is among the visible cards, then announces
  // its button node for focusing.
  void PointAt(std::string_view guideName) {
    constexpr int64_t shownAtOnce = 3;
    const auto mode = std::ranges::find(showFuncList_, guideName, &Mode::guideName);
    // Several modes have no guide name, and an empty search would match the first of them.
    if (guideName.empty() || mode == showFuncList_.end()) return;
    const int64_t position = PositionOfMode(*mode);
    // Makes the card the last of the three in view: position 5 scrolls to index 2, which shows
    // cards 3, 4 and 5. The first three need no scrolling.
    if (position > shownAtOnce) list_.ScrollTo(static_cast<size_t>(position - shownAtOnce));
    // For a card that was not drawn, the lookup adds an empty pointer, lock() gives null and no
    // event is sent.
    if (const auto button = goButtons_[*mode].lock())
      PushEvent(host::event_trigger_layer_focus_button{.m_pButtonNode = button});
  }

  std::vector<const Mode*> showFuncList_;
  std::optional<seconds> nextChange_;  // when the first of the entries that were drawn no longer holds
  std::map<const Mode*, std::weak_ptr<host::engine::Node>> goButtons_;  // of those entries
  List<const Mode*> list_{*this,
                          "slider",
                          {.row = "select_goto_res_arena_ui.ani", .rowHeight = 200, .isSideways = true},
                          &WindowArena::DrawEntry};
};

// The registration is a side effect of initialising this constant, whose value itself is not used.
[[maybe_unused]] const bool isJumpTarget = RegisterJumpTarget(
    WindowId::Arena, "jumpIndex", [](int64_t index) { OpenWindow(ArenaParams{.jumpIndex = index}); });

}  // namespace
REGISTER_WINDOW(Arena, WindowArena);

}  // namespace game
