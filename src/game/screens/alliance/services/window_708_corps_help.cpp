/*
 * Shows the alliance's requests for help as a list and lets the player answer them together. The
 * reply to RequestCorpsHelp and the help push both lead to a redraw, which copies
 * gCorpsData.helpInfo, sorts it and gives it to the list; the list draws its rows with DrawHelp.
 * The help button sends one request for everything, and its reply takes the list back to the top.
 */
#include "core/own_player.h"
#include "records/alliance/data_corps.h"
#include "records/alliance/data_corps_help.h"
#include "screens/alliance/corps_drawing.h"
#include "ui/buttons.h"
#include "ui/controls/progress_bar.h"
#include "ui/lists/list.h"
#include "ui/window.h"

namespace game {
namespace {

bool IsOwn(const AllianceHelpRequest& help) { return IsOwnPlayer(help.sender->senderId); }

std::string GetHelpDesc(const AllianceHelpRequest& help) {
  const std::string name = GetCorpsHelpName(help);
  const bool isOwn = IsOwn(help);
  if (help.helpType == CorpsHelpType::Technology)
    return tr(isOwn ? "loc_guild_help_study_application" : "loc_guild_help_study_by_someone", help.tgtLvl, name);
  if (help.helpType != CorpsHelpType::Building) return "";
  // A target level of 1 or less is a new building, whose text takes the name alone; from level 2
  // on, the upgrade text takes the level and the name.
  if (help.tgtLvl <= 1) return tr(isOwn ? "loc_guild_help_build_application" : "loc_guild_help_build_by_someone", name);
  return tr(isOwn ? "loc_guild_help_upgrade_application" : "loc_guild_help_upgrade_by_someone", help.tgtLvl, name);
}

void DrawHelp(const AllianceHelpRequest& help, const Row& row) {
  constexpr double barWidth = 135;
  const int64_t mostHelps = GetCorpsConstValue(CORPS_CONST_KEY::help_number_of_people_max);
  const View card = row.At("res_btn");
  card.Skin("", IsOwn(help) ? "oneself" : "other");
  DrawCorpsHead(card.At("player_anim"), *help.sender);
  card.Text("name_label", help.sender->name);
  card.Text("help_label", GetHelpDesc(help));
  DrawProgressBar(card.At("exp_progress"), barWidth, help.helpCount, mostHelps);
  card.Text("number_label", fmt::format("{}/{}", help.helpCount, mostHelps));
}

/// The members' requests for help, the player's own in front. Whoever opens it has fetched them.
class WindowCorpsHelp final : public WindowBase {
 public:
  WindowCorpsHelp() : WindowBase("popup_help_corps.ani") {
    SetNeedMask(true);
    SetCloseableMask(true);
    SetClickBoundBoxSizeCenter(460, 326);
    Title("loc_guild_help_title");
    Text("no_help_label", tr("loc_guild_help_noNeed"));
    Text("help_btn/btn_label", tr("loc_guild_help_all_button"));
    ClosesOn("guanbi");
    OnButtonShownBy(*this, "help_btn", "bangzhu",
                    [this] { RequestCorpsHelpAll(WhileOpen([this] { ShowFromTop(); })); });
    RedrawOn({EVENT_TYPE::e_event_type_corps_receive_help_push});
  }

 private:
  // Used for the reply to the help button; redraws from a push or from Fetch do not ask the list
  // to move.
  void ShowFromTop() {
    list_.ScrollToTop();
    Redraw();
  }

  void Fetch() override { RequestCorpsHelp(ThenRedraw()); }

  void UpdateUI() override {
    // A copy, so that sorting leaves the shared list in its order.
    std::vector<AllianceHelpRequest> helps = gCorpsData.helpInfo;
    // false sorts before true, so the player's own requests lead; within both groups the lower
    // createTime comes first.
    std::ranges::stable_sort(helps, {}, [](const auto& help) { return std::pair(!IsOwn(help), help.createTime); });
    Show("no_help_label", helps.empty());
    Show("help_btn", GetCorpsHelpExceptSelfNum() > 0);
    list_.Show(std::move(helps));
  }

  List<AllianceHelpRequest> list_{*this, "slider", {.row = "popup_help_corps_res_btn.ani", .rowHeight = 52}, DrawHelp};
};

}  // namespace

REGISTER_WINDOW(CorpsHelp, WindowCorpsHelp);

}  // namespace game
