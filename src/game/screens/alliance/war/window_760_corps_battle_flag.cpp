#include "screens/alliance/war/window_760_corps_battle_flag.h"
#include <utility>
#include "records/alliance/data_corps_battle_field.h"
#include "screens/alliance/point_mark_window.h"
#include "screens/alliance/war/corps_battle_point.h"

namespace game {
namespace {

/// The leader's mark, which reaches the map of every member in a message.
class WindowCorpsBattleFlag final : public PointMarkWindow<CorpsBattleFlagParams> {
 private:
  void UpdateUI() override { ShowCorpsPoint(*this, params.curPointId); }
  void Mark(int64_t symbol, std::string text) override {
    RequestPointFlag(params.curPointId, {.flag = symbol, .msg = PlayerText(text)});
  }
};

}  // namespace
REGISTER_WINDOW(CorpsBattleFlag, WindowCorpsBattleFlag);

}  // namespace game
