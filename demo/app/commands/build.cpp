// Which build of the application this is: some windows offer other things on another system or in another store.
#include "demo/app/console.h"
#include "demo/app/words.h"
#include "host/small/library.h"
#include "host/small/platform.h"

namespace demo {
namespace {

// A row pairs the word to type with its setter. set is a plain function pointer, so a lambda in
// the table must capture nothing.
struct Fact {
  std::string_view name;
  void (*set)(const std::string& value);
};

// Any value but the exact word on clears the audit flag, so audit off and audit ON both do; the
// other two facts store the word as typed.
constexpr Fact facts[] = {
    {"system", [](const std::string& value) { host::small::build.operatingSystem = value; }},
    {"publisher", [](const std::string& value) { host::small::build.publisherName = value; }},
    {"audit", [](const std::string& value) { host::small::library.isAuditVersion = value == "on"; }},
};

void SetBuild(Console&, Arguments& arguments) {
  const std::string name = arguments.TakeWord("the fact");
  const Fact* fact = std::ranges::find(facts, name, &Fact::name);
  // For an unknown name find gives the end of the table, which must not be dereferenced below.
  if (fact == std::end(facts)) Fail("a build has a system, a publisher and an audit");
  fact->set(arguments.TakeWord("its value"));
  arguments.RequireEnd();
}

const Commands commands = {
    {.name = "build",
     .arguments = "FACT VALUE",
     .help = "from now on the application is another build",
     .details = "build system mac          or win32, ios, android\n"
                "build publisher morvak\n"
                "build audit on            as a store's reviewers get it",
     .run = SetBuild},
};

}  // namespace
}  // namespace demo
