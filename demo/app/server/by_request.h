/// Which of several kinds an encoded request is of.
#pragma once
#include "demo/app/server/rules.h"
#include "host/pb.h"

namespace demo {

/// What `answer` makes of the request, if anything, with the news that it adds; nothing for one of another kind.
template <class Request, class... Others>
std::optional<Told> AnswerOneOf(const std::string& request, const auto& answer) {
  if (host::pb::TypeNameOf(request) == host::pb::NameOf<Request>()) {
    News news;
    const std::optional reply = answer(host::pb::decodeAny<Request>(request), news);
    return reply ? std::optional(Told{host::pb::encodeAny(*reply), news}) : std::nullopt;
  }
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
