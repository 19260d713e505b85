// The ways from a hint to the place where the thing is done, without the window that gives the hint.
#include "core/guard.h"
#include "core/jump_func.h"
#include "demo/app/console.h"
#include "records/tasks/task.h"
#include "shared/tasks/task_go_to.h"
#include "tables/ct_chapter_task.h"

namespace demo {
namespace {

// Both commands go through here, so each jump runs inside a turn and inside the guard.
void Follow(const game::Action& way) { host::small::RunTurn("a link", game::Guarded("a link", way)); }

void FollowLink(Console&, Arguments& arguments) {
  const int64_t linkId = arguments.TakeNumber("the link");
  arguments.RequireEnd();
  // Tested here so that an unknown number is reported to the user before a turn is run.
  if (!game::GetJumpCfg(linkId)) Fail("ct_jump has no row {}", linkId);
  Follow([&] { game::JumpToManager(linkId); });
}

// Builds a task by hand; fields that are not set here keep their defaults. task 2 1001 1,20 gives
// type 2, para1 1001 and para2 "1,20"; task 18 gives type 18 and para2 "1", and leaves para1 at
// its default.
void FollowGuide(Console&, Arguments& arguments) {
  constexpr int64_t byGuide = 2;
  game::ct_chapter_task task{.task_type = arguments.TakeNumber("the type of task"), .jump_type = byGuide};
  if (!arguments.IsEmpty()) task.para1 = arguments.TakeNumber("the task's first parameter");
  task.para2 = arguments.IsEmpty() ? "1" : arguments.TakeText();
  Follow([&] { game::TaskGoToFunction(task); });
}

const Commands commands = {
    {.name = "link", .arguments = "ID", .help = "follows that row of ct_jump", .run = FollowLink, .acts = true},
    {.name = "task",
     .arguments = "TYPE [PARA1 [PARA2]]",
     .help = "goes where such a task is done, as its button would",
     .details = "task 18\ntask 2 1001 1,20",
     .run = FollowGuide,
     .acts = true},
};

}  // namespace
}  // namespace demo
