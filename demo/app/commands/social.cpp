/*
 * A command that turns the small host's overseas flag on, or off when given `off`, for whatever
 * reads the flag from then on.
 */
#include "demo/app/commands.h"
#include "host/small/platform.h"

namespace demo {
namespace {

void SetOverseas(Console&, Arguments& arguments) {
  const bool isOverseas = !arguments.TakeIf("off");
  arguments.RequireEnd();
  host::small::build.isOverSeas = isOverseas;
}

const Commands commands = {
    {.name = "overseas",
     .arguments = "[off]",
     .help = "from now on this is an overseas build, which offers translations",
     .run = SetOverseas},
};

}  // namespace
}  // namespace demo
