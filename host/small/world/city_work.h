/// What the files of the small host's city share: prices, and the work that takes time. A real host asks the server for
/// each of these; this one decides alone.
#pragma once
#include "host/event_classes.h"
#include "host/small/world/city.h"

namespace host::small {

void Push(EVENT_TYPE event);
template <class Fields> void Push(Fields fields) { EventManager::PushEvent_Immiditly(Event::Make(std::move(fields))); }
void OpenWindow(int64_t windowId, const Event& event = {});
inline int64_t NumberOf(EVENT_TYPE operation) { return static_cast<int64_t>(operation); }

// Prices

/// Amounts by ENUM_RSOURCE_PROP_TYPE, from gold to iron.
using Price = std::map<int64_t, int64_t>;
/// Of "type,amount|type,amount". Items are left out: the game layer takes those.
Price ParsePrice(std::string_view text);
/// What buying all of it costs.
int64_t DiamondsFor(const Price& price);
/// What ending a timer now costs.
int64_t DiamondsUntil(std::chrono::milliseconds completeTime);

enum class Shortage { Ask, Buy };
/// How the dialog of a shortage resumes the order.
struct Resumption {
  EVENT_TYPE withDiamonds, withItems;
  int64_t buildingId = 0, soldierId = 0;
  bool dropsBuildingOnCancel = false;
};
/// This and PayDiamonds take all or nothing, and turn to the player when it is not there.
bool Pay(const Price& price, Shortage shortage, const Resumption& resumption);
/// For what is cancelled.
void PayBack(const Price& price);
bool PayDiamonds(int64_t price);

// Work

/// Finishes the work of the building, or the research, at its `completeTime`, unless that has changed by then.
void WatchBuilding(int64_t buildingId);
void WatchResearch();

/// The building's record has changed. If it is selected in the city, it is selected anew, so that its menu follows.
void RefreshMenu(int64_t buildingId);
/// The same for a construction or an upgrade, of which the server keeps the queues.
void ReportWork(int64_t buildingId);

bool IsWorkedOn(const game::ZULBuilding& building);
void StartConstruction(int64_t placedId, Shortage shortage);
void StartUpgrade(int64_t buildingId, Shortage shortage);
/// Of a construction or an upgrade, both.
void FinishBuilding(int64_t buildingId);
void CancelBuilding(int64_t buildingId);
void RemoveBuilding(int64_t buildingId);

bool IsBarracks(int64_t modelId);
bool StartTraining(int64_t buildingId, int64_t armyModelId, Shortage shortage);
void RefillAllBarracks(Shortage shortage);
void RefillAllBarracksAtOnce();
void FinishTraining(int64_t buildingId);
void CancelTraining(int64_t buildingId);

void StartResearch(int64_t modelId, Shortage shortage);
void FinishResearch();
void CancelResearch();

}  // namespace host::small
