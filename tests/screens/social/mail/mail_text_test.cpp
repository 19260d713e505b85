#include "screens/social/mail/mail_text.h"
#include "core/enums.h"
#include "core/text/localization.h"
#include "tables/ct_activity.h"
#include "tables/ct_activity_zero.h"
#include "tables/ct_corps_h3o.h"
#include "tables/ct_corps_tech.h"
#include "tables/ct_function_unlock.h"
#include "tables/ct_mail.h"
#include "tables/ct_recharge_card.h"
#include "tests/support/game.h"

namespace game {
namespace {

constexpr int64_t playerTemplate = 100, technologyTemplate = 101;

struct MailTexts : Game {
  MailTexts() {
    std::vector<ct_mail> templates;
    for (int64_t id = 1; id <= technologyTemplate; ++id) {
      // Ids 100 and 101 get the two kinds that need their own handling, and the ids below them
      // share kind 1, so what differs among those comes from the id alone.
      const int64_t kind = id == playerTemplate       ? MailKind::Player
                           : id == technologyTemplate ? MailKind::Technology
                                                      : 1;
      templates.push_back({.title = "title", .sender = "sender", .content = "text", .type = kind, .id = id});
    }
    GivenRows<ct_mail>(templates);
    GivenTable("ct_activity",
               fmt::format("activity_id,module_id,name_mail\n7,1,race\n8,{},cards\n", ActivityType::monthCard));
    // One second short of 31 days, so that the 30 in the expected titles shows that only full days
    // count.
    GivenRows<ct_recharge_card>({{.id = 2, .duration_time = 31 * 86400 - 1, .name = "card"}});
    GivenRows<ct_function_unlock>({{.ID = 5, .func_name_mail = "arena"}});
    GivenRows<ct_corps_h3o>({{.h3o_level = 9, .id = 3}});
    GivenRows<ct_activity_zero>({{.tab_name = "pack", .hero_bg = 301, .id = 4}});
    // A technology mail carries a base id and a level: 10100 and 2 lead to row 10102.
    GivenRows<ct_corps_tech>({{.id = 10102, .icon = "tech/armour", .name = "armour"}});
  }
};

TEST_CASE_FIXTURE(MailTexts, "each template fills its texts with what the mail's arguments name") {
  struct Case {
    Numbers templates;
    std::vector<PlayerText> param;
    std::string content;
    std::string listTitle = "title";
    // Reads the member above it, so it must stay declared after listTitle. A case that gives no
    // openTitle expects the same title in both places.
    std::string openTitle = listTitle;
  };
  // Argument 3 is a row id in ct_corps_h3o, whose level is 9, hence loc_level_num(9). Template 41
  // names a card only if its first argument is 0 and its activity is of the monthCard type, so 1
  // or activity 7 leaves the bare text.
  const Case cases[] = {{{1, 2, 8, 20}, {"Ann", "more"}, "text(Ann)"},
                        {{5, 9, 11}, {"3"}, "text(loc_level_num(9)loc_war_factory_1)"},
                        {{6, 10, 12}, {"Ann", "3"}, "text(Ann,loc_level_num(9)loc_war_factory_1)"},
                        {{5, 6}, {"99", "99"}, "text"},
                        {{18}, {"4"}, "text(loc_military_rank_4)"},
                        {{19}, {"7"}, "text(race)", "title(race)"},
                        {{33, 34}, {"7", "12"}, "text(race,12)", "title(race)"},
                        {{41}, {"0", "8", "2"}, "text(cards)", "title(cards(30))", "title(card(30))"},
                        {{41}, {"1", "8", "2"}, "text"},
                        {{41}, {"0", "7", "2"}, "text"},
                        {{43}, {"7", "4", "500"}, "text(pack(loc_hero_name_301),500)"},
                        {{46}, {"5"}, "text(arena)", "title(arena)", "arena"},
                        {{playerTemplate}, {"1003", "Ann", "Wolves"}, "text(Ann,Wolves)"},
                        {{technologyTemplate}, {"10100", "2"}, "text(armourloc_hero_level(2))"}};
  for (const Case& expected : cases) {
    for (const int64_t templateId : expected.templates) {
      INFO("template ", templateId, " with ", fmt::format("{}", fmt::join(expected.param, ", ")));
      Mail mail{{.templateId = templateId, .param = expected.param}};
      CHECK(DescribeMail(mail).content == expected.content);
      CHECK(DescribeMail(mail).title == expected.openTitle);
      CHECK(GetMailListTitle(mail) == expected.listTitle);

      // A title sent with the mail wins over the template's arguments, in the list and in the open
      // mail alike.
      mail.title = {"its", "own"};
      CHECK(DescribeMail(mail).title == "title(its,own)");
      CHECK(GetMailListTitle(mail) == "title(its,own)");
    }
  }
}

TEST_CASE_FIXTURE(MailTexts, "only the operators' own messages keep their line breaks and colours") {
  Mail mail{{.templateId = 20, .param = {"Tonight{N}{C=#ff0000}no servers"}, .title = {"{C=#ff0000}Rest"}}};
  CHECK(DescribeMail(mail).content == "text(Tonight{N}{C=#ff0000}no servers)");
  CHECK(GetMailListTitle(mail) == "title({C=#ff0000}Rest)");

  mail.templateId = 8;  // names an alliance
  // The expected text is made by formatting the PlayerText, so it follows what that type does with
  // control codes, while template 20 above is compared with the raw characters.
  CHECK(DescribeMail(mail).content == fmt::format("text({})", mail.param.front()));
  CHECK(GetMailListTitle(mail) == fmt::format("title({})", mail.title.front()));
}

TEST_CASE_FIXTURE(MailTexts, "a mail without arguments, or with ones that no table knows, reads as far as it can") {
  for (const auto& param : {std::vector<PlayerText>(), {"0", "8", "404"}, {"x", "-1", "1e99"}}) {
    for (int64_t templateId = 1; templateId <= technologyTemplate; ++templateId) {
      const Mail mail{{.templateId = templateId, .param = param}};
      CHECK(DescribeMail(mail).content.starts_with("text"));
      CHECK(GetMailListTitle(mail).starts_with("title"));
    }
  }
  // Comes from the second list at template 41: activity 8 is a month card, but there is no card
  // 404.
  CHECK(host::small::log.Contains("[W] a mail names a row that ct_recharge_card lacks"));
}

}  // namespace
}  // namespace game
