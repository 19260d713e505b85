#include "demo/app/examples.h"

namespace demo {
namespace {

using namespace game;

const Examples examples = {
    {WindowId::Mail, [] { OpenWindow(WindowId::Mail); }},
};

}  // namespace
}  // namespace demo
