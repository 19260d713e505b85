/*
 * Draws the alliance button with its count, and beside it a row of fast keys for what is waiting.
 * GetFastKeys works out the keys from the alliance's data; UpdateFastKeys draws them and keeps
 * them in fastKeys_, and a press runs the action at the same position of that stored list. Events
 * cause most redraws, while a check each second catches the changes that come with time alone.
 */
#include "core/scenes.h"
#include "core/text/localization.h"
#include "core/timeutils.h"
#include "host/sound.h"
#include "records/alliance/data_corps.h"
#include "records/alliance/data_corps_gift.h"
#include "records/alliance/data_corps_help.h"
#include "records/alliance/data_corps_notice.h"
#include "records/alliance/data_corps_rally.h"
#include "records/social/window_322_chat.h"
#include "screens/alliance/rally/rally_openers.h"
#include "screens/hud/main/window_200_hud.h"

namespace game {
namespace {

constexpr const char* fastKeySlots = "right_bottom/fast_key";
constexpr int64_t fastKeyCount = 5;

/// Does in one tap what waits in the alliance.
struct FastKey {
  const char* skin;
  // Shown as the key's number; above 0 it also lights the dot.
  int64_t count;
  Action act;
};

void HelpAll() {
  host::SoundManager::PlayEffect(host::ENUM_SOUND_INDEX::MUSIC_HELP);
  RequestCorpsHelpAll();
}

void ClaimFirstGift() {
  // Claims one gift for each tap, the first in the list, and does nothing when the list is empty.
  if (!gCorpsData.canReceiveGiftIdList.empty()) RequestReceiveCorpsGift(gCorpsData.canReceiveGiftIdList.front());
}

void ReadNotices() {
  // Marks the notices as read with the request, and opens the alliance's chat only from its
  // callback.
  RequestCorpsNoticeList(/*markRead=*/true,
                         [] { OpenWindow(ChatParams{.room = {CHAT_TYPE::alliance}, .showCorpsNotice = true}); });
}

bool IsFighting(const RallySummary& rally) {
  const seconds now = timeutils::Now();
  // The start counts and the end does not: a fight from 100 to 160 is on at 100 and at 159, but no
  // longer at 160. The times are read only in the Fight state.
  return rally.state == RallyState::Fight && now >= rally.gve->startAt && now < rally.gve->endAt;
}

// The order here is the order on screen: help, gifts, one key for each fighting rally, then
// notices. A rally's key appears even with no new records, then without its dot; the others need a
// count above 0.
std::vector<FastKey> GetFastKeys() {
  std::vector<FastKey> keys;
  const auto addForMember = [&](FastKey key) {
    if (IsHasCorps() && key.count > 0) keys.push_back(std::move(key));
  };
  addForMember({"hlep", GetCorpsRedPointByType(CORPS_RED_POINT_TYPE::help), HelpAll});
  // The count is worked out before addForMember can check membership, so this outer check spares
  // the call for a player without an alliance.
  if (IsHasCorps()) addForMember({"gift", GetCanReceiveCorpsGiftNum(), ClaimFirstGift});
  for (const int64_t rallyId : gGVEData.myJoinRallyIds) {
    // A joined rally whose data is absent is skipped. The action keeps the id and not the pointer,
    // since the tap comes later.
    if (const RallySummary* rally = GetRallyDataById(rallyId); rally && IsFighting(*rally))
      keys.push_back({"assemble", GetNewRecordNumByRallyId(rallyId), [rallyId] { EnterCorpsRallyMap(rallyId); }});
  }
  addForMember({"notice", GetUnReadCorpsNoticeNum(), ReadNotices});
  return keys;
}

/// On the shared world map the player has an alliance, and its building is out of reach.
void OpenAlliance() {
  if (!IsInScene(host::SCENE_TYPE::SCENE_SLG_UNION)) return OpenCorps();
  RequestCorpsInfo(gCorpsData.corpsId, [](const AllianceInfo&) { OpenWindow(WindowId::CorpsMain); });
}

class Alliance final : public HudPart {
 public:
  explicit Alliance(WindowBase& hud) : HudPart(hud) {
    using enum EVENT_TYPE;
    At(HudButton::Alliance).Text("name_label", tr("loc_union"));
    OnHudButton(HudButton::Alliance, "juntuan", OpenAlliance);
    OnHudButton("kuaijierukou", {fastKeyCount, fastKeySlots}, [this](const Button& slot) { PressFastKey(slot.id); });
    RedrawOn({e_event_type_items_updated, e_event_type_corps_update_red_point,
              e_event_type_gve_rally_update_not_read_rally_num, e_event_type_gve_rally_team_success,
              e_event_type_gve_rally_team_fail, e_event_type_gve_rally_update_hud_record,
              e_event_type_update_corps_notice, e_event_type_add_corps_notice, e_event_type_delete_corps_notice,
              e_event_type_corps_gift_send, e_event_type_corps_gift_receive_success});
  }

 private:
  void UpdateUI() override {
    DrawHudCount(At(HudButton::Alliance), IsHasCorps() ? GetCorpsRedPointNum() : 0);
    UpdateFastKeys();
  }

  /// The fight of a rally begins and ends with time.
  void OnSecond() override {
    if (GetFastKeys().size() != fastKeys_.size()) Redraw();
  }

  void UpdateFastKeys() {
    fastKeys_ = GetFastKeys();
    // Keys past the fifth get no slot. With two keys, slots 1 and 2 are drawn and 3 to 5 are
    // hidden.
    for (int64_t number = 1; number <= fastKeyCount; ++number) {
      const View slot = At(fastKeySlots, number);
      slot.Show("", number <= std::ssize(fastKeys_));
      if (number > std::ssize(fastKeys_)) continue;
      const FastKey& key = fastKeys_[number - 1];
      slot.Skin("", key.skin);
      slot.Show("reddot", key.count > 0);
      slot.Text("amount", key.count);
    }
  }

  void PressFastKey(int64_t number) {
    if (number <= std::ssize(fastKeys_)) fastKeys_[number - 1].act();
  }

  std::vector<FastKey> fastKeys_;  // as they were last drawn
};

}  // namespace

std::shared_ptr<HudPart> MakeHudAlliance(WindowBase& hud) { return std::make_shared<Alliance>(hud); }

}  // namespace game
