#include "demo/app/folders.h"
#include <fstream>
#include <sstream>
#include "host/small/runtime.h"

namespace demo {

namespace fs = std::filesystem;

fs::path DemoDirectory() { return host::small::ResourceDirectory() / "demo"; }

std::vector<fs::path> FilesOfAreas(const fs::path& directory, std::string_view folder, std::string_view extension) {
  std::vector<fs::path> files;
  for (const fs::path& folderOfArea : FileOfEachArea(directory, folder)) {
    for (const fs::path& file : fs::directory_iterator(folderOfArea)) {
      if (file.extension() == extension) files.push_back(file);
    }
  }
  std::ranges::sort(files);
  return files;
}

std::vector<fs::path> FileOfEachArea(const fs::path& directory, std::string_view name) {
  std::vector<fs::path> files;
  for (const fs::path& entry : fs::recursive_directory_iterator(directory)) {
    if (entry.filename() == name) files.push_back(entry);
  }
  std::ranges::sort(files);
  return files;
}

std::string NameOfFile(const fs::path& file) {
  const fs::path name = file.lexically_relative(host::small::ResourceDirectory());
  return name.empty() || *name.begin() == ".." ? file : name;
}

std::string ReadFile(const fs::path& file) {
  std::ifstream input(file, std::ios::binary);
  if (!input) throw std::runtime_error(fmt::format("{} cannot be read", NameOfFile(file)));
  std::ostringstream content;
  content << input.rdbuf();
  return std::move(content).str();
}

}  // namespace demo
