/*
 * Shows a row of search icons, one for each kind of target, and keeps a detail window open for the
 * chosen one. Opening the window and touching an icon both end in Choose, which stores the kind,
 * redraws the row and opens the details at the icon's place on the screen. A touch on a locked
 * icon changes nothing and at most brings up a warning.
 */
#include "screens/worldmap/targets/window_638_slg_search_hud.h"
#include <array>
#include "core/text/localization.h"
#include "records/player/data_resource.h"
#include "screens/worldmap/slg_openers.h"
#include "screens/worldmap/targets/window_639_slg_search_detail.h"
#include "ui/window.h"

namespace game {
namespace {

/// By SLGSearchType.
constexpr std::array iconSkins{"npc", "boss", "gold", "wood", "oil", "iron"};
constexpr int64_t kindCount = std::ssize(iconSkins);

// A kind for which GetSearchedResource finds nothing has no lock at all.
bool IsLocked(int64_t kind) {
  const std::optional<int64_t> resource = GetSearchedResource(kind);
  return resource && !IsPlayerResourceUnlocked(*resource);
}

// Kinds other than these two stay silent, even if they are locked.
void TellWhenItOpens(int64_t kind) {
  constexpr int64_t headquartersForOil = 6, headquartersForIron = 9;
  if (kind == SLGSearchType::Oil) Warn("loc_upgradehq_unlock", headquartersForOil);
  if (kind == SLGSearchType::Steel) Warn("loc_upgradehq_unlock", headquartersForIron);
}

class WindowSLGSearchHud final : public Window<SLGSearchHudParams> {
 public:
  WindowSLGSearchHud() : Window("ui_hud_slg_search.ani") {
    for (int64_t kind = 0; kind < kindCount; ++kind) {
      IconOf(kind).Skin("icon_anim", iconSkins[kind]);
      IconOf(kind).Text("name_label1", tr(fmt::format("loc_slg_searcher_name_{}", kind + 1)));
    }
    ClosesOn("fanhui");
    OnButton("icon", {.count = kindCount, .node = "search_icon"}, [this](const Button& icon) {
      // Buttons count from 1 and kinds from 0: button 3 is kind 2, with the skin "gold".
      const int64_t kind = icon.id - 1;
      IsLocked(kind) ? TellWhenItOpens(kind) : Choose(kind);
    });
  }

  void GoBack() override {
    Window::GoBack();
    CloseSLGSearchView();
  }

 private:
  void OnOpen() override {
    // A type out of range goes to the nearest end: -1 becomes 0, and 9 becomes 5. The lock is not
    // asked here, so a caller can open the details of a locked kind.
    Choose(std::clamp<int64_t>(params.searchType, 0, kindCount - 1));
    PlayThen("", "enter", [] { PushEvent(host::EVENT_TYPE::e_event_trigger_event_enter_slg_search_ui); });
  }

  void UpdateUI() override {
    for (int64_t kind = 0; kind < kindCount; ++kind) {
      // The lock goes before the choice: a locked kind plays "unlocked" even while it is the
      // chosen one.
      IconOf(kind).Play("icon_anim", IsLocked(kind) ? "unlocked" : kind == kind_ ? "select" : "ordinary");
    }
  }

  /// Its buttons take their touches first.
  bool OnTouchBegan(Offset) override {
    GoBack();
    return false;
  }

  void Choose(int64_t kind) {
    kind_ = kind;
    Redraw();
    // The details read their level and place only in OnOpen, so they are closed first and then
    // opened with the new kind.
    CloseWindow(WindowId::SLGSearchDetail);
    OpenWindow(SLGSearchDetailParams{.searchType = kind, .pos = IconOf(kind).OnScreen()});
  }

  View IconOf(int64_t kind) const { return At("search_icon", kind + 1); }

  int64_t kind_ = 0;
};

}  // namespace
REGISTER_WINDOW(SLGSearchHud, WindowSLGSearchHud);

}  // namespace game
