#include "demo/app/data.h"
#include "demo/app/folders.h"
#include "demo/app/messages.h"
#include "host/small/files.h"
#include "host/small/td.h"

namespace demo {
namespace {

constexpr std::string_view englishTexts = "ct_local_en";

std::string JoinGameLibrary() {
  const MessageType& type = *FindMessageType("ZULDLibrary");
  std::string library;  // encoded messages in a row read as their merger
  for (const auto& file : FileOfEachArea(DemoDirectory(), "library.json")) {
    const std::string name = NameOfFile(file) + ":";
    library += MessageFromJson(type, ParseJson(ReadFile(file), name), {}, name + " library")->SerializeAsString();
  }
  return library;
}

}  // namespace

std::vector<std::string> ProvideDemoData() {
  host::small::ProvideSchemaTables();
  std::vector<std::string> tables = host::small::AddTableFragments(DemoDirectory());
  for (const auto& file : FileOfEachArea(DemoDirectory(), "texts.csv")) {
    host::small::AddTableFragment(englishTexts, ReadFile(file), NameOfFile(file));
  }
  tables.emplace_back(englishTexts);

  static const std::string library = JoinGameLibrary();
  host::small::PutFile("client.sd", library);
  return tables;
}

}  // namespace demo
