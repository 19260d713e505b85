/// Which of several kinds an encoded request is of.
#pragma once
#include <optional>
#include <string>
#include "host/pb.h"

namespace demo {

/// What `answer` makes of the request, decoded; nothing for one of another kind.
template <class Request, class... Others>
std::optional<std::string> AnswerOneOf(const std::string& request, const auto& answer) {
  if (host::pb::TypeNameOf(request) == host::pb::NameOf<Request>())
    return answer(host::pb::decodeAny<Request>(request));
  if constexpr (sizeof...(Others) > 0) return AnswerOneOf<Others...>(request, answer);
  return std::nullopt;
}

}  // namespace demo
