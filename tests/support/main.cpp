#define DOCTEST_CONFIG_IMPLEMENT
#include <doctest/doctest.h>
#include <cstdlib>
#include <ctime>
#include "tests/support/started_console.h"

int main(int argc, char** argv) {
  setenv("TZ", "UTC", /*overwrite=*/1);  // or local dates would depend on the machine
  tzset();
  demo::AddListedTests();
  return doctest::Context(argc, argv).run();
}
