/// The recommended alliances, with a search by name that takes their place: what windows 703 and 706 share.
#pragma once
#include "screens/alliance/members/corps_profile.h"
#include "ui/controls/text_input.h"
#include "ui/lists/list.h"
#include "ui/window.h"

namespace game {

inline constexpr const char* corpsSearchLayout = "popup_703.ani";

class CorpsSearch {
 public:
  CorpsSearch(Screen& screen, void (*drawRow)(const AllianceInfo& alliance, const Row& row));

  /// Shows these alliances and forgets the last search. To be called at every opening.
  void Start(std::vector<AllianceInfo> recommended);
  bool ShowsRecommended() const { return !found_; }
  /// Draws the rows and, after a search, the look of its outcome. While the recommended alliances are shown, the look
  /// is the window's.
  void Draw();

 private:
  void Search();
  void ShowFound(std::optional<std::vector<AllianceInfo>> found);

  Screen& screen_;
  TextInput name_;
  List<AllianceInfo> list_;
  std::vector<AllianceInfo> recommended_;
  std::optional<std::vector<AllianceInfo>> found_;
};

/// All of a row but its button "join_anim". A tap on the row shows the alliance.
void DrawCorpsRow(const AllianceInfo& alliance, const Row& row, PowerFormat format);

}  // namespace game
