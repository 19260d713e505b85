/// How the small host's store and account service answer, and what it says about its build.
#pragma once
#include <map>
#include <optional>
#include "host/data_library.h"
#include "host/small/runtime.h"

namespace host::small {

/// Payments and bindings end in the next frame.
struct Library {
  std::optional<std::string> paymentFailure;               // the store's message; without one a payment succeeds
  std::function<void(std::string_view orderJson)> onPaid;  // for a stand-in server, which then delivers the goods
  bool givesRewards = true;                                // for a registration; otherwise it never answers
  bool isPaymentRunning = false;                           // as the game layer has said
  bool bindingSucceeds = true, hasUserCenter = false;

  std::string ipCountry = "us";
  bool isAuditVersion = false;
  std::vector<int64_t> clientVersionNumber = {1, 1000};
  std::string cdnServer = "https://cdn.example.com";
  std::map<std::string, std::vector<std::string>, std::less<>> miscLevelFiles;  // by level
  std::map<int64_t, double> soldierSaleValues;                                  // by troop; 1 for the others
};
extern Library& library;

/// Of setResourceRelatedLabelColor.
inline constexpr uint32_t colorOfEnough = 0xFFFFFFFF, colorOfShortage = 0xFF5454FF;

}  // namespace host::small
