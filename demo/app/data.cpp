/*
 * Collects the demo's files from the folders of all areas and hands them to the small host: CSV
 * rows and texts as table fragments, JSON as encoded messages, and content as ready HTTP answers.
 * What has been read is kept in function statics, so a second call of ProvideDemoData provides
 * everything again without reading these files again.
 */
#include "demo/app/data.h"
#include "codec/table_type.h"
#include "demo/app/battles.h"
#include "demo/app/folders.h"
#include "demo/app/server/messages.h"
#include "demo/app/view/looks.h"
#include "host/data_library.h"
#include "host/small/files.h"
#include "host/small/http.h"
#include "host/small/td.h"

namespace demo {
namespace {

constexpr std::string_view englishTexts = "ct_local_en";

// Each area's JSON is encoded by itself and appended. Lists thus add up over the areas, while a
// single value that two areas set is the later file's.
std::string JoinGameLibrary() {
  const MessageType& type = *FindMessageType("ZULDLibrary");
  std::string library;  // encoded messages in a row read as their merger
  for (const auto& file : FileOfEachArea(DemoDirectory(), "library.json")) {
    const std::string name = NameOfFile(file) + ":";
    library += MessageFromJson(type, ParseJson(ReadFile(file), name), {}, name + " library")->SerializeAsString();
  }
  return library;
}

// One file's share of a table. Several may name the same table, one for each area that adds rows
// to it; the origin tells them apart in errors.
struct Fragment {
  std::string table, csv, origin;
};

std::vector<Fragment> ReadFragments() {
  std::vector<Fragment> fragments;
  for (const auto& file : FilesOfAreas(DemoDirectory(), "tables", ".csv")) {
    const Fragment& read = fragments.emplace_back(Fragment{file.stem(), ReadFile(file), NameOfFile(file)});
    // The file's name is the table's name, so a misspelt one is reported here with its origin.
    // `read` refers into the vector and is good only until the next fragment is added.
    if (!codec::FindTableType(read.table)) throw std::runtime_error(read.origin + ": the schema has no such table");
  }
  for (const auto& file : FileOfEachArea(DemoDirectory(), "texts.csv")) {
    fragments.push_back({std::string(englishTexts), ReadFile(file), NameOfFile(file)});
  }
  return fragments;
}

/// The files are read once in a run of the program, however many worlds its tests start.
const std::vector<Fragment>& Fragments() {
  static const std::vector<Fragment> fragments = ReadFragments();
  return fragments;
}

/// A file whose ending names a message is written in JSON, and served as that message's bytes.
std::string ReadContent(const std::filesystem::path& file) {
  const std::string ending = file.extension();
  // extension() keeps its dot, which substr(1) drops. A file without an ending has to be ruled out
  // first, as substr(1) throws on an empty string.
  const MessageType* type = ending.empty() ? nullptr : FindMessageType(ending.substr(1));
  if (!type) return ReadFile(file);
  const std::string name = NameOfFile(file) + ":";
  return MessageFromJson(*type, ParseJson(ReadFile(file), name), {}, name + " content")->SerializeAsString();
}

void ProvideContentServer() {
  static const auto contents = [] {
    constexpr std::string_view folder = "/content/";
    std::map<std::string, std::string> byPath;
    for (const auto& file : FilesOfAreas(DemoDirectory(), "content", "")) {
      if (!std::filesystem::is_regular_file(file)) continue;
      const std::string& path = file.native();
      // The key is what follows the last "/content/": "areas/bag/content/notice/1.txt" is served
      // as "notice/1.txt". If two areas have the same path, the later file replaces the earlier.
      byPath[path.substr(path.rfind(folder) + folder.size())] = ReadContent(file);
    }
    return byPath;
  }();
  // The contents are kept, but the answers are entered on every call, under the server address
  // that holds at that time.
  for (const auto& [path, body] : contents) {
    host::small::http.answers[host::DataLibrary::getCDNServer() + "/" + path] = {.body = body};
  }
}

}  // namespace

void ProvideDemoData() {
  host::small::ProvideSchemaTables();
  for (const auto& [table, csv, origin] : Fragments()) host::small::AddTableFragment(table, csv, origin);
  ProvidePlaces();
  ProvideCues();
  static const std::string library = JoinGameLibrary();
  host::small::PutFile("client.sd", library);
  host::small::PutFile("battle.bd", "the rules of the battle, as the application brings them");
  ProvideContentServer();
  ProvideBattleScript();
}

std::set<std::string> DemoTables() {
  std::set<std::string> tables;
  // A table filled by several areas is named once, and the table of English texts is among them if
  // any area has texts.
  for (const Fragment& fragment : Fragments()) tables.insert(fragment.table);
  return tables;
}

}  // namespace demo
