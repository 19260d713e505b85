/// What the content server offers. The files themselves come from host/small/http.h.
#pragma once
#include <map>
#include <vector>
#include "host/resource_manager.h"
#include "host/small/runtime.h"

namespace host::small {

struct Downloads {
  struct Source {
    std::string url, md5;
  };
  /// By file name. What is not listed counts as having come with the application.
  std::map<std::string, Source, std::less<>> optionalAssets;
  std::vector<std::string> requestedAssets;  // every name that updateOptionalAsset() was given
};
extern Downloads& downloads;

}  // namespace host::small
