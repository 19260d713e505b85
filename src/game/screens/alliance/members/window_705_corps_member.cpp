#include "screens/alliance/members/window_705_corps_member.h"
#include "records/alliance/data_corps.h"
#include "screens/alliance/members/member_list.h"
#include "screens/alliance/members/window_710_corps_bubble.h"

namespace game {
namespace {

/// Every row offers the same, also the player's own: he only looks.
class VisitedMembers final : public CorpsMemberList {
 public:
  VisitedMembers(WindowBase& window, const CorpsMemberParams& shown)
      : CorpsMemberList(window, /*isOwnAlliance=*/false), shown_(shown) {}

 private:
  const std::vector<AllianceMember>& Members() const override { return shown_.memberList; }

  void Choose(const AllianceMember& member, Offset position) override {
    OpenWindow(CorpsBubbleParams{.operationType = CORPS_OPERATION_TYPE::lookInfo,
                                 .member = member,
                                 .position = position,
                                 .alliance = ToAllianceSummary(shown_.alliance)});
  }

  const CorpsMemberParams shown_;
};

/// The members of any alliance, for looking at.
class WindowCorpsMember final : public Window<CorpsMemberParams> {
 public:
  WindowCorpsMember() : Window(corpsProfileLayout) {
    SetNeedMask(true);
    SetCloseableMask(true);
    SetClickBoundBoxSizeCenter(460, 320);
    Title("loc_guild_member");
    ClosesOn("guanbi");
  }

 private:
  void OnOpen() override {
    page = std::make_shared<VisitedMembers>(*this, params);
    // After the page has set its skin, which is also that of the own alliance's window and its tabs.
    for (const int64_t tab : {1, 2, 3}) At("tga", tab).Show("", false);
  }
};

}  // namespace

REGISTER_WINDOW(CorpsMember, WindowCorpsMember);

}  // namespace game
