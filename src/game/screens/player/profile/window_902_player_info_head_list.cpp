/*
 * Shows the player's cosmetics, one kind per tab, with a preview of the selected one and a button
 * to put it on or to find out how to get it. ShowTab starts each view: it selects the cosmetic in
 * use, fills the grid and scrolls to it. The selection is kept as an id, which Selected looks up
 * in the grid's items whenever it is needed. Taps on a cell change the id through Select, and
 * later redraws use the items already listed.
 */
#include "screens/player/profile/window_902_player_info_head_list.h"
#include <array>
#include "core/among.h"
#include "core/jump_func.h"
#include "core/text/localization.h"
#include "core/timeutils.h"
#include "host/globle_func.h"
#include "screens/player/profile/window_341_skin_active.h"
#include "shared/players/cosmetic_catalogue.h"
#include "ui/buttons.h"
#include "ui/controls/tabs.h"
#include "ui/lists/list.h"
#include "ui/window.h"

namespace game {
namespace {

// The starsKey of the heads is never looked up, because UpdateUI leaves out the sum of stars for
// that kind.
struct KindLook {
  const char* tabName;
  const char* skin;           // of the window
  const char* iconAnimation;  // of a cell
  const char* starsKey;       // of the sum of the kind's stars
};

/// In the order of CosmeticKind.
constexpr std::array<KindLook, 5> kindLooks{{
    {"loc_player_head", "head", "head", ""},
    {"loc_player_frame", "head_frame", "frame", "loc_player_frame_star"},
    {"loc_player_skin_castle", "city", "city", "loc_player_skin_castle_star"},
    {"loc_player_skin_name_frame", "name", "name", "loc_player_skin_name_frame_star"},
    {"loc_player_skin_march", "march", "march", "loc_player_skin_march_star"},
}};
// The grid's layout and the scroll arithmetic in ShowTab both depend on this number, so they have
// to share it.
constexpr int cellsInRow = 4;

// Tabs count from 1 and the kinds from 0: tab 3 gives the kind 2, whose look is "city".
CosmeticKind KindOfTab(int64_t tab) { return static_cast<CosmeticKind>(tab - 1); }
// A kind outside the table makes at() throw instead of reading past the end.
const KindLook& LookOf(CosmeticKind kind) { return kindLooks.at(static_cast<size_t>(kind)); }
const CosmeticRecord* FindOwned(const Cosmetic& cosmetic) { return GetCosmeticData(cosmetic.kind, cosmetic.id); }
bool IsInUse(const Cosmetic& cosmetic) { return GetCosmeticInUse(cosmetic.kind).cfgId == cosmetic.id; }

// The skins start at "star1", so without stars the mark is hidden and its skin left as it was.
void DrawStars(const View& mark, int64_t stars) {
  mark.Show("", stars > 0);
  if (stars > 0) mark.Skin("", fmt::format("star{}", stars));
}

/// "" for one that the player does not own.
std::string GetExpiryText(const Cosmetic& cosmetic) {
  const CosmeticRecord* owned = FindOwned(cosmetic);
  if (!owned) return "";
  // An expiry of zero or less stands for no end at all, so it must be tested before any time left
  // is worked out.
  if (owned->expireAt <= 0s) return tr("loc_overtime") + tr("loc_overtime_forever");
  return tr("loc_overtime") + host::StringFunc::formateRestTime(timeutils::GetTimeLeft(owned->expireAt).count());
}

void DrawUseButton(const View& button, const Cosmetic& cosmetic) {
  const auto draw = [&](const char* skin, const char* key) {
    button.Skin("", skin);
    button.Text("btn_label", tr(key));
  };
  // Only a cosmetic that is in use and has no end is labelled as in use. One in use for a limited
  // time still gets the ordinary label.
  if (const CosmeticRecord* owned = FindOwned(cosmetic))
    return IsInUse(cosmetic) && owned->expireAt <= 0s ? draw("ues", "loc_in_use") : draw("ordinary", "loc_use");
  if (cosmetic.kind == CosmeticKind::Head) return draw("unlocked", "loc_avatar_unlock");
  draw("ordinary", "loc_collection_activate");
}

// The cases follow those of DrawUseButton, so the tap does what the label says. The head has to be
// dealt with before the last line, since SkinActiveParams takes any kind but that.
void UseOrObtain(const Cosmetic& cosmetic) {
  if (FindOwned(cosmetic)) return RequestUseIcon(cosmetic.kind, cosmetic.id);
  if (cosmetic.kind == CosmeticKind::Head) return WarnText(tr(fmt::format("loc_head_desc_{}", cosmetic.id)));
  OpenWindow(SkinActiveParams{.skinType = cosmetic.kind, .skinId = cosmetic.id});
}

class WindowPlayerInfoHeadList final : public Window<PlayerInfoHeadListParams> {
 public:
  WindowPlayerInfoHeadList() : Window("popup_player_head_city.ani") {
    using enum EVENT_TYPE;
    SetCloseableMask(true);
    Title("loc_player_avatar");
    ClosesOn("guanbi");
    OnButton("chakan", [] { OpenWindow(WindowId::SkinAdditionTotal); });
    OnButton("queren", [this] {
      if (const Cosmetic* selected = Selected()) UseOrObtain(*selected);
    });
    OnButtonShownBy(*this, "star_btn", "xingji", [this] {
      if (const Cosmetic* selected = Selected(); selected && selected->star > 0)
        ShowStarBonusTip(At("star_btn"), selected->star);
    });
    // There is one event for each kind, so a change to any of them redraws the window, whichever
    // tab is open.
    RedrawOn({e_event_type_player_head_update, e_event_type_player_frame_update, e_event_type_player_castle_skin_update,
              e_event_type_player_name_board_skin_update, e_event_type_player_march_skin_update});
  }

 private:
  // The parameter is a kind, counted from 0, and the tab counts from 1. The default, Head, opens
  // tab 1.
  void OnOpen() override { ShowTab(static_cast<int64_t>(params.tabIdx) + 1); }

  /// The order stays until the next tab, so that nothing moves under the player's finger.
  void ShowTab(int64_t tab) {
    constexpr int64_t rowsAbove = 2;
    tabs_.Select(tab);
    curSelectIconId_ = GetCosmeticInUse(KindOfTab(tab)).cfgId;
    grid_.Show(ListCosmetics(KindOfTab(tab)));
    // Selected points into the grid's items, so the difference is its index, and both the id and
    // the items must be set by now. Index 14 lies in row 3, and two rows above it the view starts
    // at item 4. In rows 0 to 2, or with nothing found, it starts at item 0.
    const int64_t rowInUse = Selected() ? (Selected() - grid_.Items().data()) / cellsInRow : 0;
    grid_.ScrollTo(std::max<int64_t>(rowInUse - rowsAbove, 0) * cellsInRow);
  }

  /// Null while the one in use is selected and its table lacks it.
  const Cosmetic* Selected() const { return FindAmong(curSelectIconId_, grid_.Items(), &Cosmetic::id); }

  void Select(CosmeticKind kind, int64_t id) {
    if (id == curSelectIconId_) return;
    curSelectIconId_ = id;
    Redraw();
    // Only a cosmetic that still has a red point goes on from here. The event then lets other
    // windows follow, such as the profile, which redraws on it.
    if (!IsShowSkinPointByCfg(kind, id)) return;
    ClearSkinRedPoint(kind, id);
    PushEvent(EVENT_TYPE::e_event_type_player_skin_red_point_update);
  }

  void UpdateUI() override {
    std::vector<std::string> names;
    for (const KindLook& look : kindLooks) names.push_back(tr(look.tabName));
    tabs_.Draw(names);
    for (int64_t tab = 1; tab <= std::ssize(kindLooks); ++tab) {
      tabs_.At(tab).Show("reddot", IsShowSkinPointByTab(KindOfTab(tab)));
    }
    grid_.Redraw();

    const CosmeticKind kind = KindOfTab(tabs_.Selected());
    Skin("", LookOf(kind).skin);
    if (kind != CosmeticKind::Head) Text("star_label", tr(LookOf(kind).starsKey, GetSkinTotalStar(kind)));
    const Cosmetic* selected = Selected();
    // Where the table lacks the one in use, a bare cosmetic is drawn. Its kind and id are enough
    // for the lookups of ownership and expiry.
    DrawSelected(selected ? *selected : Cosmetic{kind, curSelectIconId_, "", ""});
  }

  // Only the time left changes by itself, so this one label is renewed and the grid is not drawn
  // again each second.
  void OnSecond() override {
    if (const Cosmetic* selected = Selected()) Text("time_label", GetExpiryText(*selected));
  }

  void DrawSelected(const Cosmetic& cosmetic) {
    Text("player_name", tr(cosmetic.name));
    Text("time_label", GetExpiryText(cosmetic));
    DrawUseButton(At("use_btn"), cosmetic);
    DrawStars(At("star_anim"), cosmetic.star);
    // The stars' button is offered only for a cosmetic that has stars and is not owned yet.
    Show("star_btn", cosmetic.star > 0 && !FindOwned(cosmetic));
    ShowCosmeticPreview(*this, cosmetic);
  }

  void DrawCell(const Cosmetic& cosmetic, const Row& cell) {
    cell.Skin("", cosmetic.id == curSelectIconId_ ? "select" : "ordinary");
    cell.Show("reddot", IsShowSkinPointByCfg(cosmetic.kind, cosmetic.id));
    // The handler keeps copies of the kind and the id, because the reference to the cosmetic need
    // not be valid any more when the tap comes.
    cell.OnButton("kuang", [this, kind = cosmetic.kind, id = cosmetic.id] { Select(kind, id); });

    const View icon = cell.At("icon_anim");
    icon.Play("", LookOf(cosmetic.kind).iconAnimation);
    // Ownership is tested first, then use, so one that is not owned looks locked in any case.
    icon.Skin("", !FindOwned(cosmetic) ? "unlocked" : IsInUse(cosmetic) ? "use" : "ordinary");
    icon.Text("use_label", tr("loc_in_use"));
    icon.Picture("icon", cosmetic.icon);
    if (cosmetic.kind == CosmeticKind::Frame) icon.Picture("frame_upper", cosmetic.hanging);
    DrawStars(icon.At("star_anim"), cosmetic.star);
  }

  // An id outlasts a refill of the grid, which a pointer into its items would not.
  int64_t curSelectIconId_ = 0;
  Tabs tabs_{
      *this, {.node = "tag_anim", .button = "yeqian", .label = "name_label"}, [this](int64_t tab) { ShowTab(tab); }};
  List<Cosmetic> grid_{*this,
                       "slider",
                       {.row = "popup_player_head_city_res_line.ani", .cells = cellsInRow, .cell = "res_anim"},
                       &WindowPlayerInfoHeadList::DrawCell};
};

// The variable exists only for its initializer, which registers the jump at program start. The tab
// of a jump counts from 1, so 5 opens the march skins.
[[maybe_unused]] const bool isJumpTarget = RegisterJumpTarget(WindowId::PlayerInfoHeadList, "tabIdx", [](int64_t tab) {
  OpenWindow(PlayerInfoHeadListParams{.tabIdx = KindOfTab(tab)});
});

}  // namespace
REGISTER_WINDOW(PlayerInfoHeadList, WindowPlayerInfoHeadList);

}  // namespace game
