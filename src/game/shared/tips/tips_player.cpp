/// Tips about another player, whose buttons do something.
#include "core/text/localization.h"
#include "core/windows.h"
#include "records/alliance/data_corps.h"
#include "records/battle/data_battle_report.h"
#include "records/player/data_visit.h"
#include "records/social/data_chat.h"
#include "shared/icons/translate_button.h"
#include "shared/players/profile_openers.h"
#include "shared/players/window_707_corps_info.h"
#include "shared/tips/tips.h"

namespace game {
namespace {

Action AfterClosing(Action run) {
  return [run = std::move(run)] {
    CloseWindow(WindowId::FloatingLayer);
    run();
  };
}

void OfferTranslation(const Tip& tip, const BattleLeaveMessage& message) {
  const Protocol2910 request{.reportMsg = TranslateReportMessage{message.pvpType, message.reportId}};
  const OnTranslation onReply = tip.WhileThere([view = View(tip)](const Translation& translation) {
    view.Text("translate_label", translation.text);
    view.Skin("", "complete");
  });
  tip.Skin("", "translate");
  tip.OnButton("fanyi",
               [=, button = View(tip).At("translate_anim")] { OverSeasTranslateStr(button, request, onReply); });
}

}  // namespace

void ShowPlayerBubble(const View& parent, const PlayerBubble& bubble) {
  const PlayerSummary& player = bubble.player;
  const Tip tip("popup_bubble_battle_log_player_specifics.ani");
  tip.Skin("", player.alliId > 0 ? "corps" : "not_corps");
  tip.Text("name_label", player.name);
  tip.Text("private_btn/btn_label", tr("loc_1v1_chat"));
  tip.Text("info_btn/btn_label", tr("loc_chat_more_info"));
  tip.Text("visit_btn/btn_label", tr("loc_guild_manage_visit"));
  tip.Text("corps_btn/btn_label", tr("loc_guild_check_guild"));
  tip.OnButton("xinxi", AfterClosing([id = player.playerId] { OpenOtherPlayerInfoWindow(id); }));
  tip.OnButton("canguan", AfterClosing([id = player.playerId] { RequestVisitOtherCity(id); }));
  tip.OnButton("juntuan", AfterClosing([id = player.alliId] { OpenAllianceInfo(id); }));
  tip.OnButton("siliao", AfterClosing([bubble] { PrivateChatTarget(bubble.player, bubble.alliance); }));
  tip.ShowBeside(parent, {.offsetPos = bubble.offsetPos, .levels = 1});
}

void ShowBattleLeaveMessageTips(const View& parent, const BattleLeaveMessage& message) {
  const bool canTranslate = IsShowTranslateAni();
  const Tip tip(canTranslate ? "tips_leave_word_overseas_common.ani" : "tips_leave_word_common.ani");
  tip.Text("report_label", tr("loc_massage_report"));
  tip.Text("word_label", message.message);
  tip.OnButton("jubao", [message] { RequestReportBattleLeaveMessage(message.pvpType, message.reportId); });
  if (canTranslate) OfferTranslation(tip, message);
  tip.Anchor("board", {1, 0.5});
  const Size size = tip.SizeOf("board");
  tip.ShowAt(KeepOnScreen(parent.OnScreen("", message.offsetPos), {.left = size.width, .above = size.height / 2}),
             {.tipsBg = "board", .levels = 1});
}

void ShowTransferServerAgree(const View& parent, const TransferServerAgree& request) {
  constexpr int64_t agreeId = 1;
  const Tip tip("btn_sort_pulldown_popup_chat.ani");
  tip.Skin("", request.skin);
  tip.Play("", "Push");
  tip.Text("label1/sort_label", tr("loc_chat_trans_application_agree"));
  tip.Text("label2/sort_label", tr("loc_chat_trans_application_disagree"));
  tip.OnButton("sort", {.count = 2, .node = "label"}, [callback = request.callback](const Button& button) {
    CloseWindow(WindowId::FloatingLayer);
    if (callback) callback(button.id == agreeId);
  });
  tip.ShowBeside(parent, {.offsetPos = request.offsetPos, .levels = 1});
}

}  // namespace game
