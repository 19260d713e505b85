/// The members of an alliance, with its leader apart: a tab of window 704, and window 705.
#pragma once
#include "screens/alliance/members/corps_profile.h"
#include "ui/lists/list.h"
#include "ui/window.h"

namespace game {

class CorpsMemberList : public Screen {
 public:
  void ScrollToTop() { list_.ScrollToTop(); }

 protected:
  /// The list of the player's own alliance marks his row, and groups the thousands.
  CorpsMemberList(WindowBase& window, bool isOwnAlliance);

  virtual const std::vector<AllianceMember>& Members() const = 0;
  /// For a tap on a row, with its place on the screen.
  virtual void Choose(const AllianceMember& member, Offset position) = 0;
  /// Null when the list has none.
  const AllianceMember* FindLeader() const;

 private:
  void UpdateUI() final;
  void DrawLeader(const AllianceMember& leader, const View& block) const;
  void DrawMember(const AllianceMember& member, const Row& row);
  std::string PowerOf(const AllianceMember& member) const;

  const bool isOwnAlliance_;
  List<AllianceMember> list_;
};

}  // namespace game
