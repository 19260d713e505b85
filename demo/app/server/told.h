/// What a rule of the stand-in server answers when more follows than the reply.
#pragma once
#include <string>
#include <vector>

namespace demo {

/// Server messages, each a google.protobuf.Any.
using News = std::vector<std::string>;

struct Told {
  std::string reply;  // a google.protobuf.Any, too
  News news = {};     // comes after it
};

}  // namespace demo
