// Each file of demo/<area>/sessions/ is a test of its own, under the file's name.
#include <sstream>
#include "demo/app/console.h"

namespace demo {
namespace {

void PlaySession() {
  const std::string name = doctest::getContextOptions()->currentTest->m_name;
  std::istringstream input(ReadFile(host::small::ResourceDirectory() / name));
  std::ostringstream output;
  Console console(output, {.showsWindows = false});
  auto failure = console.Start();
  if (!failure) failure = console.Play(input);
  CHECK_MESSAGE(!failure, failure.value_or(""), "\n./run < ", name, " shows the way there");
}

[[maybe_unused]] const bool areRegistered = [] {
  static std::deque<std::string> names;  // doctest keeps only pointers to them
  for (const auto& file : FilesOfAreas(DemoDirectory(), "sessions", ".txt")) {
    const char* name = names.emplace_back(NameOfFile(file)).c_str();
    doctest::detail::regTest(
        doctest::detail::TestCase(PlaySession, name, 1, doctest_detail_test_suite_ns::getCurrentTestSuite()) * name);
  }
  return true;
}();

}  // namespace
}  // namespace demo
