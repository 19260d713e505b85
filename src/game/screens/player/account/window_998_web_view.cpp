/*
 * Shows a web page inside a popup, under the title given with it. From turns an event of the host
 * into the parameters, OnOpen builds the view in the middle of the page node, and OnClose takes it
 * down again. If no view can be created, the address goes to OpenWebPage instead.
 */
#include "screens/player/account/window_998_web_view.h"
#include <utility>
#include "host/anim_node.h"
#include "host/event_classes.h"
#include "host/widgets.h"
#include "ui/web_page.h"
#include "ui/window.h"

namespace game {
namespace {

class WindowWebView final : public Window<WebViewParams> {
 public:
  WindowWebView() : Window("popup_998.ani") {
    SetCloseableMask(true);
    ClosesOn("guanbi");
  }

 private:
  void OnOpen() override {
    RemoveWebView();  // of an opening that this one replaces
    if (params.url.empty()) return;
    TitleText(params.title);
    const host::Size area = Node("page").getContentSize();
    webView_ = host::engine::WebView::create(area);
    if (!webView_) {
      OpenWebPage(params.url);
      return;
    }
    webView_->setAnchorPoint(0.5, 0.5);
    webView_->setPosition(area.width / 2, area.height / 2);
    Node("page").addChild(webView_);
    webView_->load(params.url);
  }

  void OnClose() override { RemoveWebView(); }

  void RemoveWebView() {
    // The member is emptied before the view is stopped, so a second call, as from OnClose and then
    // OnOpen, finds null and does nothing.
    if (const auto view = std::exchange(webView_, nullptr)) {
      view->stop();
      view->removeFromParent();
    }
  }

  std::shared_ptr<host::engine::WebView> webView_;
};

}  // namespace

WebViewParams WebViewParams::From(const host::Event& event) {
  if (!event.fields.has_value()) return {};
  const auto& page = event.As<host::event_web_page>();
  return {page.url, page.title};
}

REGISTER_WINDOW(WebView, WindowWebView);

}  // namespace game
