/*
 * Builds the page with the join applications, two to a line. Its constructor requests the list and
 * the reply redraws; each draw reads gCorpsData.applyList afresh for the look, the count and the
 * rows. A row's button opens the bubble for that applicant, placed by where the button is on the
 * screen.
 */
#include "records/alliance/data_corps.h"
#include "records/alliance/data_corps_manage.h"
#include "screens/alliance/corps_drawing.h"
#include "screens/alliance/members/corps_profile.h"
#include "screens/alliance/members/window_704_corps_main.h"
#include "screens/alliance/members/window_710_corps_bubble.h"
#include "ui/lists/list.h"

namespace game {
namespace {

constexpr ListLayout rowLayout{
    .row = "popup_member_apply_corps_res_btn.ani", .rowHeight = 52, .cells = 2, .cell = "res_anim"};

void DrawApplication(const AllianceApplication& application, const Row& cell) {
  cell.Hold("", "Push", 0);
  DrawCorpsHead(cell.At("player_anim"), application);
  cell.Text("name_label", application.memberName);
  cell.Text("badge_number_label", application.medal);
  cell.Text("fight_label", GetCorpsPowerText(application.power, PowerFormat::Thousands));
  // Copies the id out, so a tap does not depend on the application still being in the list.
  cell.OnButton("shenqing", [id = application.applicantId](const Button& button) {
    OpenWindow(CorpsBubbleParams{.operationType = CORPS_OPERATION_TYPE::confirmApply,
                                 .member = {.memberId = id},
                                 .position = button.view.OnScreen()});
  });
}

/// Those who want to join.
class CorpsApplyPage final : public Screen {
 public:
  explicit CorpsApplyPage(WindowBase& window) : Screen(window, "applications") {
    Text("empty_label", tr("loc_guild_no_join_application"));
    Text("wait_label", tr("loc_guild_wait_for_verify"));
    RedrawOn({EVENT_TYPE::e_event_type_corps_agree_or_refuse_success});
    // Fetch is virtual, but a call from a constructor resolves to this class's own version, which
    // is the right one, the class being final.
    Fetch();
  }

 private:
  void Fetch() override { RequestApplyList(ThenRedraw()); }

  void UpdateUI() override {
    // The skin is the window's, not the page's, and is chosen again at each draw, so a list that
    // has become empty changes it at the next redraw.
    OwnWindow().Skin("", gCorpsData.applyList.empty() ? "apply_list_no" : "apply_list");
    Text("number_label", std::ssize(gCorpsData.applyList));
    list_.Show(gCorpsData.applyList);
  }

  List<AllianceApplication> list_{*this, "slider", rowLayout, DrawApplication};
};

}  // namespace

std::shared_ptr<Screen> MakeCorpsApplyPage(WindowBase& window) { return std::make_shared<CorpsApplyPage>(window); }

}  // namespace game
