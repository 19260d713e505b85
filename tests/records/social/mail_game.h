/// What the tests of the mail have in common.
#pragma once
#include "records/social/data_mail.h"
#include "tests/support/screens.h"

namespace game {

// A game whose player can hold a known amount of gold, with short ways to fetch, push and answer
// mail. It starts without any mail, so a test has to call GivenMail or MailArrives first.
struct MailGame : Game {
  static constexpr int64_t system = MailType::System, alliance = MailType::Alliance;
  static constexpr int64_t storage = 1000;  // of gold

  MailGame() { host::small::player.maxGold = storage; }

  static Award Gold(int64_t count) { return {.resources = {{ZULResourceType::GOLD, count}}}; }
  /// As the login brings them.
  static void GivenMail(std::vector<MailRecord> systemMails, std::vector<MailRecord> allianceMails = {}) {
    Protocol2200Reply reply{.mailList = {{.mailType = system, .mails = std::move(systemMails)}}};
    // Without alliance mails the type is left out of the reply, not sent as an empty list.
    if (!allianceMails.empty()) reply.mailList.push_back({.mailType = alliance, .mails = std::move(allianceMails)});
    // Has to come before the answer, which needs a waiting request.
    RequestAllMailData();
    Answer<Protocol2200>(reply);
    // The fetch raises events itself; a test should count just its own.
    ForgetEvents();
  }
  static void MailArrives(int64_t mailType, const MailRecord& mail, int64_t code = 0) {
    // Pushed by the server, so no request has to be waiting.
    ServerSends(12250, Message12250{.mailList = MailTypeList{.mailType = mailType, .mails = {mail}}}, code);
  }
  /// Answers the oldest operation, which must be this one.
  static void Grant(int64_t mailType, MailOperation operation, int64_t mailId = 0,
                    const Protocol2201Reply& reply = {}) {
    const Protocol2201 request = Answer<Protocol2201>(reply);
    CHECK(request.mailType == mailType);
    CHECK(request.optType == static_cast<int64_t>(operation));
    CHECK(request.mailId == mailId);
  }
};

}  // namespace game
