/*
 * Puts the age warning and the server's notices on top of the login layer. OpenWarning and
 * OpenNotice go through ShowOnce, which finds the login layer and adds a child under a fixed name,
 * unless one of that name is already there. WindowNotice supplies the layout, the catching of
 * touches and the close button, and the two layers derived from it fill in the content. Closing
 * removes the node from its parent, after which the same layer can be shown again.
 */
#include "screens/player/opening/window_notice.h"
#include <utility>
#include "core/text/localization.h"
#include "core/timeutils.h"
#include "host/widgets.h"
#include "host/windows.h"
#include "records/social/data_notice.h"
#include "ui/controls/tabs.h"
#include "ui/lists/list.h"
#include "ui/lists/scroll_page.h"

namespace game {
namespace {

constexpr double spaceBelowText = 20;

/// Covers the login layer and takes every touch. It is a node of that layer, not a window.
class WindowNotice : public host::engine::Node {
 protected:
  // The layout is loaded while view is being initialised, so view is ready for the rest of this
  // constructor and for those of the derived layers.
  explicit WindowNotice(const char* layout) : view(AddLayout(layout), std::nullopt) {
    setPosition(GetScreenCenter().x, GetScreenCenter().y);
    setContentSize(host::engine::Screen::visibleSize());
    host::engine::TouchListener::create(*this, /*swallow=*/true)->onBegan = [](const host::Touch&) { return true; };
    view.OnButton("guanbi", [this] { removeFromParent(); });
  }
  const Row view;

 private:
  View AddLayout(const char* layout) {
    const auto root = host::NEAnimNode::createNodeFromFile(layout);
    addChild(root);
    return View(*root);
  }
};

class WarningLayer final : public WindowNotice {
 public:
  explicit WarningLayer(std::string_view channel) : WindowNotice("popup_common_rule_explain_small.ani") {
    view.Play("", "idle");
    view.Title("loc_age_warning_title");
    ScrollPage page(view.At("slider"));
    page.AddText("popup_common_rule_explain_small_word_anim.ani", "infoLabel", tr(KeyOfWarning(channel)));
    page.AddSpace(spaceBelowText);
    page.SetAlwaysBounces();
  }

 private:
  // Three channels share the text whose key ends in 12 and one has the text ending in 16. Any
  // other channel, including an empty name, gets the one ending in 8.
  static std::string_view KeyOfWarning(std::string_view channel) {
    if (channel == "vivo" || channel == "huawei" || channel == "honor") return "loc_age_warning_content_12";
    return channel == "quick_morvak" ? "loc_age_warning_content_16" : "loc_age_warning_content_8";
  }
};

std::string FormatDate(seconds time) {
  const timeutils::Date date = timeutils::TimeStampToDate(time);
  // Month and day are not padded, so the fifth of March gives 3 and 5, each followed by its
  // translated word.
  return fmt::format("{}{}{}{}{}{}", date.year, tr("loc_year"), date.month, tr("loc_month"), date.day, tr("loc_day1"));
}

class NoticeLayer final : public WindowNotice {
 public:
  explicit NoticeLayer(std::vector<ServerNotice> notices)
      : WindowNotice("notice_ui.ani"), notices_(std::move(notices)) {
    view.Text("player_label", tr("loc_notice_content1_default"));
    view.Text("name_label", tr("loc_notice_from_default"));
    for (int64_t tab = 1; tab <= tabCount; ++tab) AddTab(tab);
    Draw();
  }

 private:
  // The layout is filled for four tabs, so a fifth notice would get no tab.
  static constexpr int64_t tabCount = 4;

  // Tabs count from 1 and notices from 0. With two notices, tab 2 gives the notice at index 1 and
  // tab 3 gives null, which AddTab uses to hide the slot.
  const ServerNotice* NoticeOf(int64_t tab) const {
    return tab <= std::ssize(notices_) ? &notices_[static_cast<size_t>(tab - 1)] : nullptr;
  }

  void AddTab(int64_t tab) {
    const ServerNotice* notice = NoticeOf(tab);
    view.At("tag_anim", tab).Show("", notice);
    if (!notice) return;
    view.At("tag_anim", tab).Text("name_label", notice->tab);
    view.At("tag_btn", tab).OnButton("tag", [this, tab] {
      // exchange stores the new tab and returns the old one. Only a real change rebuilds the page.
      if (std::exchange(selected_, tab) != tab) return Draw();
      DrawTabs();  // the tap has played the button's own animation; the text stays where it was scrolled to
    });
  }

  void DrawTabs() {
    for (int64_t tab = 1; tab <= tabCount; ++tab) {
      DrawTab(view.At("tag_anim", tab), tab == selected_, {.frame = TabFrame::Release});
    }
  }

  void Draw() {
    DrawTabs();
    const ServerNotice* notice = NoticeOf(selected_);
    view.Text("title_label", notice ? notice->title : tr("loc_notice_title_default"));
    view.Show("time_label", notice);
    if (notice) view.Text("time_label", FormatDate(notice->time));
    ScrollPage page(view.At("slider"));
    const View text =
        page.AddText("notice_ui_word.ani", "word", notice ? notice->content : tr("loc_notice_content2_default"));
    text.Place("word", {view.SizeOf("slider").width / 2 + 1, 0});
    page.AddSpace(spaceBelowText);
  }

  const std::vector<ServerNotice> notices_;
  int64_t selected_ = 1;
};

// Without a login layer nothing happens. The name must be set on the layer, since it is what the
// check above the creation looks for next time.
template <class Layer> void ShowOnce(std::string_view name, const auto& content) {
  const auto login = host::WindowManager::GetCurrentWindowManager().GetWindowByID(host::WINDOW_TYPE::LAYER_LOGIN);
  if (!login || login->getChildByName(name)) return;
  const auto layer = std::make_shared<Layer>(content);
  layer->setName(name);
  login->addChild(layer);
}

}  // namespace

void OpenWarning(std::string_view channel) { ShowOnce<WarningLayer>("warning", channel); }

void OpenNotice() {
  // NoticeLayer takes the list by value, so a later change of gNoticeData does not touch the copy
  // that its tabs point into.
  if (!gNoticeData.notices.empty()) ShowOnce<NoticeLayer>("notice", gNoticeData.notices);
}

}  // namespace game
