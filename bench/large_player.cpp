/*
 * Builds the bag, roster and mailbox of a player who owns much and hands them to the demo's server
 * as encoded replies. StartForLargePlayer has to run first, since it adds the item and equipment
 * tables that go with those replies.
 */
#include "bench/large_player.h"
#include "bench/roster.h"
#include "core/network.h"
#include "host/small/td.h"
#include "protocol/module_33_bag.h"
#include "protocol/module_34_hero.h"
#include "records/social/data_mail.h"

namespace game {
namespace {

namespace small = host::small;

constexpr int64_t firstItemId = 900'000'001;  // beyond those of the demo

Protocol2200Reply MakeMail() {
  Protocol2200Reply reply{.mailList = {{.mailType = MailType::System}, {.mailType = MailType::Alliance}}};
  for (int64_t id = 1; id <= mailCount; ++id) {
    MailRecord mail{.mailId = id,
                    .templateId = 1,
                    .param = {"The Iron Brotherhood", PlayerText(std::to_string(id))},
                    .status = id % 2,
                    .createTime = small::ServerTime() - id * 1min};
    // Every third mail carries an award. Its item id stays within the added items only while there
    // are fewer mails than items: 999 against 2000.
    if (id % 3 == 0) {
      mail.award = Award{.items = {{.itemId = firstItemId + id, .count = 5}}};
      mail.awardStatus = MailAwardStatus::ToCollect;
    }
    // Every fourth mail goes to the alliance's list, so mail 12 is there and has an award too.
    reply.mailList[id % 4 == 0 ? 1 : 0].mails.push_back(std::move(mail));
  }
  return reply;
}

}  // namespace

void StartForLargePlayer(demo::Session& session) {
  session.Start();
  std::string items = "ID,item_type,item_quality\n";
  for (int64_t item = 0; item < itemCount; ++item)
    items += fmt::format("{},other,{}\n", firstItemId + item, 1 + item % 6);
  small::AddTableFragment("ct_item", items, "the benchmark");
  PutEquipmentTables();
}

void GiveLargeReplies(demo::Server& server) {
  Protocol3400Reply roster{.capacity = heroCount, .heroes = MakeHeroes(heroCount)};
  Protocol3300Reply bag;
  // Stops at 300 pieces or just above, and the heroes after that stay as they were made. The index
  // has no bound of its own, so the 500 heroes must yield enough pieces.
  for (size_t hero = 0; std::ssize(bag.heroEquips) < pieceCount; ++hero)
    GrowAndEquip(roster.heroes[hero], bag.heroEquips);
  for (int64_t item = 0; item < itemCount; ++item)
    bag.items.push_back({.itemId = firstItemId + item, .count = 1 + item});
  server.ReplyWith("Protocol3300", host::pb::encodeAny(bag));
  // Encoded after the loop, which has changed the heroes it equipped.
  server.ReplyWith("Protocol3400", host::pb::encodeAny(roster));
  server.ReplyWith("Protocol2200", host::pb::encodeAny(MakeMail()));
}

}  // namespace game
