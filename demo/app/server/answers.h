/// The files of demo/<area>/replies/, whose format demo/README.md explains.
#pragma once
#include <functional>
#include <map>
#include "demo/app/server/messages.h"

namespace demo {

/// The last request or server message of each kind since the login, by its name.
using LastExchanges = std::map<std::string, std::shared_ptr<const Message>>;

/// All requests that were granted to the player, in their order.
using GrantedRequests = std::vector<std::shared_ptr<const Message>>;

/// What an answer may depend on.
struct Occasion {
  Variables variables;
  std::string player;
  int64_t alliance = 0;  // that he is in; 0 for none
  int64_t time = 1;      // the how-manyth of its kind since the login
  const LastExchanges* last = nullptr;
  const GrantedRequests* granted = nullptr;
};

/// A server message that comes some time after an answer, and is made only then: its "$now" is that moment.
struct LaterMessage {
  std::chrono::milliseconds after;
  std::function<std::unique_ptr<Message>(std::chrono::milliseconds now)> make;
};

/// What the server does about a request.
struct Answer {
  std::unique_ptr<Message> reply;
  std::unique_ptr<Message> impostor;  // of another kind, sent in place of the reply
  std::optional<int64_t> refusal;     // its code
  bool isSilent = false;
  std::chrono::milliseconds delay{0};
  bool comesTwice = false;
  int64_t percentSent = 100;  // of its bytes
  std::vector<std::unique_ptr<Message>> followers;
  std::vector<LaterMessage> later;

  /// The replies merge: lists are joined, and of two values the later one holds. A refusal or silence prevails.
  void Join(Answer other);
};

/// Every mistake raises an error that names the file and the field.
class AnswerFile {
 public:
  /// `subject` is "Protocol3400" or "Message11101".
  AnswerFile(std::string name, const std::string& subject, std::string_view text);

  /// The first whose conditions hold, with what earlier requests have added to it.
  std::optional<Answer> Choose(const Occasion& occasion) const;
  /// Finds the mistakes of all its answers, whatever their conditions.
  void Check() const;

 private:
  bool Holds(const Json& answer, const Occasion& occasion, const std::string& path) const;
  Answer Make(const Json& answer, const Variables& variables, const std::string& path) const;
  void CheckEarlier(const Json& answer, const std::string& path) const;
  void AddEarlier(Message& reply, const Occasion& occasion) const;
  std::unique_ptr<Message> MakeReply(const Json& fields, const Variables& variables, const std::string& path) const;
  std::string PathOf(size_t index) const;

  std::string name_;
  const MessageType* request_ = nullptr;  // null in the file of a server message
  const MessageType* reply_ = nullptr;
  Json answers_;

  /// Every world of a run logs in at the same time with the same requests, and reading JSON is slow.
  struct LastReply {
    std::string occasion;
    std::shared_ptr<const Message> message;
  };
  mutable LastReply lastReply_;
};

/// The message that answers a request; the request's own type for one whose reply nobody reads.
const MessageType& ReplyTypeOf(const MessageType& request);
/// 3400 for "Protocol3400", 11101 for "Message11101".
int64_t NumberOf(const MessageType& type);

}  // namespace demo
