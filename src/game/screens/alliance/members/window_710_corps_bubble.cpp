/*
 * Shows a bubble of buttons for one member or applicant and starts what the player picks. Opening
 * turns the params into rights, and from these UpdateUI chooses the set of buttons and places the
 * bubble. A button that needs a right goes back first and then opens a question, whose callback
 * sends the request. Answers to an application, chat, info and visit go ahead without a question.
 */
#include "screens/alliance/members/window_710_corps_bubble.h"
#include "core/window_201_confirm_dialog.h"
#include "records/alliance/data_corps.h"
#include "records/alliance/data_corps_manage.h"
#include "records/player/data_visit.h"
#include "records/social/data_chat.h"
#include "screens/alliance/corps_drawing.h"
#include "screens/alliance/members/member_rights.h"
#include "screens/alliance/members/window_711_corps_confirm.h"
#include "shared/icons/cost_text.h"
#include "shared/players/profile_openers.h"
#include "ui/buttons.h"
#include "ui/window.h"

namespace game {
namespace {

// The questions outlive the bubble, which may be opened for somebody else meanwhile: each keeps its own member's id.

void AskToKick(const AllianceMember& member) {
  OpenWindow(CorpsConfirmParams{.confirmType = CORPS_CONFIRM_TYPE::kickMember,
                                .titleText = tr("loc_guild_manage_kick_out"),
                                .confirmText = tr("loc_guild_manage_kick_out_confirm", member.memberName),
                                .callback = [id = member.memberId] { KickOut(id); }});
}

// A higher title has a lower number, so the question names the job one step away: for a member of
// title 3 that is the job of title 2 when isUp is set, and of title 4 otherwise.
void AskToChangeTitle(const AllianceMember& member, bool isUp) {
  const char* question = isUp ? "loc_guild_manage_level_up_content" : "loc_guild_manage_level_down_content";
  OpenWindow(CorpsConfirmParams{
      .confirmType = isUp ? CORPS_CONFIRM_TYPE::upTitle : CORPS_CONFIRM_TYPE::downTitle,
      .titleText = tr(isUp ? "loc_guild_manage_level_up_title" : "loc_guild_manage_level_down_title"),
      .confirmText = tr(question, member.memberName, GetCorpsJobName(member.title + (isUp ? -1 : +1))),
      .callback = [id = member.memberId, isUp] { UpOrDownTitle(id, isUp); }});
}

void AskToHandOver(const AllianceMember& member) {
  OpenWindow(ConfirmDialogParams{.content = tr("loc_guild_manage_owner_change_content", member.memberName),
                                 .onOK = [id = member.memberId] { TransferLeader(id); },
                                 .title = tr("loc_guild_manage_owner_change_title"),
                                 .buttons = {tr("loc_confirm"), tr("loc_cancel")}});
}

// ReplaceLeader takes no id, so the member stays unnamed; the parameter is there because OnRight
// calls each question with one.
void AskToReplace(const AllianceMember&) {
  const auto replace = [] {
    // Price and means are looked at when the player confirms, not when the question opens. If they
    // fall short, no request is sent.
    const Amount price = GetCorpsDiamondPrice(CORPS_CONST_KEY::leader_replace_cost_diamond);
    if (CheckResourceEnough({price})) ReplaceLeader();
  };
  OpenWindow(CorpsConfirmParams{.confirmType = CORPS_CONFIRM_TYPE::replaceLeader,
                                .titleText = tr("loc_guild_leader_instead_title"),
                                .confirmText = tr("loc_guild_leader_instead_content"),
                                .callback = replace});
}

/// An animation of the layout shows a set of buttons, which hang from one of its nodes.
struct ButtonSet {
  const char* animation;
  const char* node;
};

// The first match wins, so the order matters. A member who can be promoted, demoted and handed the
// lead gets btn6_transfer; were the hand-over line first, he would stop at btn5_promotion. With
// promotion and hand-over but no demotion he does get btn5_promotion, and with promotion alone
// btn4_promotion.
ButtonSet GetButtonSet(const MemberRights& rights) {
  if (rights.canReplace) return {"btn3", "node3"};
  if (rights.canPromote && rights.canDemote) return {rights.canHandOver ? "btn6_transfer" : "btn5", "node5"};
  if (rights.canHandOver) return {rights.canPromote ? "btn5_promotion" : "btn5_demote", "node5"};
  if (rights.canPromote) return {"btn4_promotion", "node4_promotion"};
  if (rights.canDemote) return {"btn4_demote", "node4_demote"};
  return {"btn2", "node2"};
}

/// What the player can do with a member or an applicant, beside his row. Every button closes it.
class WindowCorpsBubble final : public Window<CorpsBubbleParams> {
 public:
  WindowCorpsBubble() : Window("popup_bubble_corps_member_head.ani") {
    SetCloseableMask(true);
    SetClickBoundBoxEmpty();
    // The labels do not depend on the member, so each is set once here, whichever set of buttons
    // an opening will show.
    Text("kick_btn/btn_label", tr("loc_guild_manage_kick_out"));
    Text("promotion_btn/btn_label", tr("loc_guild_manage_level_up"));
    Text("demote_btn/btn_label", tr("loc_guild_manage_level_down"));
    Text("agree_btn/btn_label", tr("loc_guild_button_agree"));
    Text("refuse_btn/btn_label", tr("loc_guild_button_refuse"));
    Text("replace_btn/btn_label", tr("loc_guild_manage_change"));
    Text("transfer_btn/btn_label", tr("loc_guild_manage_owner_change"));
    Text("private_btn/btn_label", tr("loc_1v1_chat"));
    Text("info_btn/btn_label", tr("loc_guild_manage_info"));
    Text("visit_btn/btn_label", tr("loc_guild_manage_visit"));

    ClosesOn("guanbi");
    OnRight("kick_btn", "tichu", &MemberRights::canKick, AskToKick);
    OnRight("promotion_btn", "jinsheng", &MemberRights::canPromote,
            [](const auto& member) { AskToChangeTitle(member, true); });
    OnRight("demote_btn", "jiangji", &MemberRights::canDemote,
            [](const auto& member) { AskToChangeTitle(member, false); });
    OnRight("transfer_btn", "zhuanrang", &MemberRights::canHandOver, AskToHandOver);
    OnRight("replace_btn", "qudai", &MemberRights::canReplace, AskToReplace);
    OnButtonShownBy(*this, "agree_btn", "tongyi", [this] { Decide(true); });
    OnButtonShownBy(*this, "refuse_btn", "jujue", [this] { Decide(false); });
    // These three read the params at the tap, not now: in the constructor there is no member yet,
    // and a later opening may bring another.
    OnButton("siliao", [this] { CloseAfter([this] { Chat(); }); });
    OnButton("xinxi", [this] { CloseAfter([this] { OpenOtherPlayerInfoWindow(params.member.memberId); }); });
    OnButton("canguan", [this] { CloseAfter([this] { RequestVisitOtherCity(params.member.memberId); }); });
  }

 private:
  bool IsForApplicant() const { return params.operationType == CORPS_OPERATION_TYPE::confirmApply; }

  // Rights are worked out anew for each opening, so none remain from the member shown before. Mere
  // looking gives an empty set, and so does an application, which brings only an id and too little
  // to judge rights by.
  void OnOpen() override {
    const bool isManaged = !IsForApplicant() && params.operationType != CORPS_OPERATION_TYPE::lookInfo;
    rights_ = isManaged ? GetRightsOver(params.member) : MemberRights{};
  }

  void UpdateUI() override {
    const ButtonSet buttons = IsForApplicant() ? ButtonSet{"btn4", "node4"} : GetButtonSet(rights_);
    Play("", buttons.animation);
    // Holds x back so that the width of the bubble still fits: on a screen 1000 wide with a bubble
    // of 200, a position of 900 becomes 800, while 300 stays as it is.
    const double rightmost = GetScreenSize().width - SizeOf("bubble_bg").width;
    PlaceCorpsBubble(At(buttons.node), At("bubble_bg"), {std::min(params.position.x, rightmost), params.position.y});
  }

  // Ties a button to one right, named by a pointer to member, so that the same code serves all
  // five. The right is looked up at the tap, because the constructor wires the buttons before
  // OnOpen has filled rights_. A question is a plain function pointer, so a lambda passed here
  // must not capture anything.
  void OnRight(std::string_view look, std::string_view button, bool MemberRights::* right,
               void (*ask)(const AllianceMember& member)) {
    OnButtonShownBy(*this, look, button, [this, right, ask] {
      // Going back comes first, so the question does not open while the bubble is still up.
      // rights_ and params are read after it, so they must outlast GoBack.
      GoBack();
      if (rights_.*right) ask(params.member);
    });
  }

  // Unlike the buttons tied to a right, this sends its request before going back, while the bubble
  // is still open for the same applicant.
  void Decide(bool isAgreed) {
    if (IsForApplicant()) AgreeOrRefuseJoin(params.member.memberId, isAgreed);
    GoBack();
  }

  void Chat() const {
    const AllianceMember& member = params.member;
    PrivateChatTarget({.playerId = member.memberId,
                       .name = member.memberName,
                       .level = member.level,
                       .headIcon = member.headIcon,
                       .headFrame = member.headFrame},
                      params.alliance);
  }

  MemberRights rights_;
};

}  // namespace

REGISTER_WINDOW(CorpsBubble, WindowCorpsBubble);

}  // namespace game
