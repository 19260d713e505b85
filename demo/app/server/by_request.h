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

/// What `goOn` makes of the request and the reply that the files give; nothing for a request of another kind.
template <class Request, class... Others>
std::optional<std::string> ContinueOneOf(const std::string& request, const std::string& reply, const auto& goOn) {
  using Reply = typename Request::Reply;
  if (host::pb::TypeNameOf(request) == host::pb::NameOf<Request>())
    return host::pb::encodeAny(goOn(host::pb::decodeAny<Request>(request), host::pb::decodeAny<Reply>(reply)));
  if constexpr (sizeof...(Others) > 0) return ContinueOneOf<Others...>(request, reply, goOn);
  return std::nullopt;
}

}  // namespace demo
