#include "core/own_player.h"
#include "records/alliance/data_corps.h"
#include "screens/alliance/members/member_list.h"
#include "screens/alliance/members/member_rights.h"
#include "screens/alliance/members/window_704_corps_main.h"
#include "screens/alliance/members/window_710_corps_bubble.h"

namespace game {
namespace {

/// The members of the player's alliance. A tap on another one offers what the player may do with him.
class CorpsMemberPage final : public CorpsMemberList {
 public:
  explicit CorpsMemberPage(WindowBase& window) : CorpsMemberList(window, /*isOwnAlliance=*/true) {
    OnButton("chakan", [this](const Button& button) {
      if (const AllianceMember* leader = FindLeader()) Choose(*leader, button.view.OnScreen());
    });
    RedrawOn({EVENT_TYPE::e_event_type_corps_update_member_list});
    OnEvent(EVENT_TYPE::e_event_type_corps_replace_leader_success, [this] { ScrollToTop(); });
    Fetch();
  }

 private:
  void Fetch() override {
    RequestCorpsMemberList(OwnWindow().ThenRedraw());  // it also tells the player's title, on which the tabs depend
  }

  const std::vector<AllianceMember>& Members() const override { return gCorpsData.memberList; }

  void Choose(const AllianceMember& member, Offset position) override {
    if (IsOwnPlayer(member.memberId)) return;
    OpenWindow(CorpsBubbleParams{.operationType = GetOperationOn(member),
                                 .member = member,
                                 .position = position,
                                 .alliance = ToAllianceSummary(gCorpsData.corpsInfo)});
  }
};

}  // namespace

std::shared_ptr<Screen> MakeCorpsMemberPage(WindowBase& window) { return std::make_shared<CorpsMemberPage>(window); }

}  // namespace game
