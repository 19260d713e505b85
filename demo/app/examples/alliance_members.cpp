/*
 * Registers how to open the windows around alliance membership. The helpers do not open anything
 * when the table is built: each returns an action, or serves as a callback, that runs once an
 * example is chosen. Windows that show an alliance or a list ask the server first and open in the
 * reply, so they appear some time after the action has returned.
 */
#include "core/windows.h"
#include "demo/app/examples.h"
#include "records/alliance/data_corps.h"
#include "screens/alliance/members/window_701_corps_create.h"
#include "screens/alliance/members/window_702_corps_select_badge.h"
#include "screens/alliance/members/window_703_corps_join.h"
#include "screens/alliance/members/window_705_corps_member.h"
#include "screens/alliance/members/window_706_corps_list.h"
#include "screens/alliance/members/window_710_corps_bubble.h"
#include "screens/alliance/members/window_711_corps_confirm.h"
#include "shared/players/window_707_corps_info.h"

namespace demo {
namespace {

using namespace game;
using Alliances = std::vector<AllianceInfo>;

// The alliance that the examples for its members and its info ask for. The demo's server has to
// know it, as those windows open only from the reply.
constexpr int64_t desertFoxes = 503;

Action PicksBadge(bool isCreate) {
  return [isCreate] {
    OpenWindow(
        CorpsSelectBadgeParams{.isCreate = isCreate, .curMidId = 101, .curIconId = 201, .callback = Says("chosen")});
  };
}

// The second of two requests: the alliance's info arrives here, and then its members are asked
// for. The alliance is copied into the callback, since the reference need not outlive this call
// while the reply is awaited.
void OpenMembers(const AllianceInfo& alliance) {
  RequestOtherCorpsMembers(alliance.id, [alliance](const std::vector<AllianceMember>& members) {
    OpenWindow(CorpsMemberParams{.alliance = alliance, .memberList = members});
  });
}

// The capture copies the member. In the table below it is a temporary that is gone long before the
// action runs, so a capture by reference would dangle.
Action Offers(CORPS_OPERATION_TYPE operation, const AllianceMember& member) {
  return [=] { OpenWindow(CorpsBubbleParams{.operationType = operation, .member = member, .position = {300, 200}}); };
}

// The texts are the same for every type, so what differs between these windows comes from the type
// alone.
Action Asks(CORPS_CONFIRM_TYPE type) {
  return [type] {
    OpenWindow(CorpsConfirmParams{
        .confirmType = type, .titleText = "Alliance", .confirmText = "Are you sure?", .callback = Says("confirmed")});
  };
}

// The entries without a name are what plain `open` takes. Conditions within a lambda are evaluated
// when the example runs: "settings" passes isCreate = false if the player is in an alliance by
// then, and true otherwise.
const Examples examples = {
    {WindowId::CorpsCreate, [] { OpenWindow(CorpsCreateParams{.isCreate = true}); }},
    {WindowId::CorpsCreate, "settings", [] { OpenWindow(CorpsCreateParams{.isCreate = !IsHasCorps()}); }},
    {WindowId::CorpsSelectBadge, PicksBadge(true)},
    {WindowId::CorpsSelectBadge, "paid", PicksBadge(false)},
    {WindowId::CorpsJoin, [] { RequestCorpsList([](const Alliances& list) { OpenWindow(CorpsJoinParams{list}); }); }},
    {WindowId::CorpsJoin, "none", [] { OpenWindow(CorpsJoinParams{}); }},
    {WindowId::CorpsMain, [] { OpenWindow(WindowId::CorpsMain); }},
    {WindowId::CorpsMember, [] { RequestCorpsInfo(desertFoxes, OpenMembers); }},
    {WindowId::CorpsList, [] { RequestCorpsList([](const Alliances& list) { OpenWindow(CorpsListParams{list}); }); }},
    {WindowId::CorpsInfo,
     [] { RequestCorpsInfo(desertFoxes, [](const AllianceInfo& info) { OpenWindow(CorpsInfoParams{info}); }); }},
    {WindowId::CorpsBubble,
     Offers(CORPS_OPERATION_TYPE::changeTitle, {.memberId = 1004, .memberName = "Dmitri", .title = 3})},
    {WindowId::CorpsBubble, "novice",
     Offers(CORPS_OPERATION_TYPE::changeTitle, {.memberId = 1005, .memberName = "Elena", .title = 4})},
    {WindowId::CorpsBubble, "applicant", Offers(CORPS_OPERATION_TYPE::confirmApply, {.memberId = 1016})},
    {WindowId::CorpsConfirm, Asks(CORPS_CONFIRM_TYPE::quitCorps)},
    {WindowId::CorpsConfirm, "dismissal", Asks(CORPS_CONFIRM_TYPE::dismissCorps)},
    {WindowId::CorpsConfirm, "takeover", Asks(CORPS_CONFIRM_TYPE::replaceLeader)},
};

}  // namespace
}  // namespace demo
