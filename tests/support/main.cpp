#define DOCTEST_CONFIG_IMPLEMENT
#include <doctest/doctest.h>
#include <cstdlib>
#include <ctime>

int main(int argc, char** argv) {
  setenv("TZ", "UTC", /*overwrite=*/1);  // or local dates would depend on the machine
  tzset();
  return doctest::Context(argc, argv).run();
}
