/*
 * Lets the player donate gold or diamonds to the alliance and open the chests along the day's
 * progress bar. UpdateUI draws from gCorpsData and the alliance's constants. A donation goes from
 * Donate, which checks the daily limit and the means to pay, to SendDonation, whose reply redraws
 * the window and tells the gain. A claimed chest passes through justClaimed_, which OpenChest sets
 * and the next DrawChests uses up to play the opening once.
 */
#include <array>
#include "core/rounding.h"
#include "core/tables.h"
#include "core/text/stringutils.h"
#include "host/enums.h"
#include "host/globle_func.h"
#include "host/sound.h"
#include "records/alliance/data_corps.h"
#include "records/alliance/data_corps_donate.h"
#include "records/player/window_203_custom_reward.h"
#include "screens/alliance/corps_drawing.h"
#include "screens/alliance/services/window_715_corps_donate_bubble.h"
#include "shared/icons/cost_text.h"
#include "tables/ct_corps_donate.h"
#include "ui/controls/progress_bar.h"
#include "ui/motion.h"
#include "ui/window.h"

namespace game {
namespace {

using host::GlobleFunc::FormatThousand;
using namespace CORPS_CONST_KEY;

// Their number also sets how many chest buttons and nodes there are, and row 0 of the table takes
// the first skin.
constexpr std::array chestSkins = {"lower", "intermediate", "senior"};

/// The player's donations of one kind today.
struct Today {
  int64_t made, allowed;
  bool IsUsedUp() const { return made >= allowed; }
};

Today GetToday(CorpsDonateType type) {
  const MemberDonation& own = *gCorpsData.memberDonateInfo;
  if (type == CorpsDonateType::gold) return {own.ordinaryDonate, GetCorpsConstValue(donate_gold_max)};
  return {own.seniorDonate, GetCorpsConstValue(donate_diamond_max)};
}

bool IsClaimable(const ct_corps_donate& chest) {
  // The goal is measured against what the whole alliance gave today, not against the player's own
  // share.
  return !GetCorpsDonateBoxRewardIsDraw(chest.id) && chest.res <= gCorpsData.allianceDonateInfo.todayMaterialNum;
}

/// How far the chest stands from the start of the bar. One at its very end moves in a little.
double GetChestDistance(const ct_corps_donate& chest) {
  constexpr int64_t range = 400, lastMovesIn = 20;
  const int64_t goal = GetCorpsConstValue(donate_daily_progress_max);
  // With a goal of 1000, a chest at 500 stands at 500 * 400 / 1000 = 200, and one at 1000 stands
  // at 400 - 20 = 380. Testing res >= goal first caps the distance and keeps a goal of 0 out of
  // the division.
  const int64_t distance = chest.res >= goal ? range : FloorDiv(chest.res * range, goal);
  return static_cast<double>(distance - (chest.res == goal ? lastMovesIn : 0));
}

void DrawDonateButton(const View& button, CorpsDonateType type, std::string_view skin) {
  const Today today = GetToday(type);
  // Grey does not disable the button: a touch still reaches Donate, which warns.
  button.Skin("", today.IsUsedUp() ? "grey_kc1" : skin);
  button.Text("btn_label", fmt::format("{} ({}/{}){}", tr("loc_guild_donate"), today.made, today.allowed,
                                       GetCorpsPriceText(GetCorpsDonatePrice(type), /*hasSeparators=*/true)));
}

void TellGoldDonation(const Protocol3709Reply&) {
  Inform("loc_guild_donate_succ_tips", GetCorpsConstValue(donate_gold_get_personal_score),
         GetCorpsConstValue(donate_gold_get_score));
  host::SoundManager::PlayEffect(host::ENUM_SOUND_INDEX::MUSIC_GOLD_COLLECT);
}

/// Tells what the donation has brought. `seniorDonate` has counted it already.
void TellDiamondDonation(const Protocol3709Reply& reply) {
  // Without a critical factor the plain value stands; a factor of 1.5 turns 15 into 22.5, told as
  // 22.
  const auto gain = [&](int64_t plain) { return RoundDown(static_cast<double>(plain) * reply.critical.value_or(1)); };
  const int64_t number = gCorpsData.memberDonateInfo->seniorDonate;
  Inform("loc_guild_donate_succ_tips", gain(GetDiamondDonateValue(donate_diamond_get_personal_score, number)),
         gain(GetCorpsConstValue(donate_diamond_get_score)));
  host::SoundManager::PlayEffect(host::ENUM_SOUND_INDEX::MUSIC_DIAMOND_COLLECT);
}

/// Takes the player's donations, and has the chests that the day's donations of all members open.
class WindowCorpsDonate final : public WindowBase {
 public:
  WindowCorpsDonate() : WindowBase("popup_contribute_corps.ani") {
    SetNeedMask(true);
    SetCloseableMask(true);
    SetClickBoundBoxSizeCenter(460, 270);
    Title("loc_guild_donate");
    Text("people_name_label", tr("loc_guild_daily_donate_number"));
    Text("res_name_label", tr("loc_guild_daily_donate_resouce"));
    Text("total_name_label", tr("loc_guild_total_resouce"));
    Text("ordinary_label", tr("loc_guild_normal_donate_rewards"));
    Text("diamond_label", tr("loc_guild_diamond_donate_rewards"));
    Text("diamond_tips_label", tr("loc_guild_diamond_donate_tips"));
    ClosesOn("guanbi");
    OnButton("jinbi", [this] { Donate(CorpsDonateType::gold); });
    OnButton("zuanshi", [this] { Donate(CorpsDonateType::diamond); });
    OnButton("jiangli", {.count = std::ssize(chestSkins), .node = "reward"},
             [this](const Button& button) { OpenChest(button); });
    RedrawOn({EVENT_TYPE::e_event_type_corps_receive_donate_push,
              EVENT_TYPE::e_event_type_items_updated});  // the player may be able to pay now
    OnEvent(EVENT_TYPE::e_event_type_span_day_time_stamp, [this] { RequestCorpsDonateInfo(ThenRedraw()); });
  }

 private:
  void OnOpen() override {
    // A chest claimed but not drawn before the window closed must not play its opening now.
    justClaimed_.reset();
    UpdateUI();  // the tutorial may point at what it draws
    PushEvent(host::EVENT_TYPE::e_event_trigger_event_enter_corps_donate_ui);
  }

  void UpdateUI() override {
    constexpr double barWidth = 410;
    const AllianceDonation& all = gCorpsData.allianceDonateInfo;
    Text("people_number_label", FormatThousand(all.memberCount));
    Text("res_number_label", FormatThousand(all.todayMaterialNum));
    Text("total_number_label", FormatThousand(all.totalMaterialNum));
    DrawProgressBar(At("exp_progress"), barWidth, all.todayMaterialNum, GetCorpsConstValue(donate_daily_progress_max));
    DrawChests();

    Text("corps_res_num_label", FormatThousand(GetCorpsConstValue(donate_gold_get_score)));
    Text("personal_res_num_label", FormatThousand(GetCorpsConstValue(donate_gold_get_personal_score)));
    DrawDonateButton(At("personal_btn"), CorpsDonateType::gold, "green_kc1");

    // The score depends on the donation's number, so the window shows that of the coming one:
    // after 2 made, number 3. Once the reply is in, seniorDonate itself is 3, so
    // TellDiamondDonation adds nothing.
    const int64_t next = GetToday(CorpsDonateType::diamond).made + 1;
    Text("diamond_res_num_label", FormatThousand(GetCorpsConstValue(donate_diamond_get_score)));
    Text("personal_num_label", FormatThousand(GetDiamondDonateValue(donate_diamond_get_personal_score, next)));
    DrawDonateButton(At("diamond_btn"), CorpsDonateType::diamond, "yellow_kc1");
  }

  void DrawChests() {
    // Read and cleared in one step, so that a later redraw does not play the opening again.
    const std::optional<int64_t> opening = std::exchange(justClaimed_, std::nullopt);
    for (int64_t place = 0; place < std::ssize(chestSkins); ++place) {
      const ct_corps_donate* chest = Table<ct_corps_donate>().rowAt(place);
      if (!chest) return;
      const View node = At("reward", place + 1);
      node.Place("", {PositionOf("exp_progress").x + GetChestDistance(*chest), node.PositionOf().y});
      // Comes before the test for a received chest, which may hold for this one as well.
      if (chest->id == opening)
        node.Play("", "received");
      else if (GetCorpsDonateBoxRewardIsDraw(chest->id))
        node.Hold("", "received");
      else
        node.KeepPlaying("", IsClaimable(*chest) ? "available" : "not_available");
      node.Skin("", chestSkins[place]);
      node.Text("number_label", FormatThousand(chest->res));
    }
  }

  void Donate(CorpsDonateType type) {
    // The limit comes before the price, so a player who has used up his donations is not asked
    // about resources.
    if (GetToday(type).IsUsedUp()) return Warn("loc_guild_donate_failed_tips");
    CheckResourceEnough({GetCorpsDonatePrice(type)},
                        WhileOpen([this, type](int64_t diamonds) { SendDonation(type, diamonds); }));
  }

  void SendDonation(CorpsDonateType type, int64_t diamonds) {
    const auto show = WhileOpen([this, type](const Protocol3709Reply& reply) {
      constexpr double doubling = 2;
      Redraw();
      // A missing factor also differs from 2 and ends here. Another factor gets no animation
      // either, though the notice still counts it in.
      if (type != CorpsDonateType::diamond || reply.critical != doubling) return;
      PlayAndRemove(Add("", "tips_critical_blow_corps.ani"), "Animation")
          .Text("desc_label", tr("loc_guild_donate_critical"));
    });
    // The notice and the sound stay outside show, so that they do not hang on the window, while
    // redrawing and adding the animation need it.
    RequestDonate(type, diamonds, [type, show](const Protocol3709Reply& reply) {
      show(reply);
      type == CorpsDonateType::gold ? TellGoldDonation(reply) : TellDiamondDonation(reply);
    });
  }

  void OpenChest(const Button& button) {
    constexpr Offset bubbleInChest{20, 8};
    // Button ids start at 1, rows at 0.
    const ct_corps_donate* chest = Table<ct_corps_donate>().rowAt(button.id - 1);
    if (!chest) return;
    // Covers a chest still out of reach as well as one already received; both show their contents
    // in a bubble.
    if (!IsClaimable(*chest)) {
      return OpenWindow(CorpsDonateBubbleParams{.rewards = ParseRewardList(chest->reward),
                                                .position = button.view.Parent().OnScreen("", bubbleInChest)});
    }
    const auto showOpening = WhileOpen([this, id = chest->id] {
      // Set before the redraw, which is what uses it up.
      justClaimed_ = id;
      Redraw();
    });
    RequestDonateBox(chest->id, [showOpening](const Award& award) {
      showOpening();
      OpenWindow(CustomRewardParams{award});
    });
  }

  std::optional<int64_t> justClaimed_;  // the chest that opens at the next drawing
};

}  // namespace

REGISTER_WINDOW(CorpsDonate, WindowCorpsDonate);

}  // namespace game
