/*
 * Shows a tip beside a point of the battlefield with its holder, score, protection and defenders,
 * and starts attacks and marks from it. Opening settles the end of the protection first, since the
 * place of the list depends on it, and a redraw uses both. The redraw tells apart headquarters,
 * points with data and points without, and then places the board. The tick keeps the protection
 * countdown going, while each defender's row has a timer for its own label.
 */
#include "screens/alliance/war/window_761_corps_battle_point_info.h"
#include <algorithm>
#include <utility>
#include "core/own_player.h"
#include "core/row_or_blank.h"
#include "core/tables.h"
#include "core/text/localization.h"
#include "core/timeutils.h"
#include "host/anim_node.h"
#include "records/alliance/data_corps_battle_field.h"
#include "screens/alliance/war/corps_battle_point.h"
#include "screens/alliance/war/window_760_corps_battle_flag.h"
#include "shared/alliance/corps_battle_drawing.h"
#include "shared/players/player_icons.h"
#include "tables/ct_corps_war_npc.h"
#include "tables/ct_corps_war_point.h"
#include "ui/window.h"

namespace game {
namespace {

using enum CorpsPointState;

constexpr uint32_t green = 0x84E662FF;

/// A player or one of the computer's.
struct Defender {
  // The id of a computer's defender or of a player, whichever the row stands for. The request for
  // an attack sends it as it is.
  int64_t targetId;
  std::string name;
  int64_t power, defense, maxDefense;
  bool isUnderAttack;
  // Until this time an attack on the defender is refused. A time in the past means that nothing
  // has to be waited for.
  seconds safeUntil;
  bool isSelf = false;
};

/// The computer's defenders or, where it has none, the players.
std::vector<Defender> ListDefenders(const Protocol4213Reply& point) {
  std::vector<Defender> defenders;
  for (const AvaNpcDefender& npc : point.npc) {
    // A defender missing from the table keeps its row and only loses its name.
    const ct_corps_war_npc* row = Table<ct_corps_war_npc>().row(npc.npcId);
    defenders.push_back({npc.npcId, row ? tr(row->name) : "", npc.power, npc.defense, npc.maxDefense, npc.beAttacked,
                         npc.atkProtectEndAt});
  }
  // The two kinds are not mixed: with 2 computer's defenders and 5 players the list has 2 rows.
  if (!defenders.empty()) return defenders;
  for (const AvaPlayerDefender& member : point.player) {
    const PlayerSummary& player = *member.player;
    defenders.push_back({player.playerId, TextOf(player.name), player.power, member.defense, member.maxDefense,
                         member.beAttacked, member.atkProtectEndAt, IsOwnPlayer(player.playerId)});
  }
  return defenders;
}

/// Answers whether it counts down.
bool DrawAttackLabel(const View& label, seconds safeUntil) {
  const seconds left = timeutils::GetTimeLeft(safeUntil);
  label.Text("", left > 0s ? "{S=8}" + timeutils::FormatTimePeriod(left) : tr("loc_hero_type_atk"));
  return left > 0s;
}

/// The animation of the root, which chooses the lines of the tip.
std::string_view GetLayoutState(CorpsPointState state, bool isProtected, bool hasDefenders) {
  // The answers are names of animations and do not describe the point. A free point is "symbol"
  // while protected and "protected" when it is not. Without protection an enemy's point is
  // "defend" with defenders and "protected" without, and an own point is "defend" in both cases.
  if (isProtected) return state != Free && hasDefenders ? "defend_protected" : "symbol";
  return state == Free || (state == Enemy && !hasDefenders) ? "protected" : "defend";
}

int64_t GetScorePerMinute(int64_t pointId) {
  constexpr int64_t secondsPerMinute = 60, crazyFactor = 4;
  // The table's score counts per second. A score of 5 gives 5 * 60 = 300 a minute, and 1200 in the
  // Crazy stage.
  const int64_t factor = gCorpsBattleData.stage == CorpsBattleStage::Crazy ? crazyFactor : 1;
  return RowOrBlank<ct_corps_war_point>(pointId).score * secondsPerMinute * factor;
}

/// The tip beside a point of the battlefield: who holds it, and whom the player can attack there.
class WindowCorpsBattlePointInfo final : public Window<CorpsBattlePointInfoParams> {
 public:
  WindowCorpsBattlePointInfo() : Window("tips_build_symbol_corps_battle.ani") {
    Text("list_label", tr("loc_corps_war_list"));
    ClosesOn(anyButton);
    OnButton("biaoji", [this] { MarkOrUnmark(); });
  }

 private:
  void OnOpen() override {
    // Read once for each opening. Headquarters count as unprotected here without being looked up.
    protectionEnd_ = IsHeadquarters() ? std::nullopt : GetPointProtectionEnd(params.pointId);
    list_.emplace(*this, protectionEnd_ ? "slider2" : "slider1",
                  ListLayout{.row = "tips_build_symbol_corps_battle_res.ani", .rowHeight = 60},
                  &WindowCorpsBattlePointInfo::DrawDefender);
  }

  void OnClose() override {
    // The list belongs to one opening, because the next point may need the other slider.
    list_.reset();
    // The callback is taken out of params before it runs, so closing again cannot run it a second
    // time.
    if (const Action callback = std::exchange(params.callback, {})) callback();
  }

  bool OnTouchBegan(Offset position) override {
    // The box is the one that PlaceBoard lays over the board, so it has to follow whenever the
    // board moves.
    if (!IsInClickBoundBox(position)) GoBack();
    return true;
  }

  void OnSecond() override {
    // The tip closes when the protection ends instead of being redrawn, because its list was
    // placed in OnOpen for a protected point.
    if (protectionEnd_) timeutils::Now() < protectionEnd_ ? DrawProtection() : GoBack();
  }

  bool IsHeadquarters() const { return gCorpsBattleData.IsHeadquarters(params.pointId); }

  void UpdateUI() override {
    const View holderName = At("corps_name");
    Text("build_name", GetCorpsPointNameOnMap(params.pointId));
    Text("coordinate_label", GetCorpsPointCoordinates(params.pointId));
    Text("integral_label", tr("loc_corps_war_point_score", GetScorePerMinute(params.pointId)));
    // Neutral values come first, as the branches below fill in only what they know. A free point
    // does not reach DrawHolder and keeps the holder set here.
    Text("people_label", "");
    UpdateAllianceIconAndName(At("badge_corps"), nullptr, &holderName);
    DrawProtection();
    DrawMarkButton();
    Skin("stronghold_icon", "yellow");
    Skin("stronghold_icon/build", RowOrBlank<ct_corps_war_point>(params.pointId).icon);

    // Tested before the point's data, because the side of a headquarters follows from selfHQId and
    // not from a point state.
    if (IsHeadquarters())
      DrawHeadquarters(params.pointId == gCorpsBattleData.selfHQId);
    else if (const AvaPoint* point = GetPointData(params.pointId))
      DrawPoint(*point);
    else
      Play("", "protected");
    PlaceBoard();
  }

  void DrawProtection() {
    if (!protectionEnd_) return Text("defend_label", "");
    const std::string left = timeutils::FormatDaysAndTime(timeutils::GetTimeLeft(*protectionEnd_));
    Text("defend_label", tr("loc_corps_war_point_protect_time", left));
  }

  void DrawMarkButton() {
    const CorpsBattleStore& war = gCorpsBattleData;
    const bool isMarked = war.flagList.contains(params.pointId);
    const View button = At("btn_symbol_anim");
    // Stages are compared by their order, so Prepare and each stage after it let the leader mark.
    button.Show("", war.isCombatant && war.stage >= CorpsBattleStage::Prepare && IsCorpsBattleLeader());
    button.Skin("", isMarked ? "cancel" : "confirm");
    button.Text("name_label", tr(isMarked ? "loc_corps_war_point_unmark" : "loc_corps_war_point_mark"));
  }

  /// Draws the alliance that holds the point, and answers it.
  const AllianceSummary& DrawHolder(bool isOwn) {
    const CorpsBattleStore& war = gCorpsBattleData;
    // Both alliances are dereferenced without a check, so call this only when the war has two
    // sides. DrawHeadquarters asks CanFightInCorpsBattle first, and DrawPoint comes here only for
    // the states Own and Enemy. The answer refers to the record and is not a copy.
    const AllianceSummary& alliance = isOwn ? *war.prepareStageData.mine->simple : *war.prepareStageData.other->simple;
    isOwn ? ShowOwnAlliance(At("badge_corps"), At("corps_name"), alliance)
          : ShowEnemyAlliance(At("badge_corps"), At("corps_name"), alliance, war.otherAlliance.zoneId);
    return alliance;
  }

  void DrawHeadquarters(bool isOwn) {
    Skin("stronghold_icon", isOwn ? "blue" : "red");
    if (!CanFightInCorpsBattle()) return Play("", "name");
    Play("", "corps");
    Skin("", isOwn ? "green" : "red");
    Text("number_label", tr("loc_corps_war_member", DrawHolder(isOwn).allyCount));
  }

  void DrawPoint(const AvaPoint& point) {
    // Before the field opens, the record still has the holders of the last war.
    const bool isStale = gCorpsBattleData.stage < CorpsBattleStage::Prepare;
    const CorpsPointState state = isStale ? Free : GetPointState(params.pointId);
    Play("", GetLayoutState(state, protectionEnd_.has_value(), point.memberCount > 0));
    // A point of the computer's is red as well, though it has no alliance to draw.
    if (state != Free) Skin("", state == Own ? "green" : "red");
    if (state == Own || state == Enemy) DrawHolder(state == Own);
    Skin("stronghold_icon", isStale ? "yellow" : GetCorpsPointColor(params.pointId));
    Text("people_label",
         tr(state == Own ? "loc_corps_war_point_defender_num_setting" : "loc_corps_war_point_defender_num",
            point.memberCount));
    // The rows come from the reply in params and not from the point's record, so a redraw alone
    // brings no new defenders.
    list_->Show(ListDefenders(params.defenders));
  }

  /// Puts the board to the left of the point, or to its right where it would leave the screen.
  void PlaceBoard() {
    constexpr const char* board = "board_node";
    constexpr double gap = 30;
    const double scale = Node(board).getScale();
    const double width = SizeOf(board).width * scale, height = SizeOf(board).height * scale;
    const Size area = GetSafeAreaSize();
    const Offset at = FromScreen("", params.touchPos);  // off the screen, if the troop has arrived out of sight
    // The middle of the screen is the origin. On an area 800 wide an x of -900 becomes -400. Only
    // the lower end of y is limited here, as the corner below takes care of the top.
    const Offset point{std::clamp(at.x, -area.width / 2, area.width / 2), std::max(at.y, -area.height / 2)};

    // On the left the board spans from point.x - gap - width to point.x - gap. With an area of 800
    // and a board of 300 the limit is min(0, 300 - 400) = -100. A point at -50 gives -80 and stays
    // left, from -380 to -80; one at -100 gives -130 and goes right, from -70 to 230. The cap at 0
    // keeps a board wider than half the area on the left for points far enough to the right.
    const bool isOnTheRight = point.x - gap < std::min(0.0, width - area.width / 2);
    // Lowers a board that would stick out at the top: with an area 600 high and a board of 200, a
    // y of 250 becomes 100.
    const Offset corner{isOnTheRight ? point.x + gap : point.x - gap, std::min(point.y, area.height / 2 - height)};
    // The corner is the board's lower left on the right side and its lower right on the left side.
    // The click box is therefore centred half a width to the right or to the left of it.
    Anchor(board, {isOnTheRight ? 0.0 : 1.0, 0});
    Place(board, corner);
    SetClickBoundBoxSizeCenter(width, height, {corner.x + (isOnTheRight ? width : -width) / 2, corner.y + height / 2});
  }

  // Defenders

  std::string_view GetRowSkin(const Defender& defender) const {
    const CorpsPointState state = GetPointState(params.pointId);
    // The order decides. A defender under attack shows that in every state, and only then does the
    // preview of the own defenders in the Prepare stage count.
    if (defender.isUnderAttack) return "under_attack";
    if (state == Own && gCorpsBattleData.stage == CorpsBattleStage::Prepare) return "own";
    const bool isHostile = state == Enemy || state == Npc;
    // An attack needs a hostile point, the player's presence there and no protection. Own
    // defenders after the Prepare stage end up here as "ordinary".
    return isHostile && CheckStayInPoint(params.pointId) && !protectionEnd_ ? "attack" : "ordinary";
  }

  void DrawDefender(const Defender& defender, const Row& row) {
    constexpr uint32_t sand = 0xFFDFA1FF;
    constexpr double barWidth = 210, usualDefence = 100;
    const std::string_view skin = GetRowSkin(defender);
    row.Skin("", skin);
    row.Text("under_attack_label",
             tr(skin == "own" ? "loc_corps_war_defender_preview" : "loc_underattacking_error_title"));
    if (skin == "own") row.Color("under_attack_label", green);
    row.Text("army_name", defender.name);
    row.Color("army_name", defender.isSelf ? green : sand);
    row.Text("fighting_label", tr("loc_player_ce", defender.power));
    row.Text("exp_label", tr("loc_corps_war_troops_in_defend_tips", defender.defense));
    // Without a maximum the bar is measured against 100, which also avoids a division by zero. A
    // defence of 50 is then 210 * 50 / 100 = 105 wide, and with a maximum of 200 it is 52.5.
    const double full = defender.maxDefense > 0 ? static_cast<double>(defender.maxDefense) : usualDefence;
    row.Width("exp_progress", barWidth * static_cast<double>(defender.defense) / full);

    // Only a row that offers the attack counts down. The others get an end of zero, which leaves
    // nothing to wait for.
    const auto drawLabel = [end = skin == "attack" ? defender.safeUntil : 0s](const View& label) {
      return DrawAttackLabel(label, end);
    };
    // Sets the text directly as well, without relying on the timer for the first one.
    drawLabel(row.At("attack_anim/btn_label"));
    EverySecond(row.At("attack_anim/btn_label"), drawLabel);
    // The defender is captured by value, because the button is pressed after this call has
    // returned.
    row.OnButton("gongji", [this, defender] { Attack(defender); });
  }

  void Attack(const Defender& defender) {
    // Checked at the press, since the button is wired in every skin and also while the label
    // counts down.
    if (defender.safeUntil > timeutils::Now()) return Warn("loc_corps_war_error_tips_25");
    CloseAfter([&] { RequestCorpsBattleStartFight(params.pointId, defender.targetId); });
  }

  void MarkOrUnmark() {
    // A copy lets the callbacks hold the number alone and not the window.
    const int64_t pointId = params.pointId;
    // Comes before the limit, so a marked point can be unmarked even when no further mark is
    // allowed.
    if (gCorpsBattleData.flagList.contains(pointId)) return CloseAfter([pointId] { RequestCancelPointFlag(pointId); });
    if (!gCorpsBattleData.CanMarkMore()) return Warn("loc_corps_war_mark_over_10_tips");
    CloseAfter([pointId] { OpenWindow(CorpsBattleFlagParams{pointId}); });
  }

  std::optional<seconds> protectionEnd_;  // absent for a point that is not protected
  std::optional<List<Defender>> list_;    // its place depends on that
};

}  // namespace
REGISTER_WINDOW(CorpsBattlePointInfo, WindowCorpsBattlePointInfo);

}  // namespace game
