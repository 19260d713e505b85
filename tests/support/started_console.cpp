/*
 * Adds tests to doctest at run time and lends them one started console. ListsTests only remembers
 * the functions; AddListedTests calls them and registers a test for each name they give, and
 * RunListedTest finds the body again by that name. The console starts when it is first asked for,
 * and the listener drops it before an unlisted test and at the end of the run.
 */
#include "tests/support/started_console.h"

namespace demo {
namespace {

struct ListedTest {
  std::string file;
  std::function<void()> run;
};
// A std::map doesn't move its elements, so these pointers hold while more tests are added.
std::map<std::string, ListedTest> listedTests;  // by name; doctest keeps only pointers to the texts

struct TestList {
  void (*list)(const AddTest&);
  std::source_location where;
};
// A local static exists from the first call on, so initializers of other source files can call
// ListsTests in any order.
std::vector<TestList>& Lists() {
  static std::vector<TestList> lists;
  return lists;
}

// Without a buffer the stream drops whatever is written to it.
std::ostream nowhere(nullptr);
std::optional<Console> started;

struct ConsoleKeeper final : doctest::IReporter {
  explicit ConsoleKeeper(const doctest::ContextOptions&) {}
  void test_case_start(const doctest::TestCaseData& test) override {
    if (!listedTests.contains(test.m_name)) started.reset();
  }
  void test_run_end(const doctest::TestRunStats&) override { started.reset(); }

  void report_query(const doctest::QueryData&) override {}
  void test_run_start() override {}
  void test_case_reenter(const doctest::TestCaseData&) override {}
  void test_case_end(const doctest::CurrentTestCaseStats&) override {}
  void test_case_exception(const doctest::TestCaseException&) override {}
  void subcase_start(const doctest::SubcaseSignature&) override {}
  void subcase_end() override {}
  void log_assert(const doctest::AssertData&) override {}
  void log_message(const doctest::MessageData&) override {}
  void test_case_skipped(const doctest::TestCaseData&) override {}
};
REGISTER_LISTENER("the started console", 1, ConsoleKeeper);

// doctest takes a plain function, which can't carry a body with it, so all listed tests share this
// one.
void RunListedTest() { listedTests.at(doctest::getContextOptions()->currentTest->m_name).run(); }

}  // namespace

Console& StartedConsole() {
  if (started) return *started;
  if (const auto failure = started.emplace(nowhere, Console::Options{.showsWindows = false}).Start()) {
    // Emptied before FAIL throws, or the next test would get the console that failed to start.
    started.reset();
    FAIL(*failure);
  }
  return *started;
}

bool ListsTests(void (*list)(const AddTest&), const std::source_location& where) {
  Lists().push_back({list, where});
  return true;
}

void AddListedTests() {
  for (const auto& [list, where] : Lists()) {
    list([&where](const std::string& file, const std::string& name, std::function<void()> run) {
      // References to the kept element, not to the arguments, because doctest gets pointers into
      // both.
      const auto& [keptName, test] = *listedTests.emplace(name, ListedTest{file, std::move(run)}).first;
      const unsigned line = file == where.file_name() ? where.line() : 1;  // a session is a test as a whole
      doctest::detail::regTest(doctest::detail::TestCase(RunListedTest, test.file.c_str(), line,
                                                         doctest_detail_test_suite_ns::getCurrentTestSuite()) *
                               keptName.c_str());
    });
  }
}

}  // namespace demo
