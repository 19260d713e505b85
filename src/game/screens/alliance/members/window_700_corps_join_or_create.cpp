/*
 * Offers a player without an alliance the ways to join one or to found one. Each choice closes
 * this window before it leads on: founding opens its form at once, while joining first asks for
 * the list of alliances and opens the next window with the reply. The window also closes by itself
 * once the player has an alliance.
 */
#include "records/alliance/data_corps.h"
#include "screens/alliance/members/window_701_corps_create.h"
#include "screens/alliance/members/window_703_corps_join.h"
#include "ui/window.h"

namespace game {
namespace {

/// Tells a player without an alliance what one is good for, and offers to join or to found one.
class WindowCorpsJoinOrCreate final : public WindowBase {
 public:
  WindowCorpsJoinOrCreate() : WindowBase("found_join_corps.ani") {
    constexpr int64_t reasons = 5;
    SetNeedMask(true);
    SetCloseableMask(true);
    SetClickBoundBoxSizeCenter(520, 320);
    // Labels and texts both count from 1, so label 3 shows loc_guild_intro_3.
    for (int64_t reason = 1; reason <= reasons; ++reason)
      At("intro_anim/intro_label", reason).Text("", tr("loc_guild_intro_" + TextOf(reason)));
    Text("join_btn/btn_label", tr("loc_guild_join"));
    Text("found_btn/btn_label", tr("loc_guild_creat_title"));
    ClosesOn("guanbi");
    // The event tells of a change either way, so the window goes only if there is an alliance now.
    OnEvent(EVENT_TYPE::e_event_type_is_has_corps_change, [this] {
      if (IsHasCorps()) GoBack();
    });
    OnButton("jiaru", [this] {
      GoBack();
      // The reply comes when this window has already been left, so the callback captures nothing
      // of it.
      RequestCorpsList([](const std::vector<AllianceInfo>& alliances) { OpenWindow(CorpsJoinParams{alliances}); });
    });
    OnButton("chuangjian", [this] {
      GoBack();
      OpenWindow(CorpsCreateParams{.isCreate = true});
    });
  }

 private:
  void OnOpen() override {
    Play("", "idle");
    Play("intro_anim", "5");
  }
};

}  // namespace

REGISTER_WINDOW(CorpsJoinOrCreate, WindowCorpsJoinOrCreate);

}  // namespace game
