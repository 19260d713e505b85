/// Texts below each other, which scroll when they are higher than their area. ShowScrollText (ui/lists/list.h) is the
/// page of a single one. A page is made anew at every drawing:
///
///   ScrollPage text(At("slider"));
///   text.AddText("skill_word.ani", "desc_label", description);
///   text.AddSpace(12);
///   text.AddText("skill_word.ani", "desc_label", addition).Skin("", "awake");
#pragma once
#include "ui/view.h"

namespace host::engine {
class ScrollView;
}

namespace game {

class ScrollPage {
 public:
  /// Takes the place of the page that the area has shown, and starts at its top.
  explicit ScrollPage(const View& area);

  /// A new layout, as high as the text in its label, which hangs from the middle of its upper edge.
  View AddText(const char* layout, std::string_view label, std::string_view text);
  void AddSpace(double height);
  /// A new layout in the middle of a strip at the page's lower end, however short the texts are: a button.
  View AddFooter(const char* layout, double height);
  /// At first it bounces only when it scrolls.
  void SetAlwaysBounces();

 private:
  View AddLayout(const char* layout);

  const std::shared_ptr<host::engine::ScrollView> scroll_;
  std::vector<std::pair<View, double>> texts_;  // with their distances from the top
  double height_ = 0;
  bool alwaysBounces_ = false;
};

}  // namespace game
