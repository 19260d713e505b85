/*
 * Opens the task window without an argument or with 2, 3 or 4, which selects the daily, weekly or
 * functions example.
 */
#include "demo/app/examples.h"
#include "screens/tasks/book/window_500_task.h"

namespace demo {
namespace {

using namespace game;

const Examples examples = {
    {WindowId::Task, [] { OpenTaskView(); }},
    {WindowId::Task, "daily", [] { OpenTaskView(2); }},
    {WindowId::Task, "weekly", [] { OpenTaskView(3); }},
    {WindowId::Task, "functions", [] { OpenTaskView(4); }},
};

}  // namespace
}  // namespace demo
