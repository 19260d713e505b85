/*
 * Registers how to open the rally windows, some directly and some after the rally's details have
 * been fetched.
 */
#include "demo/app/examples.h"
#include "records/alliance/data_corps_rally.h"
#include "screens/alliance/rally/rally_openers.h"
#include "screens/alliance/rally/windows_rally.h"

namespace demo {
namespace {

using namespace game;

// The rally IDs have to match rallies that the demo's server knows, as the examples below fetch
// them or enter their map.
constexpr int64_t target = 61, fighting = 801, mustering = 802, own = 803;

// The window is given just the ID, so the details are requested first and it opens in the reply.
template <class Params> Action OpensFetched(int64_t rallyId) {
  return [=] { RequestRallyDetailData(rallyId, [=] { OpenWindow(Params{rallyId}); }); };
}

const Examples examples = {
    {WindowId::CorpsGVEFind, [] { OpenWindow(CorpsGVEFindParams{target}); }},
    {WindowId::CorpsGVEInvite, [] { OpenWindow(CorpsGVEInviteParams{target}); }},
    {WindowId::CorpsGVESendInvite, [] { OpenWindow(CorpsGVESendInviteParams{Says("invited")}); }},
    {WindowId::CorpsGVETeamList, [] { OpenRallyList(); }},
    {WindowId::CorpsGVETeamInfo, OpensFetched<CorpsGVETeamInfoParams>(mustering)},
    {WindowId::CorpsGVETeamInfo, "own", OpensFetched<CorpsGVETeamInfoParams>(own)},
    {WindowId::CorpsGVEMemberInfo, OpensFetched<CorpsGVEMemberInfoParams>(fighting)},
    {WindowId::CorpsGVEMap, [] { EnterCorpsRallyMap(fighting); }},
};

}  // namespace
}  // namespace demo
