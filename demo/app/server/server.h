/// The stand-in game server. It answers from the files of demo/<area>/replies/, and by the few rules of rules.h.
#pragma once
#include <filesystem>
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <vector>
#include "demo/app/folders.h"
#include "demo/app/random/manner.h"
#include "host/small/network.h"

namespace google::protobuf {
class Message;
}

namespace demo {

struct Answer;
struct Deeds;
struct Variables;
struct Occasion;
class AnswerFile;
class Mischief;

/// A request, or a message that the server has sent by itself.
struct Exchange {
  bool isRequest;
  std::string name;     // "Protocol3404", "Message13490"
  std::string purpose;  // as the schema has it
  std::string fields;   // of a request: "heroId: 7"
  std::string remark;   // "" for a plain reply, or what happens instead: "refused with code 3"
};

/// It is the other end of the small host's connection while it lives. Whatever it sends arrives in a later turn.
class Server {
 public:
  /// Under which its own mistakes are logged.
  static constexpr std::string_view nameInLog = "the stand-in server";

  explicit Server(std::filesystem::path directory = DemoDirectory());
  ~Server();
  Server(const Server&) = delete;

  /// A new connection: what was on its way is lost, and requests are counted from the start.
  void Connect(std::string player, int64_t playerId);
  /// Sends a message with these fields, in JSON; without any, with those of the files MessageNNNNN.json.
  void Push(int64_t messageId, std::string_view fields = "");
  /// One without which the host would not go on. However spoiled it is, it is neither late nor lost.
  void PushAtLogin(int64_t messageId);

  /// Counts for the tasks what the city has built, trained and researched, which no request tells. To be called after
  /// whatever may have changed that.
  void LookAtCity();

  /// From now on. The same seed spoils the same answers in the same way.
  void Behave(Manner manner, uint64_t seed = 0);
  /// Even if it is honest again: the records still hold what it has said.
  bool HasMisbehaved() const { return hasMisbehaved_; }

  /// In place of all files of that name: `server.Replace("Protocol2401", R"({"refuse": 3})");`. "" brings them back.
  void Replace(const std::string& subject, std::string_view answers);
  /// Otherwise what the files say, but with these fields of the reply. Those of several calls add up until a Replace.
  void Change(const std::string& subject, std::string_view fields);
  /// The same with a ready reply, which costs a benchmark nothing: `ReplyWith("Protocol3400", pb::encodeAny(roster));`
  void ReplyWith(const std::string& request, std::string reply);

  std::chrono::milliseconds latency{0};  // of each answer to a request that is sent from now on, besides its own delay

  /// Something without a delay has not arrived yet.
  bool IsBusy() const;
  /// The names of the requests so far, in order.
  const std::vector<std::string>& Requests() const { return requests_; }
  host::small::Duration LastRequestTime() const { return lastRequestTime_; }
  std::function<void(const Exchange&)> onExchange;
  int64_t chosenRole = 0;  // the player to whom a switch was granted, for the next login; 0 for none

  /// One line for each file that has a mistake.
  std::vector<std::string> CheckFiles() const;

 private:
  struct Delivery {
    host::small::TimerId timer = 0;
    bool isDelayed = false;
  };

  void Take(const host::small::SentRequest& sent);
  Variables VariablesNow(const google::protobuf::Message* request = nullptr) const;
  std::optional<Answer> Choose(const std::string& subject, const google::protobuf::Message* request);
  std::optional<Answer> AnswerByRules(const google::protobuf::Message& request);
  void Continue(Answer& answer, const google::protobuf::Message& request);
  std::optional<Answer> Choose(const std::string& subject, const Occasion& occasion);
  std::optional<Answer> ChooseFromFiles(const std::string& subject, const Occasion& occasion) const;
  Answer ChooseMessage(int64_t messageId, std::string_view fields);
  Answer Spoiled(Answer answer);
  void Send(Answer answer, const std::function<void(const Answer&)>& deliver);
  void SendMessage(Answer answer);
  void Later(std::chrono::milliseconds delay, std::function<void()> deliver);
  Deeds& DeedsOfPlayer();
  void AwaitNextEvent();
  void TellOfRequest(const google::protobuf::Message& request, std::string remark) const;
  void Disconnect();

  const std::filesystem::path directory_;
  std::map<std::string, std::shared_ptr<const AnswerFile>> replaced_;
  std::map<std::string, std::vector<std::string>> changes_;  // in JSON
  std::map<std::string, std::string> readyReplies_;
  std::vector<std::string> requests_;
  host::small::Duration lastRequestTime_{0};
  std::unique_ptr<Mischief> mischief_;  // null while it is honest
  bool hasMisbehaved_ = false;
  bool hasMovedOn_ = false;  // the player, on another device

  std::string player_;
  int64_t playerId_ = 0;
  bool isBack_ = false;                             // the connection before was his, too
  std::optional<std::chrono::milliseconds> start_;  // when the first player came
  std::map<std::string, int64_t> times_;
  std::map<std::string, std::shared_ptr<const google::protobuf::Message>> last_;  // of each kind, in either direction
  std::map<int64_t, std::vector<std::shared_ptr<const google::protobuf::Message>>> granted_;  // by player, in order
  std::map<int64_t, std::shared_ptr<Deeds>> deeds_;                                           // by player
  std::map<int64_t, Delivery> deliveries_;  // on their way, by a serial number
  int64_t lastDelivery_ = 0;
  host::small::TimerId nextEvent_ = 0;  // of what happens without a request
};

}  // namespace demo
