/*
 * Turns the JSON text of an answer file into protobuf messages. The constructor of AnswerFile
 * resolves the subject to a message type, parses the text and checks the keys. Choose then tests
 * the answers in their order with Holds, builds the first that fits with Make, and lets AddEarlier
 * merge in what granted requests contribute. Check takes the same paths with a blank request, so
 * that mistakes surface before anyone asks. A mistake is thrown as a runtime error that begins
 * with the path of its answer, which is why paths are handed down everywhere.
 */
#include "demo/app/server/answers.h"
#include <google/protobuf/util/message_differencer.h>
#include "demo/app/players.h"
#include "demo/app/server/changes.h"
#include "demo/app/words.h"

namespace demo {
namespace {

constexpr std::string_view requestPrefix = "Protocol", messagePrefix = "Message";

// One key that an answer may have. The test is a pointer to a member of Json, and the last text
// completes the error "… takes …" when a value fails it.
struct Key {
  std::string_view name;
  bool (Json::*isValid)() const noexcept;
  std::string_view expected;
};
// The tests look at how the parser has stored a number: -5 is no unsigned one, so "time" and
// "alliance" refuse it, while "refuse" takes both signs. A text such as "90m" is for "after"
// alone, as "delay" has to be a number.
constexpr Key keys[] = {
    {"if", &Json::is_object, "fields of the request"},
    {"player", &Json::is_string, "a player's name"},
    {"alliance", &Json::is_number_unsigned, "an alliance's id"},
    {"time", &Json::is_number_unsigned, "a number from 1"},
    {"last", &Json::is_object, "requests and server messages by their names"},
    {"each", &Json::is_object, "a request by its name"},
    {"reply", &Json::is_object, "the fields of the reply"},
    {"refuse", &Json::is_number_integer, "an error code"},
    {"silence", &Json::is_boolean, "true"},
    {"delay", &Json::is_number, "seconds"},
    {"then", &Json::is_object, "server messages by their names"},
    {"later", &Json::is_array, R"(a list of {"after": seconds, "Message…": {…}})"},
};

// Does not return, so callers may use a pointer right after testing it this way. It puts just a
// space after the path; the colon belongs to the path.
[[noreturn]] void Mistake(const std::string& path, const std::string& what) {
  throw std::runtime_error(fmt::format("{} {}", path, what));
}

/// Null unless the name is the prefix and a number, and the schema has it.
const MessageType* FindNumbered(std::string_view prefix, const std::string& name) {
  return name.starts_with(prefix) && ToInteger(name.substr(prefix.size())) ? FindMessageType(name) : nullptr;
}

// Runs once for each answer when the file is read. The other methods rely on it when they take a
// value as a text, a number or an object without testing its kind again.
void CheckKeys(const Json& answer, const std::string& path) {
  if (!answer.is_object()) Mistake(path, "an answer is written {…}");
  for (const auto& [name, value] : answer.items()) {
    const Key* key = std::ranges::find(keys, name, &Key::name);
    if (key == std::end(keys)) {
      std::vector<std::string> names;
      for (const Key& known : keys) names.emplace_back(known.name);
      Mistake(path, fmt::format("\"{}\" is none of {}", name, Enumerate(names)));
    }
    if (!(value.*key->isValid)()) Mistake(path, fmt::format("\"{}\" takes {}", name, key->expected));
  }
  // Counts the keys and not their values, so even "silence": false cannot stand beside a reply.
  if (answer.count("reply") + answer.count("refuse") + answer.count("silence") > 1) {
    Mistake(path, "only one of reply, refuse and silence can be");
  }
  // Holds compares what FindPlayer returns, where null would equal null, so an unknown name is
  // refused here already.
  if (answer.contains("player") && !FindPlayer(answer["player"].get<std::string>())) {
    Mistake(path, fmt::format("player {} is none of {}", answer["player"].dump(), Enumerate(PlayerNames())));
  }
}

// Builds a message from the wanted fields and compares just the fields that these name. With
// {"pos": 3} a request with pos 3 and level 7 fits. Building it also brings out mistakes in the
// fields, so some callers want the call more than its result.
bool HasFields(const Message& request, const Json& fields, const Variables& variables, const std::string& path) {
  const MessageType& type = *request.GetDescriptor();
  const auto wanted = MessageFromJson(type, fields, variables, path);
  std::vector<const google::protobuf::FieldDescriptor*> named;
  for (const auto& [name, value] : fields.items()) named.push_back(type.FindFieldByName(name));

  google::protobuf::util::MessageDifferencer comparison;
  comparison.set_message_field_comparison(comparison.EQUIVALENT);  // a 0 does not travel
  return comparison.CompareWithFields(request, *wanted, named, named);
}

const MessageType& ServerMessageNamed(const std::string& name, const std::string& path) {
  const MessageType* type = FindNumbered(messagePrefix, name);
  if (!type) Mistake(path + ":", "the schema has no server message " + name);
  return *type;
}

// True if each named message has come since the login and the last of its name has the given
// fields. The loop goes on after a failure, so that the remaining entries are examined, too.
bool WereLast(const Json& exchanges, const Occasion& occasion, const std::string& path) {
  bool holds = true;
  for (const auto& [name, fields] : exchanges.items()) {
    // A name that is no known request has to be a server message, or ServerMessageNamed throws.
    const MessageType* request = FindNumbered(requestPrefix, name);
    const auto never = NewMessage(request ? *request : ServerMessageNamed(name, path));
    // Without a record of exchanges, as in Check, nothing has come.
    const bool hasCome = occasion.last && occasion.last->contains(name);
    // Also for one that has not come, so that a mistake in its fields is found.
    holds &= HasFields(hasCome ? *occasion.last->at(name) : *never, fields, occasion.variables, path + "." + name);
    holds &= hasCome;
  }
  return holds;
}

/// Seconds, or a text such as "90m".
std::optional<std::chrono::milliseconds> DurationIn(const Json& value) {
  // A number is turned back into its text, so 1.5 arrives as "1.5" and one parser serves both
  // forms. Callers make a mistake of an empty result.
  return ToDuration(value.is_string() ? value.get<std::string>() : value.dump());
}

// Appends one LaterMessage for each message that the entry names, all with the same wait: "after":
// 5 beside two messages gives two that are due at 5 seconds.
void AddLater(std::vector<LaterMessage>& later, const Json& entry, const Variables& variables,
              const std::string& path) {
  const auto after = entry.contains("after") ? DurationIn(entry["after"]) : std::nullopt;
  // An entry that is no object has no "after" either, and one with "after" alone has nothing to
  // send.
  if (!after || entry.size() < 2) Mistake(path + ":", R"(an entry is written {"after": seconds, "Message…": {…}})");
  std::shared_ptr<Message> request;  // a copy, as the messages are made when it is long gone
  if (variables.request) {
    request.reset(variables.request->New());
    request->CopyFrom(*variables.request);
  }
  for (const auto& item : entry.items()) {
    if (item.key() == "after") continue;
    // The closure outlives this call, so it owns the fields, the path and a share of the request's
    // copy; a shared pointer, because std::function needs something copyable. The type may be a
    // reference, as descriptors live as long as their pool. A wrong message name throws here, but
    // wrong fields do so when the message is made.
    const auto make = [&type = ServerMessageNamed(item.key(), path), fields = item.value(), request,
                       playerId = variables.playerId, start = variables.start,
                       path = path + "." + item.key()](std::chrono::milliseconds now) {
      return MessageFromJson(type, fields, {.request = request.get(), .playerId = playerId, .now = now, .start = start},
                             path);
    };
    later.push_back({*after, make});
  }
}

}  // namespace

// Both replies have to be there and of one type, as MergeFrom demands. The longer delay holds, so
// 2 and 5 seconds give 5, not 7. The impostor, comesTwice and percentSent stay as they are in this
// answer.
void Answer::Join(Answer other) {
  reply->MergeFrom(*other.reply);
  if (other.refusal) refusal = other.refusal;
  isSilent |= other.isSilent;
  delay = std::max(delay, other.delay);
  std::ranges::move(other.followers, std::back_inserter(followers));
  std::ranges::move(other.later, std::back_inserter(later));
}

AnswerFile::AnswerFile(std::string name, const std::string& subject, std::string_view text)
    : name_(std::move(name)), request_(FindNumbered(requestPrefix, subject)) {
  // The file of a server message has no request_, and its "reply" is that message itself.
  reply_ = request_ ? &ReplyTypeOf(*request_) : FindNumbered(messagePrefix, subject);
  if (!reply_) Mistake(name_ + ":", "the schema has no request and no server message " + subject);
  answers_ = ParseJson(text, name_ + ":");
  // A file with one answer may leave out the list. Wrapping it lets all other methods loop, and
  // has to come before PathOf, which counts the answers.
  if (!answers_.is_array()) answers_ = Json::array({answers_});
  for (size_t index = 0; index < answers_.size(); ++index) CheckKeys(answers_[index], PathOf(index));
}

// The order in the file decides: an answer without conditions hides those after it. One with
// "each" is no answer of its own and is passed over. If none fits, nothing is returned and the
// earlier requests add nothing either.
std::optional<Answer> AnswerFile::Choose(const Occasion& occasion) const {
  for (size_t index = 0; index < answers_.size(); ++index) {
    if (answers_[index].contains("each") || !Holds(answers_[index], occasion, PathOf(index))) continue;
    Answer answer = Make(answers_[index], occasion.variables, PathOf(index));
    AddEarlier(*answer.reply, occasion);
    return answer;
  }
  return std::nullopt;
}

// The conditions of an "each" answer are tested against the present request, but its reply is made
// from each granted request that fits. Three such requests merge three replies, in the order they
// were granted, so the latest wins where they set the same value of the same entry.
void AnswerFile::AddEarlier(Message& reply, const Occasion& occasion) const {
  if (!occasion.granted) return;
  for (size_t index = 0; index < answers_.size(); ++index) {
    const Json& answer = answers_[index];
    if (!answer.contains("each") || !Holds(answer, occasion, PathOf(index))) continue;
    // Takes the first entry; CheckEarlier refuses a file where there is not exactly one.
    const auto earlier = answer["each"].begin();
    const std::string& name = earlier.key();
    const Json& fields = earlier.value();
    for (const auto& request : *occasion.granted) {
      // A copy for each request, so that variables in the fields refer to the earlier request
      // while the occasion keeps its own.
      Variables variables = occasion.variables;
      variables.request = request.get();
      // The name is compared first, because HasFields reads the fields by the type of the request
      // it is given.
      if (request->GetDescriptor()->name() != name || !HasFields(*request, fields, variables, PathOf(index) + " each"))
        continue;
      MergeById(reply, *MakeReply(answer["reply"], variables, PathOf(index) + " reply"));
    }
  }
}

void AnswerFile::Check() const {
  const auto request = request_ ? NewMessage(*request_) : nullptr;
  const Occasion occasion{.variables = {.request = request.get()}};
  for (size_t index = 0; index < answers_.size(); ++index) {
    // Called for the errors it raises; whether the conditions hold does not matter here.
    Holds(answers_[index], occasion, PathOf(index));
    if (answers_[index].contains("each")) {
      CheckEarlier(answers_[index], PathOf(index));
      continue;
    }
    const Answer answer = Make(answers_[index], occasion.variables, PathOf(index));
    // Mistakes in the fields of later messages show when these are made, so each is made once, as
    // if its time had come.
    for (const LaterMessage& message : answer.later) message.make(message.after);
  }
}

// Goes the way of AddEarlier with a blank earlier request. The first test protects it: reading a
// missing "reply" from a constant Json is undefined.
void AnswerFile::CheckEarlier(const Json& answer, const std::string& path) const {
  if (answer["each"].size() != 1 || !answer.contains("reply")) Mistake(path, "\"each\" takes one request and a reply");
  const auto earlier = answer["each"].begin();
  const std::string& name = earlier.key();
  const Json& fields = earlier.value();
  const MessageType* type = FindNumbered(requestPrefix, name);
  if (!type) Mistake(path, "the schema has no request " + name);
  const auto request = NewMessage(*type);
  const Variables variables{.request = request.get()};
  HasFields(*request, fields, variables, path + " each");
  MakeReply(answer["reply"], variables, path + " reply");
}

// All conditions have to hold. One that is not written takes the occasion's own value as its
// default and so agrees with it: {"time": 2} fits the second request of its kind for any player
// and alliance.
bool AnswerFile::Holds(const Json& answer, const Occasion& occasion, const std::string& path) const {
  if (answer.contains("if")) {
    if (!request_) Mistake(path, "a server message has no request for \"if\" to look at");
    if (!HasFields(*occasion.variables.request, answer["if"], occasion.variables, path + " if")) return false;
  }
  if (answer.contains("last") && !WereLast(answer["last"], occasion, path + " last")) return false;
  return FindPlayer(answer.value("player", occasion.player)) == FindPlayer(occasion.player) &&
         answer.value("alliance", occasion.alliance) == occasion.alliance &&
         answer.value("time", occasion.time) == occasion.time;
}

// Without "reply" the reply is a blank message and not null, so that AddEarlier and Join have
// something to merge into. What is under "then" is made at once, whereas "later" is stored as
// functions.
Answer AnswerFile::Make(const Json& answer, const Variables& variables, const std::string& path) const {
  Answer made{
      .reply = answer.contains("reply") ? MakeReply(answer["reply"], variables, path + " reply") : NewMessage(*reply_),
      .isSilent = answer.value("silence", false)};
  if (answer.contains("refuse")) made.refusal = answer["refuse"].get<int64_t>();
  if (answer.contains("delay")) {
    const auto delay = DurationIn(answer["delay"]);
    if (!delay) Mistake(path, "\"delay\" takes seconds");
    made.delay = *delay;
  }
  if (answer.contains("then")) {
    for (const auto& [name, fields] : answer["then"].items()) {
      const MessageType& type = ServerMessageNamed(name, path + " then");
      made.followers.push_back(MessageFromJson(type, fields, variables, fmt::format("{} then.{}", path, name)));
    }
  }
  for (size_t index = 0; answer.contains("later") && index < answer["later"].size(); ++index) {
    AddLater(made.later, answer["later"][index], variables, fmt::format("{} later[{}]", path, index));
  }
  return made;
}

// Keeps the last message made and reads the JSON again only when the path, the player, the moment
// or the bytes of the request differ. The cache changes even in const calls, so two threads must
// not share an AnswerFile.
std::unique_ptr<Message> AnswerFile::MakeReply(const Json& fields, const Variables& variables,
                                               const std::string& path) const {
  const std::string occasion = fmt::format("{} {} {} {}", path, variables.playerId, variables.now.count(),
                                           variables.request ? variables.request->SerializeAsString() : "");
  if (lastReply_.occasion != occasion) lastReply_ = {occasion, MessageFromJson(*reply_, fields, variables, path)};
  // Callers merge into the reply, so they get a copy and the cached message stays as the file
  // says.
  auto reply = NewMessage(*reply_);
  reply->CopyFrom(*lastReply_.message);
  return reply;
}

// The second of several answers is "name, answer 2:", a single one just "name:".
std::string AnswerFile::PathOf(size_t index) const {
  return answers_.size() == 1 ? name_ + ":" : fmt::format("{}, answer {}:", name_, index + 1);
}

const MessageType& ReplyTypeOf(const MessageType& request) {
  const MessageType* reply = FindMessageType(request.name() + "Reply");
  return reply ? *reply : request;
}

// In "Protocol3400" the last character that is no digit has index 7, so the number starts at 8. A
// name of digits alone works as well, since npos + 1 is 0.
int64_t NumberOf(const MessageType& type) {
  const std::string& name = type.name();
  return ToInteger(name.substr(name.find_last_not_of("0123456789") + 1)).value_or(0);
}

}  // namespace demo
