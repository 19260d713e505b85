#include "core/downloads.h"
#include "host/platform.h"
#include "host/resource_manager.h"

namespace game {

bool IsPlainFileName(std::string_view name) {
  using namespace std::string_view_literals;
  constexpr std::string_view separators = "/\\:\0"sv;  // ':' ends the name of a drive, and a zero the whole path
  const bool isFolder = name.find_first_not_of(". ") == name.npos;  // some systems drop the spaces of ".. "
  return !isFolder && name.find_first_of(separators) == name.npos;
}

std::optional<std::string> GetCachedFilePath(std::string_view folder, std::string_view address) {
  const std::string name = host::PlatformHelper::get_file_name(address);
  if (!IsPlainFileName(name)) return std::nullopt;
  return host::ResourceManager::getDownloadPath(folder) + name;
}

}  // namespace game
