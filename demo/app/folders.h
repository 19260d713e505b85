/// The demo's files: one folder for each area and each of its rooms, joined as they are loaded.
#pragma once
#include <filesystem>
#include <string>
#include <vector>

namespace demo {

/// The project's demo/, as the program finds it among its resources.
std::filesystem::path DemoDirectory();
/// The files in `directory`/<area>/`folder`/ and below that have the extension, in the order of their paths.
std::vector<std::filesystem::path> FilesOfAreas(const std::filesystem::path& directory, std::string_view folder,
                                                std::string_view extension);
/// Those of `directory`/<area>/`name` that are there, in the same order.
std::vector<std::filesystem::path> FileOfEachArea(const std::filesystem::path& directory, std::string_view name);
/// As a person would look for it: "demo/heroes/replies/Protocol3400.json".
std::string NameOfFile(const std::filesystem::path& file);
/// Raises an error when it cannot be read.
std::string ReadFile(const std::filesystem::path& file);

}  // namespace demo
