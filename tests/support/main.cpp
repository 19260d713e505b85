#define DOCTEST_CONFIG_IMPLEMENT
#include <doctest/doctest.h>
#include <execinfo.h>
#include <csignal>
#include <cstdlib>
#include <ctime>
#include "demo/app/world_copy.h"
#include "tests/support/started_console.h"

namespace {

/// doctest has named the test by then, and hands the signal on.
void PrintStack(int) {
  void* stack[128];
  const int size = backtrace(stack, std::size(stack));
  std::puts("The crash came in");
  for (const std::string& call : demo::NameCalls({stack, static_cast<size_t>(size)})) std::printf("  %s\n", call.c_str());
  std::fflush(stdout);
}

void PrintStackOfCrashes() {
  struct sigaction action{};
  action.sa_handler = PrintStack;
  action.sa_flags = static_cast<int>(SA_ONSTACK | SA_RESETHAND);
  for (const int signal : {SIGSEGV, SIGFPE, SIGILL, SIGABRT}) sigaction(signal, &action, nullptr);
}

}  // namespace

int main(int argc, char** argv) {
  if (!demo::IsSanitized()) PrintStackOfCrashes();  // the sanitizers do so themselves
  setenv("TZ", "UTC", /*overwrite=*/1);  // or local dates would depend on the machine
  tzset();
  demo::AddListedTests();
  return doctest::Context(argc, argv).run();
}
