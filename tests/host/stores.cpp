/*
 * Sets up and takes down the state that tests on the small host share: message descriptors, a few
 * model tables, a main city scene and a window factory. Much of it is global, so the constructor
 * and the destructor both reset the host and drop the callbacks. The windows made here write the
 * event they were opened with into the fixture's `opened`.
 */
#include "tests/host/stores.h"

namespace host {
namespace {

// Holds a reference to the fixture's map, so it must not be opened after the fixture ends. Opening
// the same window again replaces its event.
struct RememberingWindow : ScriptLayer {
  explicit RememberingWindow(std::map<int64_t, Event>& opened) : opened(opened) {}
  void callbackOnOpenWindow(const Event& event) override { opened[GetWindowID()] = event; }
  std::map<int64_t, Event>& opened;
};

/// The callbacks outlast small::Reset(), and another test may have started the game layer.
void ForgetCallbacks() {
  using namespace GameScriptHandler;
  WindowFactory::callbackOnCreateWindow = nullptr;
  callbackOnGameCityInit = callbackOnPVEBattle = nullptr;
  callbackIsArenaBattle = nullptr;
  callbackMaxBuildTask = nullptr;
  callbackBuildTask = nullptr;
  callbackOnMakePurchaseResult = nullptr;
  getBuildOrArmyInfoBase = nullptr;
  getBuildOrArmyFight = nullptr;
}

void GiveModels() {
  const auto give = [](std::string_view table, std::string csv) { small::SetTable(table, std::move(csv), "stores"); };
  // The data ids recur as ids in the next two tables, those of type 2 among the buildings and
  // those of type 1 in the army. The base, for instance, has building 1 with 1000 hp for usa and
  // building 4 with 1100 for deu.
  give("ct_country_model",
       fmt::format("id,type,usa_data_id,deu_data_id\n{},2,1,4\n{},2,10,\n{},2,20,\n{},1,1,\n{},1,3,", Stores::base,
                   Stores::barracks, Stores::tower, Stores::rifleman, Stores::tank));
  give("ct_new_buildings",
       "id,hp,atk,atk_count,cd,cost_wood,cost_oil,levelup_time,population,namekey\n"
       "1,1000,,,,,,,,\n2,2000,,,,500,40,600,,\n3,3000,,,,900,,1200,,\n4,1100,,,,,,,,\n"
       "10,,,,,,,,20,\n20,300,30,2,4,100,,90,,loc_tower|loc_turm");
  give("ct_new_army",
       "id,cost_train_res,cost_res,levelup_time,unlock_level\n"
       "1,\"1,10\",,,\n2,\"1,12\",\"1,300|160001,2\",120,\n3,\"1,100\",,,2\n4,\"1,110\",\"1,500\",60,");
  give("ct_host_stat",
       fmt::format("model_id,level,kind,value\n{0},0,{1},6\n{0},0,{2},30\n{3},2,{4},80\n{3},0,{4},50", Stores::tank,
                   ENUM_INFOTIP_TYPE::INFOTIP_UNIT_PERSONSIZE, ENUM_INFOTIP_TYPE::INFOTIP_UNIT_TRAINTIME, Stores::base,
                   ENUM_INFOTIP_TYPE::INFOTIP_BUILD_EXP));
  give("ct_battle_config", "id,value\n222,100\n223,50\n224,20\n225,10");
}

}  // namespace

Stores::Stores() {
  small::Reset();
  ForgetCallbacks();
  for (const std::string_view family : {"common", "game_data", "module_18_teambattle"}) {
    REQUIRE(pb::load(engine::Files::read(fmt::format("pb/{}.proto.pb", family))));
  }
  GiveModels();
  small::EnterScene(SCENE_TYPE::SCENE_MAIN_CITY);
  // This has to follow ForgetCallbacks(), which would clear it. It captures `this`, so the
  // destructor must drop it.
  WindowFactory::callbackOnCreateWindow = [this](int64_t) { return std::make_shared<RememberingWindow>(opened); };
}

Stores::~Stores() {
  // The log is read before the reset. FAIL_CHECK records the failure without throwing, which a
  // destructor must not do.
  for (const std::string& error : small::log.errors) FAIL_CHECK("logged: ", error);
  small::Reset();
  ForgetCallbacks();
}

int64_t Stores::Count(EVENT_TYPE event) {
  return std::ranges::count_if(small::events.delivered, [&](const Event& one) { return one.Is(event); });
}

}  // namespace host
