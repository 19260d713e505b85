/*
 * Drives the mail store through simulated server traffic and checks what it holds, what it
 * announces and what the player gains. A case fetches a known set of mails or lets single ones
 * arrive, asks for an operation, and then grants or refuses it. The mails sit in the global
 * gMailData and the gains in the global player, so a case reads its results there and not from the
 * calls. Replies go to the oldest waiting request, which makes the order of the calls part of what
 * is checked.
 */
#include "core/scenes.h"
#include "host/game_queries.h"
#include "protocol/module_11_player.h"
#include "records/player/data_item.h"
#include "shared/dialogs/storage_question.h"
#include "tests/records/social/mail_game.h"

namespace game {
namespace {

namespace small = host::small;
using enum MailOperation;
using MailAwardStatus::Collected, MailAwardStatus::ToCollect;
constexpr EventId updated = EVENT_TYPE::e_event_type_mail_update, modified = EVENT_TYPE::e_event_mail_data_modify;

Numbers IdsOf(const std::vector<Mail>& mails) {
  Numbers ids;
  for (const Mail& mail : mails) ids.push_back(mail.mailId);
  return ids;
}

/// A system mail in every state, and an alliance mail that no operation on them may touch.
struct Mails : MailGame {
  Mails() {
    GivenMail({{.mailId = 1},
               {.mailId = 2, .award = Gold(20), .awardStatus = ToCollect},
               {.mailId = 3, .award = Gold(30), .status = MailStatus::Read, .awardStatus = ToCollect},
               {.mailId = 4, .status = MailStatus::Read},
               {.mailId = 5, .award = Gold(50), .status = MailStatus::Read, .awardStatus = Collected}},
              {{.mailId = 6, .status = MailStatus::Read}});
  }
  /// Each mail's id, then whether it is unread (u) or read (r), has an award ($) or had one (c), and a link opened (l).
  static std::string States(int64_t mailType = system) {
    Texts states;
    // Walks the cache in its stored order, not the sorted order of GetMailList. A type that is not
    // cached makes at() throw instead of passing as an empty string.
    for (const Mail& mail : gMailData.mailDataCache.at(mailType)) {
      // Mail 3 is read and still has its award, which gives "3r$"; mail 5 has had its award, which
      // gives "5rc".
      states.push_back(fmt::format("{}{}{}{}{}", mail.mailId, mail.IsUnread() ? "u" : "r",
                                   mail.HasAwardToCollect() ? "$" : "", mail.IsAwardCollected() ? "c" : "",
                                   mail.linkUrlClicked ? "l" : ""));
    }
    return fmt::format("{}", fmt::join(states, " "));
  }
  static constexpr const char* untouched = "1u 2u$ 3r$ 4r 5rc";
};

TEST_CASE("an operation changes the mail when it is granted, and nothing when it is refused") {
  // Operations on a whole type go with mail id 0. CollectAll also marks mails 1 and 4, which had
  // no award, as read and collected. DeleteAll drops 4 and 5 but keeps 3, whose award is still
  // waiting. Mail 6 belongs to the alliance, so deleting it as a system mail changes nothing.
  const std::tuple<MailOperation, int64_t, std::string> cases[] = {
      {Read, 2, "1u 2r$ 3r$ 4r 5rc"},  {Collect, 2, "1u 2rc 3r$ 4r 5rc"}, {CollectAll, 0, "1rc 2rc 3rc 4rc 5rc"},
      {Delete, 4, "1u 2u$ 3r$ 5rc"},   {DeleteAll, 0, "1u 2u$ 3r$"},      {OpenLink, 1, "1ul 2u$ 3r$ 4r 5rc"},
      {Collect, 99, Mails::untouched}, {Delete, 6, Mails::untouched}};
  for (const auto& [operation, mailId, expected] : cases) {
    INFO("operation ", static_cast<int>(operation), " on mail ", mailId);
    // Made anew for each row, because the row before has changed the mails.
    const Mails game;
    OptMail(game.system, operation, mailId);
    CHECK(IsScreenBlocked());
    Refuse<Protocol2201>();
    CHECK(game.States() == game.untouched);
    CHECK(EventsAmong({updated, modified}).empty());
    CHECK_FALSE(IsScreenBlocked());

    // The same request again: a refusal must also release the operation, or this one would be
    // dropped as a repetition.
    OptMail(game.system, operation, mailId);
    game.Grant(game.system, operation, mailId);
    CHECK(game.States() == expected);
    CHECK(game.States(game.alliance) == "6r");
    // The order counts here: updated comes before modified.
    CHECK(EventsAmong({updated, modified}) == std::vector{updated, modified});
  }
}

TEST_CASE_FIXTURE(Mails, "an award is collected once however often it is asked for, and is shown and applied") {
  OptMail(system, Collect, 3);
  // Dropped while the first is still waiting. Three calls thus leave two requests, and the two
  // grants below use them up.
  OptMail(system, Collect, 3);
  OptMail(system, Read, 1);
  // What the player gets is taken from the reply: item 5001 is not in the mail's own award.
  Grant(system, Collect, 3, {.award = Award{.items = {{5001, 2}}, .resources = Gold(30).resources}});
  Grant(system, Read, 1, {.award = Gold(999)});  // only collecting gives anything
  CHECK(WaitingRequests().empty());
  CHECK(small::player.gold == 30);
  CHECK(GetItemNum(5001) == 2);
  CHECK(Seen(WindowId::CustomReward).Says("loc_item_name_5001"));
}

TEST_CASE_FIXTURE(Mails, "the dots count a mail once, and the host's icon shows them outside the city's layout") {
  const auto& showsIcon = host::GameScriptHandler::callbackOnGetMailIconIsShow;
  // Mails 1 and 2 are unread and mail 3 has an award. Mail 2 is both and still counts once, so the
  // sum is 3 and not 4.
  CHECK(GetMailRedDotNum(system) == 3);
  CHECK(GetMailRewardNum(system) == 2);
  CHECK(GetMailRedDotNum(3) == 0);
  CHECK(showsIcon());

  OptMail(system, CollectAll);
  Grant(system, CollectAll);
  CHECK_FALSE(showsIcon());
  // No system mail has a dot any more, so this alliance mail alone brings the icon back.
  MailArrives(alliance, {.mailId = 7});
  CHECK(showsIcon());
  ReplaceScene(host::SCENE_TYPE::SCENE_CITY_LAYOUT);
  Wait(1s);
  CHECK_FALSE(showsIcon());
}

TEST_CASE_FIXTURE(Mails, "a mail that arrives replaces the one of its id or joins its type, whatever the code") {
  // Mail 4 was read and without an award. The new one takes over its place between 3 and 5, with
  // its own state.
  MailArrives(system, {.mailId = 4, .awardStatus = ToCollect});
  MailArrives(system, {.mailId = 7}, /*code=*/5);
  CHECK(States() == "1u 2u$ 3r$ 4u$ 5rc 7u");
  ServerSends(12250, Message12250{});
  // The message without a list raises nothing, and an arrival raises modified but not updated.
  CHECK(EventsAmong({updated, modified}) == std::vector{modified, modified});
}

TEST_CASE_FIXTURE(MailGame, "the first mail of a type is not lost") {
  // Nothing was fetched, so the cache has no entry for the type yet and the arrival has to make
  // one.
  MailArrives(alliance, {.mailId = 7});
  CHECK(IdsOf(GetMailList(alliance)) == Numbers{7});
}

TEST_CASE_FIXTURE(MailGame, "mails are listed newest first, and those of one moment by their ids") {
  // Mails 1 and 2 share the moment 5ms, so the higher id goes first; mail 9 is older and comes
  // last in spite of its id.
  GivenMail({{.mailId = 1, .createTime = 5ms}, {.mailId = 9, .createTime = 1ms}, {.mailId = 2, .createTime = 5ms}});
  CHECK(IdsOf(GetMailList(system)) == Numbers{2, 1, 9});
}

TEST_CASE_FIXTURE(Mails, "fetching all mail replaces every type, unless the reply has none") {
  bool isDone = false;
  RequestAllMailData([&] { isDone = true; });
  // An empty reply still runs the callback, but leaves the mails alone and raises no event.
  CHECK(Answer<Protocol2200>().mailType == 0);
  CHECK(isDone);
  CHECK(States() == untouched);
  CHECK(CountEvents(modified) == 0);

  RequestAllMailData();
  // The reply names the system type alone, so the alliance mails go as well.
  Answer<Protocol2200>({.mailList = {{.mailType = system, .mails = {{.mailId = 8}}}}});
  CHECK(States() == "8u");
  CHECK(GetMailList(alliance).empty());
  CHECK(CountEvents(modified) == 1);
}

TEST_CASE_FIXTURE(MailGame, "mail outlasts a reconnection, but not the login of another player") {
  const auto login = [](int64_t id) {
    small::player.id = id;
    ServerSends(11100, Message11100{});
    ServerSends(11101, Message11101{.playerInfo = PlayerInfo{.playerId = id}});
  };
  login(playerId);
  GivenMail({{.mailId = 1, .award = Gold(10), .awardStatus = ToCollect}});
  login(playerId);
  CHECK(IdsOf(GetMailList(system)) == Numbers{1});

  // Still unanswered when the other player logs in. Its late reply must neither bring mails back
  // nor pay the new player.
  OptMail(system, Collect, 1);
  login(playerId + 1);
  Answer<Protocol2201>({.award = Gold(10)});
  CHECK(gMailData.mailDataCache.empty());
  CHECK(small::player.gold == 0);
}

TEST_CASE_FIXTURE(MailGame, "the player is asked before he collects more of a resource than his storage holds") {
  // Leaves room for exactly 100: that amount passes without a question, and 101 does not. Diamonds
  // have no such limit, so a million of them passes too.
  small::player.gold = storage - 100;
  int64_t collected = 0;
  const Action collect = [&] { ++collected; };
  CollectWithQuestion({.resources = {{ZULResourceType::GOLD, 100}, {ZULResourceType::DIAMOND, 1'000'000}}}, collect);
  CHECK(collected == 1);

  CollectWithQuestion(Gold(101), collect);
  CHECK(Seen(WindowId::ConfirmDialog).Says("loc_mail_over_limited_content"));
  // Turning the question down drops the action; it is not kept for the next one.
  Seen(WindowId::ConfirmDialog).Press("quxiao");
  CHECK(collected == 1);
  CollectWithQuestion(Gold(101), collect);
  Seen(WindowId::ConfirmDialog).Press("confirm");
  CHECK(collected == 2);
}

}  // namespace
}  // namespace game
