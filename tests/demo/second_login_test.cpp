#include "core/scenes.h"
#include "demo/app/examples.h"
#include "demo/app/screen.h"
#include "demo/app/world_copy.h"
#include "records/alliance/data_corps.h"
#include "records/alliance/data_corps_card.h"
#include "records/army/data_elite_army.h"
#include "records/equipment/data_equip.h"
#include "records/heroes/data_hero.h"
#include "records/player/data_attribute_buff.h"
#include "records/player/data_cosmetic.h"
#include "records/player/data_hero_camp.h"
#include "records/player/data_item.h"
#include "records/player/data_player.h"
#include "records/player/data_prompt.h"
#include "records/player/data_recruit.h"
#include "records/player/data_resource.h"
#include "records/player/data_visit.h"
#include "records/social/data_chat.h"
#include "records/social/data_mail.h"
#include "records/tasks/data_rank.h"
#include "tests/support/demo_game.h"

namespace game {
namespace {

// Any part of a record as a text that is the same exactly when the part is.

template <class Part> std::string Write(const Part& part);
template <class Key, class Value> std::string Write(const std::pair<Key, Value>& entry) {
  return Write(entry.first) + ":" + Write(entry.second);
}
template <class Part> std::string Write(const Part& part) {
  if constexpr (requires { Part::CodecType(); }) {
    const std::string bytes = host::pb::encode(part);
    return fmt::format("{:02x}", fmt::join(std::basic_string<unsigned char>(bytes.begin(), bytes.end()), ""));
  } else if constexpr (requires { part.begin(); }) {
    std::string text;
    for (const auto& entry : part) text += Write(entry) + " ";
    return "[" + text + "]";
  } else {
    return std::to_string(static_cast<double>(part));
  }
}

/// What a login fills, by name. A feature that is fetched at the login adds its record here.
std::map<std::string, std::string> WriteRecords() {
#define PART(part) {#part, Write(part)}
  return {
      PART(gPlayerData.power),
      PART(gPlayerData.maxPower),
      PART(gPlayerData.vipLv),
      PART(gPlayerData.townsNum),
      PART(gPlayerData.historyMaxTier),
      PART(gVisitData.owner.has_value()),
      PART(gItemData.items),
      PART(gItemData.corpsItems),
      PART(gResourceData.munitionNum),
      PART(gResourceData.tokenCoin),
      PART(gCosmeticData.owned),
      PART(gCosmeticData.useHead),
      PART(gCosmeticData.useFrame),
      PART(gCosmeticData.useCastleSkin),
      PART(gRecruitData.recruitInfo),
      PART(gRecruitData.sRecruitInfo),
      PART(gRecruitData.scoreInfo.value_or(RecruitScore{})),
      PART(gPromptData.openPanel),
      PART(gPromptData.isAppointmentRewardDue),
      PART(gHeroCampData.garrisonListCache),
      PART(gAttributeBuff.techEquipList),
      PART(gHeroData.capacity),
      PART(gHeroData.heroes),
      PART(gHeroData.woundHeroes),
      PART(gHeroData.books),
      PART(gHeroData.booksAddHpPro),
      PART(gHeroData.heroSkins),
      PART(gEquipData.equips),
      PART(gEquipData.equipsUpgradeMap),
      PART(gEliteArmyData.troops),
      PART(gEliteArmyData.eliteGarrison),
      PART(gMailData.mailDataCache),
      PART(gCorpsData.corpsInfo),
      PART(gCorpsData.redPointInfo),
      PART(gChatData.privateChatList),
      PART(gChatData.shieldMap.size()),
      PART(gRankData.rankRedListById),
      PART(gCorpsCard.atkCount),
  };
#undef PART
}

/// Always at the same time, as the replies count their times from it.
std::map<std::string, std::string> RecordsOfBob(demo::Session& session) {
  host::small::SetServerTime(std::chrono::years(70));
  session.Login("Bob");
  CHECK(TakeErrors().empty());
  return WriteRecords();
}

TEST_CASE("the records of a second player are those that he has as the first of a run") {
  std::string_view refused;
  SUBCASE("when the server answers") {}
  SUBCASE("when it refuses what would have replaced the first player's") { refused = R"({"refuse": 1})"; }
  const auto setUp = [&](demo::Server& server) {
    for (const int request : {1115, 2200, 3300, 3400, 3412, 3446, 3500}) {
      server.Replace(fmt::format("Protocol{}", request), refused);
    }
  };

  std::map<std::string, std::string> asFirst;
  {
    demo::Session session;
    session.Start();
    setUp(session.server);
    asFirst = RecordsOfBob(session);
  }

  DemoGame game;
  gVisitData.owner.emplace();
  gCorpsCard.atkCount = 3;
  for (const char* owned : {"gItemData.items", "gHeroData.heroes", "gCosmeticData.owned", "gRecruitData.recruitInfo",
                            "gMailData.mailDataCache"}) {
    REQUIRE(WriteRecords().at(owned) != asFirst.at(owned));
  }
  setUp(game.server);
  for (const auto& part : RecordsOfBob(game)) {
    CAPTURE(part.first);
    CHECK(part.second == asFirst.at(part.first));
  }
}

/// Opens every window that belongs to no scene, and answers for each what was shown, asked for and logged.
std::vector<std::string> Tour(demo::Session& session, const demo::Tell& tell) {
  std::vector<std::string> sights;
  for (const WindowId window : GetRegisteredWindows()) {
    if (demo::SceneOf(static_cast<int64_t>(window))) continue;
    tell("");
    const auto& requests = session.server.Requests();
    const auto asked = std::ssize(requests);
    demo::Open(demo::ExamplesOf(window).front());
    session.Settle();
    std::string& sight = sights.emplace_back(demo::NameOfWindow(static_cast<int64_t>(window)) + "\n");
    if (const auto top = demo::TopWindow()) sight += demo::DescribeWindow(*top);
    sight +=
        fmt::format("{}\n{}", fmt::join(requests.begin() + asked, requests.end(), " "), fmt::join(TakeErrors(), "\n"));
    host::small::RunTurn("going home", [] {
      CloseAllWindows();
      if (demo::NameOfScene() != "city") ReplaceScene(host::SCENE_TYPE::SCENE_MAIN_CITY);
    });
    if (demo::NameOfScene() != "city") session.Settle();
  }
  return sights;
}

/// So that no reply covers up what the records still hold.
void RefuseEverything(demo::Server& server) {
  for (const auto& file : demo::FilesOfAreas(demo::DemoDirectory(), "replies", ".json")) {
    if (const std::string name = file.stem(); name.starts_with("Protocol")) server.Replace(name, R"({"refuse": 1})");
  }
}

/// In a copy of the process: the examples are written for Alice, and may leave anything behind for Bob.
std::vector<std::string> SightsOfBob(bool followsAlice) {
  const demo::Ending ending = demo::RunInCopy([=](const demo::Tell& tell) {
    demo::Session session;
    session.hasRealFrames = false;
    session.Start();
    if (followsAlice) {
      session.Login("Alice");
      Tour(session, tell);
    }
    host::small::SetServerTime(std::chrono::years(70));
    RefuseEverything(session.server);
    session.Login("Bob");
    for (const auto& hud : host::small::AllOpenWindows()) tell("the HUD\n" + demo::DescribeWindow(*hud));
    for (const std::string& sight : Tour(session, tell)) tell(sight);
  });
  REQUIRE_MESSAGE(ending.crash.empty(), ending.crash, "\n", ending.details);
  std::vector<std::string> sights = ending.notes;
  std::erase(sights, "");
  return sights;
}

// It knows no record, so it also finds one that is wrongly the device's, and what is kept beside the records.
TEST_CASE("no window shows a second player anything of the first, who has been in all of them") {
  const std::vector<std::string> asFirst = SightsOfBob(false), asSecond = SightsOfBob(true);
  REQUIRE(asFirst.size() > 100);
  REQUIRE(asSecond.size() == asFirst.size());
  for (size_t index = 0; index < asFirst.size(); ++index) CHECK(asSecond[index] == asFirst[index]);
}

}  // namespace
}  // namespace game
