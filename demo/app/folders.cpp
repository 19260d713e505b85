/*
 * Finds and reads files below a directory. The two public searches differ in their test alone and
 * share FindFiles, which lists the demo's own directory once and other directories anew at each
 * call.
 */
#include "demo/app/folders.h"
#include <fstream>
#include <sstream>
#include "host/small/runtime.h"

namespace demo {
namespace {

namespace fs = std::filesystem;

std::vector<std::string> ListFiles(const fs::path& directory) {
  std::vector<std::string> files;
  // Folders are listed along with files, so a test has to tell them apart by name. The iterator's
  // order is unspecified, hence the sort.
  for (const auto& entry : fs::recursive_directory_iterator(directory)) files.push_back(entry.path().native());
  std::sort(files.begin(), files.end());
  return files;
}

std::vector<fs::path> FindFiles(const fs::path& directory, const std::function<bool(std::string_view)>& isWanted) {
  static const std::vector<std::string> ofDemo = ListFiles(DemoDirectory());  // which does not change during a run
  const bool isDemo = directory == DemoDirectory();
  const std::vector<std::string> others = isDemo ? std::vector<std::string>() : ListFiles(directory);
  std::vector<fs::path> found;
  // Both choices are const lvalues of one type, so the long list is not copied here.
  for (const std::string& file : isDemo ? ofDemo : others) {
    if (isWanted(file)) found.emplace_back(file);
  }
  return found;
}

}  // namespace

fs::path DemoDirectory() { return host::small::ResourceDirectory() / "demo"; }

std::vector<fs::path> FilesOfAreas(const fs::path& directory, std::string_view folder, std::string_view extension) {
  const std::string ending = fmt::format("/{}/", folder);
  return FindFiles(directory, [&](std::string_view file) {
    // The search starts behind the directory's own path. With folder "sessions" and directory
    // "/sessions/demo", the file "/sessions/demo/heroes/a.txt" therefore does not match.
    return file.ends_with(extension) && file.find(ending, directory.native().size()) != file.npos;
  });
}

std::vector<fs::path> FileOfEachArea(const fs::path& directory, std::string_view name) {
  return FindFiles(directory, [name](std::string_view file) { return file.substr(file.rfind('/') + 1) == name; });
}

std::string NameOfFile(const fs::path& file) {
  const fs::path name = file.lexically_relative(host::small::ResourceDirectory());
  // The relative path is empty or begins with ".." for a file outside the resources, which keeps
  // its full path.
  return name.empty() || *name.begin() == ".." ? file : name;
}

std::string ReadFile(const fs::path& file) {
  std::ifstream input(file, std::ios::binary);
  if (!input) throw std::runtime_error(fmt::format("{} cannot be read", NameOfFile(file)));
  std::ostringstream content;
  // For an empty file this sets content's failbit, but str() still returns the empty text.
  content << input.rdbuf();
  return std::move(content).str();
}

}  // namespace demo
