/*
 * Announces the servers of the arena's new period and offers the way there. UpdateUI turns the
 * announced group into numbered rows, marks the player's own server and writes the dates above
 * them. Leaving goes through GoBack, which also clears the announcement from the record.
 */
#include <fmt/printf.h>
#include "core/text/localization.h"
#include "core/timeutils.h"
#include "records/arena/data_hero_arena.h"
#include "screens/arena/heroes/hero_arena_openers.h"
#include "ui/window.h"

namespace game {
namespace {

struct ListedServer {
  int64_t number;
  int64_t serverId;
  bool isOwn;
};

void DrawServer(const ListedServer& server, const Row& row) {
  row.Skin("", server.isOwn ? "select" : "ordinary");
  row.Text("number_label", server.number);
  row.Text("name_label", tr("loc_commander_battle_server2", server.serverId));
}

std::string FormatPeriod(const HeroArenaGroup& group) {
  const timeutils::Date start = timeutils::TimeStampToDate(group.startAt),
                        end = timeutils::TimeStampToDate(group.endAt);
  // The translated text is a printf format, so it has to take six numbers in this order: year,
  // month and day of the start, then of the end.
  return fmt::sprintf(tr("loc_commander_battle_time"), start.year, start.month, start.day, end.year, end.month,
                      end.day);
}

/// Announces, once, which servers meet in the arena's new period.
class WindowHeroArenaGoto final : public WindowBase {
 public:
  WindowHeroArenaGoto() : WindowBase("popup_462.ani") {
    SetCloseableMask(true);
    SetClickBoundBoxSizeCenter(298, 338);
    Text("name_label", tr("loc_commander_battle"));
    Text("desc_label", tr("loc_commander_battle_title"));
    Text("sort_label", tr("loc_commander_battle_server_group"));
    Text("goto_anim/btn_label", tr("loc_task_button_goto"));
    ClosesOn("guanbi");
    // The callback runs after the arena has opened, so this window stays until the reply is there.
    OnButton("qianwang", [this] { RequestOpenHeroArenaWindow(WhileOpen([this] { GoBack(); })); });
  }

  void GoBack() override {
    // After this the record names no group, so a later redraw would find no servers to list.
    CloseAfter([] { gHeroArenaData.newGroupInfo = {}; });
  }

 private:
  void UpdateUI() override {
    const HeroArenaNewGroup& group = gHeroArenaData.newGroupInfo;
    std::vector<ListedServer> servers;
    // The number is the list's size before the push plus one, so rows count 1, 2, 3 in the order
    // of the record.
    for (const HeroArenaServerRow& server : group.server)
      servers.push_back({std::ssize(servers) + 1, server.serverId, server.serverId == group.selfServerId});
    // Asked before the move below empties the vector. Without servers there is no period to name,
    // and the label stays blank.
    Text("time_label", servers.empty() ? "" : FormatPeriod(group));
    list_.Show(std::move(servers));
    list_.ScrollToTop();
  }

  List<ListedServer> list_{*this, "slider", {.row = "popup_arena_goto_res.ani", .rowHeight = 22}, DrawServer};
};

}  // namespace
REGISTER_WINDOW(HeroArenaGoto, WindowHeroArenaGoto);

}  // namespace game
