/*
 * Fetches the log of the card war when the page is made and lists its lines once the reply is
 * there. Fetch stores the lines and asks for a redraw; UpdateUI does the drawing.
 */
#include "core/text/localization.h"
#include "records/alliance/data_corps_card.h"
#include "screens/alliance/card_war/window_1114_corps_card_report.h"
#include "shared/alliance/alliance_log.h"
#include "ui/window.h"

namespace game {
namespace {

std::string DescribeLine(const AllianceLogLine& line) { return tr(line.logKey, line.logArgs); }

/// What has happened in the war.
class LogPage final : public Screen {
 public:
  explicit LogPage(WindowBase& window) : Screen(window) { Fetch(); }

 private:
  void Fetch() override {
    RequestCorpsCardLog(WhileOpen([this](const std::vector<AllianceLogLine>& lines) {
      lines_ = lines;
      Redraw();
    }));
  }

  void UpdateUI() override {
    Skin("", "log");
    // The note that there is nothing appears only for an empty reply, not while the reply is still
    // awaited.
    Show("no_apply_label", lines_ && lines_->empty());
    if (lines_) list_.Show(ListLogRows(*lines_, DescribeLine));
  }

  MixedList list_{*this, "slider_log"};
  std::optional<std::vector<AllianceLogLine>> lines_;  // once they are fetched
};

}  // namespace

std::shared_ptr<Screen> MakeCorpsCardLogPage(WindowBase& window) { return std::make_shared<LogPage>(window); }

}  // namespace game
