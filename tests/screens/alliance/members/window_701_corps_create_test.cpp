/*
 * Tests the form that founds an alliance or edits its settings, and the picker for its badge. A
 * typed name is checked at once by local rules, and then by request 3706 for whether it is taken.
 * Founding goes through a question and sends 3704; saving the settings sends 3714, and a new badge
 * goes out by itself as 3715. The same window serves both uses, told apart by isCreate, so what
 * one opening has learnt must not leak into the next.
 */
#include "screens/alliance/members/window_701_corps_create.h"
#include <set>
#include "host/anim_node.h"
#include "host/small/player.h"
#include "screens/alliance/members/window_702_corps_select_badge.h"
#include "tests/screens/alliance/corps_screens_game.h"

namespace game {
namespace {

TEST_CASE_FIXTURE(CorpsScreensGame, "a name is refused for the first rule that it breaks") {
  host::small::wordFilter.invalidWords = {"bad"};
  const Seen form = Open(CorpsCreateParams{.isCreate = true});
  // The order of the rules matters where a name breaks two of them: "Bad{" has a filtered word and
  // a brace, and the word is reported. The filter ignores case, as its entry is "bad". The last
  // name ends in the middle of a three-byte UTF-8 character and must be refused, not read past its
  // end.
  const std::pair<std::string, std::string> cases[] = {
      {"", "loc_guild_create_tip_no_name"},
      {"龍龍龍a", "loc_guild_create_tip_name_too_long"},  // four characters, seven units
      {"Bad{", "loc_guild_create_tip_name_illegal_tips"},
      {"a{N}", "loc_guild_create_tip_name_special_tips"},
      {"a😀", "loc_guild_create_tip_name_special_tips"},
      {"a\xE9\xBE", "loc_guild_create_tip_name_special_tips"},
  };
  for (const auto& [name, toast] : cases) {
    CAPTURE(name);
    // Without this, the toast of the name before could pass for this one's.
    host::small::toasts.clear();
    form.Type(name);
    form.Press("chuangjian");
    CHECK(LastToast() == toast);
    CHECK(form.Skin("tips_sensitive1") == "error");
  }
  CHECK_FALSE(IsWindowShow(WindowId::CorpsConfirm));

  // Exactly at the limit: "龍" and "한" take two units each, "Я" and "a" one each, together 6.
  form.Type("龍한Яa");
  CHECK(form.Text("guild_number_label") == "6/6");
  CHECK(form.Skin("tips_sensitive1") == "right");
}

TEST_CASE_FIXTURE(CorpsScreensGame, "that a name is taken holds only for that name, and for that opening") {
  const Seen form = Open(CorpsCreateParams{.isCreate = true});
  form.Type("Old");
  form.Type("New");
  // Replies are given in the order of the requests, so this one is about "Old". The field already
  // says "New", and the answer must be ignored.
  Answer<Protocol3706>({.repeated = true});
  CHECK(form.Skin("tips_sensitive1") == "right");
  Answer<Protocol3706>({.repeated = true});
  CHECK(form.Text("tips_sensitive1/error_label") == "loc_guild_create_tip_name_repeat");

  BecomeMember(CORPS_JOB_TYPE::leader);
  Open(CorpsCreateParams{.isCreate = false});
  CHECK(form.Skin("tips_sensitive1") == "right");
  // The alliance's own present name needs no check, so nothing is asked.
  form.Type("Iron");
  CHECK(WaitingRequests().empty());
}

TEST_CASE_FIXTURE(CorpsScreensGame, "founding takes the diamonds and no alliance, and sends the form as it was") {
  const Seen form = Open(CorpsCreateParams{.isCreate = true});
  form.Type("Owls");
  Answer<Protocol3706>();
  form.Press("shang", {.id = 2});
  CHECK(form.Text("cup_number_label") == "300");
  form.Press("xia", {.id = 2});
  form.Press("xia", {.id = 2});
  form.Press("xia");

  // Founding costs 500. One diamond short, the button offers diamonds and opens no question.
  host::small::player.diamond = 499;
  form.Press("chuangjian");
  CHECK(WasOfferedDiamonds());
  gCorpsData.corpsId = corpsId;
  form.Press("chuangjian");
  CHECK(LastToast() == "loc_guild_create_tip_in_guild_already");
  CHECK_FALSE(IsWindowShow(WindowId::CorpsConfirm));

  gCorpsData.corpsId = 0;
  host::small::player.diamond = 500;
  form.Press("chuangjian");
  // The form is changed behind the open question. What is sent must be the name that stood there
  // when the question was asked, "Owls".
  form.Type("Later");
  Seen(WindowId::CorpsConfirm).Press("confirm");
  const Protocol3704 sent = Answer<Protocol3704>({.alliance = Alliance()});
  CHECK(sent.name == "Owls");
  CHECK(sent.notice == "loc_guild_initial_desc");
  CHECK(sent.examine);
  CHECK(sent.medalLimitIndex == 1);
  CHECK(std::pair(sent.flagBack, sent.flagFront) == std::pair<int64_t, int64_t>(101, 201));
  CHECK(host::small::player.diamond == 0);
  CHECK_FALSE(IsWindowShow(WindowId::CorpsCreate));
}

TEST_CASE_FIXTURE(CorpsScreensGame, "the settings are saved for nothing, and a new badge is paid at once") {
  // Together with 101 from the fixture this makes seven backs, five in the first row and two in
  // the second. The second place of row 1 is therefore 107.
  for (int64_t id = 102; id <= 107; ++id) AddRows<ct_corps>({{"Middle", fmt::format("{}.png", id), id}});
  BecomeMember(CORPS_JOB_TYPE::leader);
  gCorpsData.corpsInfo.notice = "{N}Welcome!";
  const Seen form = Open(CorpsCreateParams{.isCreate = false});
  form.Press("xiugai");
  const Seen picker(WindowId::CorpsSelectBadge), backs = picker.At("bg_slider");
  CHECK(backs.RowCount() == 2);
  CHECK_FALSE(backs.Row(1).Shows("3/badge_bg"));
  backs.Press("xuanze", {.id = 2, .row = 1});
  CHECK(backs.Row(1).Node("2").getAnimation().frame == -1);
  CHECK(backs.Row(0).Node("1").getAnimation().frame == 0);
  // Confirming the picker sends the badge right away, before the rest of the settings is saved.
  picker.Press("confirm");
  CHECK(Answer<Protocol3715>().flagBack == 107);
  CHECK(form.Picture("badge_anim/emblem_mid") == "107.png");

  form.Press("shang");
  form.Press("chuangjian");
  const Protocol3714 sent = Answer<Protocol3714>();
  CHECK(sent.allianceName == "Iron");
  // Braces are refused in a name, but a notice that already contains them has to come through
  // unchanged.
  CHECK(sent.notice == "{N}Welcome!");
  CHECK(sent.examine);
  CHECK(LastToast() == "loc_guild_setting_edit_suc");
  CHECK(host::small::player.diamond == 900);
  CHECK_FALSE(IsWindowShow(WindowId::CorpsCreate));
}

TEST_CASE_FIXTURE(CorpsScreensGame, "every tap draws a badge anew, also while the clock stands still") {
  AddRows<ct_corps>({{"Middle", "102.png", 102}, {"Middle", "103.png", 103}});
  // Three backs can be drawn, 101 to 103. The clock is not moved between the taps, so a draw that
  // depended on it alone would repeat the same badge. With even chances, 50 taps miss one of the
  // three about five times in a billion runs.
  const Seen picker = Open(CorpsSelectBadgeParams{.isCreate = true, .curMidId = 101, .curIconId = 201});
  std::set<std::string> backs;
  for (int tap = 0; tap < 50; ++tap) {
    picker.Press("zidong");
    backs.insert(picker.Picture("badge_anim/emblem_mid"));
  }
  CHECK(backs.size() == 3);
}

}  // namespace
}  // namespace game
