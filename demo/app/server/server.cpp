/*
 * Plays the server within the program: it takes the client's requests from the network hooks and
 * sends replies and messages back through timers. Take chooses an answer, lets the mischief spoil
 * it and passes it to Send, which schedules the deliveries with Later. After a delivery the city
 * is looked at and one timer is set for the next event that needs no request. Deeds and granted
 * requests are kept by player and outlast a connection, while pending deliveries, counts and last
 * messages end with it.
 */
#include "demo/app/server/server.h"
#include <utility>
#include "demo/app/random/mischief.h"
#include "demo/app/server/answers.h"
#include "demo/app/server/changes.h"
#include "demo/app/server/deeds.h"
#include "demo/app/server/rules.h"
#include "host/pb.h"
#include "protocol/module_11_player.h"
#include "records/alliance/data_corps.h"

namespace demo {
namespace {

namespace fs = std::filesystem;
namespace small = host::small;

/// What a request is refused with when the server itself has failed, so that the game does not wait for it.
constexpr int64_t codeOfBrokenFile = -1;

AnswerFile ReadAnswers(const fs::path& path) { return {NameOfFile(path), path.stem(), ReadFile(path)}; }

/// Each is read once in a run of the program, when it is first needed: every test of the demo logs in anew.
const std::vector<AnswerFile>& FilesAbout(const fs::path& directory, const std::string& subject) {
  struct Subject {
    std::vector<fs::path> paths;
    std::vector<AnswerFile> files;
  };
  // Being static, this is shared by all servers. A directory is listed once, so files added to it
  // later are not seen.
  static std::map<fs::path, std::map<std::string, Subject>> directories;

  const auto [subjects, isNew] = directories.try_emplace(directory);
  if (isNew) {
    for (const auto& path : FilesOfAreas(directory, "replies", ".json"))
      subjects->second[path.stem()].paths.push_back(path);
  }
  // A subject without files gets an empty entry here and so an empty list. The number of files
  // read is also the index of the next path: with one of three read, it goes on at paths[1]. When
  // reading throws, those before it stay and the next call tries the same path again.
  auto& [paths, files] = subjects->second[subject];
  while (files.size() < paths.size()) files.push_back(ReadAnswers(paths[files.size()]));
  return files;
}

std::string BytesOf(const Answer& answer) {
  std::string bytes = Wrap(answer.impostor ? *answer.impostor : *answer.reply);
  // The cut is made in the wrapped bytes and rounds down: 30 percent of 55 bytes leaves 16, and
  // 100 percent leaves them all.
  bytes.resize(bytes.size() * static_cast<size_t>(answer.percentSent) / 100);
  return bytes;
}

/// No file says what it holds.
std::string DescribeSpoiled(const Answer& answer) {
  constexpr size_t longest = 600;
  // The order matters: an impostor that is also cut off is told of as cut off.
  if (answer.percentSent < 100) return "cut off";
  if (answer.impostor) return "as a " + answer.impostor->GetDescriptor()->name();
  const std::string fields = DescribeFields(*answer.reply);
  return fmt::format("{}{{{:.{}}{}}}", answer.comesTwice ? "twice " : "", fields, longest,
                     fields.size() > longest ? "…" : "");
}

std::string RemarkOn(const Answer& answer, bool isSpoiled) {
  if (answer.isSilent) return "no answer";
  std::string remark = answer.refusal ? fmt::format("refused with code {}", *answer.refusal)
                       : isSpoiled    ? "answered " + DescribeSpoiled(answer)
                                      : "";
  // The delay is added to what is already said. A plain answer has an empty remark and becomes
  // "answered in" so many seconds.
  if (answer.delay.count() == 0) return remark;
  return fmt::format("{} in {} s", remark.empty() ? "answered" : remark, small::ToSeconds(answer.delay));
}

}  // namespace

// The hooks are global and hold this object, so one server at a time can serve the client, and it
// must stay where it is in memory.
Server::Server(fs::path directory) : directory_(std::move(directory)) {
  small::network.server = [this](const small::SentRequest& sent) { Take(sent); };
  small::network.onBuildOrder = [this](int64_t buildingId) {
    SendMessage(Spoiled({.reply = Unwrap(MakeQueueMessage(buildingId))}));
  };
}

Server::~Server() {
  // The timers hold this object too, so they are cancelled before it goes.
  Disconnect();
  small::network.server = nullptr;
  small::network.onBuildOrder = nullptr;
}

void Server::Connect(std::string player, int64_t playerId) {
  Disconnect();
  // This has to be compared before the new id is stored. It decides whether the login message is
  // continued from the client's records.
  isBack_ = playerId_ == playerId;
  player_ = std::move(player);
  playerId_ = playerId;
  // Set at the first login and kept for later ones, so times counted from the start do not jump
  // when the player logs in again.
  if (!start_) start_ = small::ServerTime();
  // Who comes back after another player finds his city as the files have it. Its soldiers were not trained meanwhile.
  if (const auto& deeds = deeds_[playerId_]; deeds && !isBack_) deeds->soldiers.reset();
}

void Server::Disconnect() {
  small::Cancel(nextEvent_);
  // The map is emptied before the timers are cancelled. With the counts and last messages cleared
  // as well, the files choose as for a first request.
  for (const auto& [serial, delivery] : std::exchange(deliveries_, {})) small::Cancel(delivery.timer);
  times_.clear();
  last_.clear();
}

void Server::Push(int64_t messageId, std::string_view fields) {
  SendMessage(Spoiled(ChooseMessage(messageId, fields)));
}

void Server::PushAtLogin(int64_t messageId) {
  Answer answer = Spoiled(ChooseMessage(messageId, ""));
  // The mischief may change what a login message holds, but not withhold or delay it. Without
  // mischief, the silence and delay of the files stand.
  if (mischief_) {
    answer.isSilent = false;
    answer.delay = {};
  }
  SendMessage(std::move(answer));
}

void Server::Behave(Manner manner, uint64_t seed) {
  mischief_ = manner == Manner::Honest ? nullptr : std::make_unique<Mischief>(manner, seed);
  hasMovedOn_ = manner == Manner::MovedOn;
  // A later return to honesty does not clear this: the events without a request stay off, since
  // the client's records may no longer fit the server's.
  hasMisbehaved_ |= !IsHonest(manner);
}

Answer Server::ChooseMessage(int64_t messageId, std::string_view fields) {
  const std::string name = fmt::format("Message{}", messageId);
  const MessageType* type = FindMessageType(name);
  if (!type) throw std::runtime_error("the schema has no server message " + name);
  // Given fields make the message alone: files and changes are passed over and the count does not
  // go up. Without fields it is chosen like a reply, and is an empty message if nothing answers.
  if (!fields.empty()) {
    return {.reply = MessageFromJson(*type, ParseJson(fields, name + ":"), VariablesNow(), name)};
  }
  std::optional<Answer> answer = Choose(name, nullptr);
  return answer ? std::move(*answer) : Answer{.reply = NewMessage(*type)};
}

Answer Server::Spoiled(Answer answer) {
  if (mischief_) mischief_->Spoil(answer);
  return answer;
}

void Server::Take(const small::SentRequest& sent) {
  const std::shared_ptr<const Message> request = Unwrap(sent.bytes);
  const MessageType& type = *request->GetDescriptor();
  requests_.push_back(type.name());
  lastRequestTime_ = small::Elapsed();
  // A ready reply goes out as it is. It is not spoiled, does not count as granted and moves no
  // task.
  if (const auto ready = readyReplies_.find(type.name()); ready != readyReplies_.end()) {
    TellOfRequest(*request, "");
    return Later(latency, [sent, reply = ready->second] { small::DeliverReply(sent, reply); });
  }

  // This refusal stands if choosing throws, because the assignment is then not reached. If
  // choosing succeeds but finds nothing, the optional is empty and the client gets an empty reply.
  std::optional<Answer> written = Answer{.reply = NewMessage(ReplyTypeOf(type)), .refusal = codeOfBrokenFile};
  small::Protect(nameInLog, [&] { written = Choose(type.name(), request.get()); });
  Answer answer = Spoiled(written ? std::move(*written) : Answer{.reply = NewMessage(ReplyTypeOf(type))});
  answer.delay += latency;
  TellOfRequest(*request, written || mischief_ ? RemarkOn(answer, mischief_ != nullptr) : "no file: empty reply");
  // Asked after the spoiling, so a request that the mischief refuses or leaves unanswered counts
  // for nothing. As the request is recorded after the choice, it does not find itself among those
  // granted before.
  if (!answer.refusal && !answer.isSilent) {
    last_[type.name()] = request;
    granted_[playerId_].push_back(request);
    for (const std::string& message : CountRequest(DeedsOfPlayer(), sent.bytes))
      answer.followers.push_back(Unwrap(message));
    if (type.name() == "Protocol1161")
      chosenRole = host::pb::decodeAny<game::Protocol1161>(sent.bytes).roleId.value_or(0);
  }
  // The request is captured by value, because the delivery runs after this method has returned.
  Send(std::move(answer), [sent, number = NumberOf(type)](const Answer& chosen) {
    if (chosen.refusal)
      small::DeliverRefusal(number, *chosen.refusal);
    else
      small::DeliverReply(sent, BytesOf(chosen));
  });
}

Variables Server::VariablesNow(const Message* request) const {
  const auto now = small::ServerTime();
  return {.request = request, .playerId = playerId_, .now = now, .start = start_.value_or(now)};
}

std::optional<Answer> Server::Choose(const std::string& subject, const Message* request) {
  const Occasion occasion{.variables = VariablesNow(request),
                          .player = player_,
                          .alliance = game::gCorpsData.corpsId,
                          .time = ++times_[subject],
                          .last = &last_,
                          .granted = &granted_[playerId_]};
  std::optional<Answer> answer = Choose(subject, occasion);
  // Changes apply on top of whatever answered, be it a replacement, a rule or a file, in the order
  // they were made. If nothing answered, they fill an empty message.
  const auto changes = changes_.find(subject);
  if (changes == changes_.end()) return answer;
  if (!answer)
    answer = Answer{.reply = NewMessage(request ? ReplyTypeOf(*request->GetDescriptor()) : *FindMessageType(subject))};
  for (const std::string& fields : changes->second)
    demo::Change(*answer->reply, ParseJson(fields, subject + ":"), occasion.variables, subject);
  return answer;
}

std::optional<Answer> Server::Choose(const std::string& subject, const Occasion& occasion) {
  // A replacement has the last word: when it has no answer for the occasion, neither rules nor
  // files are asked.
  if (replaced_.contains(subject)) return replaced_[subject]->Choose(occasion);
  if (hasMovedOn_) return ChooseFromFiles(subject, occasion);  // the rules read what this device knows of him
  const Message* request = occasion.variables.request;
  if (auto answer = request ? AnswerByRules(*request) : std::nullopt) return answer;
  std::optional<Answer> answer = ChooseFromFiles(subject, occasion);
  // What the files refuse or leave silent must not reach the rules, which would note it in the
  // deeds as done.
  if (request && answer && !answer->refusal && !answer->isSilent) Continue(*answer, *request);
  if (!request && answer && isBack_) {
    if (const auto message = ContinueLogin(Wrap(*answer->reply))) answer->reply = Unwrap(*message);
  }
  return answer;
}

std::optional<Answer> Server::ChooseFromFiles(const std::string& subject, const Occasion& occasion) const {
  std::optional<Answer> joined;
  // Every file on the subject is asked, also after one has answered, and the answers are joined in
  // the order of the files. The result is empty if none has one.
  for (const AnswerFile& file : FilesAbout(directory_, subject)) {
    std::optional<Answer> answer = file.Choose(occasion);
    if (!joined)
      joined = std::move(answer);
    else if (answer)
      joined->Join(std::move(*answer));
  }
  return joined;
}

std::optional<Answer> Server::AnswerByRules(const Message& request) {
  const std::string asked = Wrap(request);
  for (const auto answerByRule : {AnswerAboutAlliance, AnswerAboutArmy, AnswerAboutCity, AnswerAboutEquipment,
                                  AnswerAboutHeroes, AnswerAboutMarches, AnswerAboutModes, AnswerAboutTasks}) {
    // The first rule that answers ends the search, so the later ones do not see the request.
    const std::optional<Told> told = answerByRule(DeedsOfPlayer(), asked);
    if (!told) continue;
    Answer answer{.reply = Unwrap(told->reply)};
    for (const std::string& message : told->news) answer.followers.push_back(Unwrap(message));
    return answer;
  }
  return std::nullopt;
}

void Server::Continue(Answer& answer, const Message& request) {
  Deeds& deeds = DeedsOfPlayer();
  const std::string asked = Wrap(request);
  std::string answered = Wrap(*answer.reply);
  for (const auto continueByRule :
       {ContinueAboutAlliance, ContinueBattleStart, ContinueAboutEvents, ContinueAboutHeroes, ContinueAboutInstances,
        ContinueAboutMarches, ContinueAboutModes, ContinueAboutPlayer, ContinueAboutTasks, ContinueAboutWars}) {
    // Each rule gets the reply as the one before left it, so several can add to the same reply.
    // Nothing from a rule leaves it unchanged.
    if (const auto reply = continueByRule(deeds, asked, answered)) answered = *reply;
  }
  answer.reply = Unwrap(answered);
  // The followers come after the reply, when the rules have already put the request's effects into
  // the deeds.
  for (auto& follower : answer.followers) {
    if (const auto message = ContinueMessageAboutWars(deeds, Wrap(*follower))) follower = Unwrap(*message);
  }
}

Deeds& Server::DeedsOfPlayer() {
  auto& deeds = deeds_[playerId_];
  // Made at first use, so the callers need not check for a player without deeds.
  if (!deeds) deeds = std::make_shared<Deeds>();
  return *deeds;
}

void Server::AwaitNextEvent() {
  constexpr std::chrono::milliseconds shortestPause{100};  // before one is told again that the client has not taken
  // At most one such timer is pending: a new look replaces the old one.
  small::Cancel(nextEvent_);
  if (hasMisbehaved_) return;
  const Deeds& deeds = DeedsOfPlayer();
  const std::chrono::milliseconds next =
      std::min({NextEquipmentLevelTime(), NextMarchEventTime(deeds), NextMineEventTime(deeds), NextTrainingEndTime()});
  if (next == std::chrono::milliseconds::max()) return;
  // An event due in 5 s waits 5 s; one due in 30 ms, or already past, waits 100 ms. Without this
  // pause, an event that stays due would set timers without end.
  nextEvent_ = small::Schedule(std::max(next - small::ServerTime(), shortestPause), [this] {
    small::Protect(nameInLog, [&] {
      // The end of a training has no step of its own here. It wakes the timer, and the look at the
      // city below counts it.
      for (const News& news : {RaiseEquipmentLevels(), AdvanceMarches(DeedsOfPlayer()), AdvanceMine(DeedsOfPlayer())}) {
        for (const std::string& message : news) SendMessage({.reply = Unwrap(message)});
      }
    });
    // Outside the protected part, so that the next timer is set even if an event has failed.
    LookAtCity();
  });
}

void Server::LookAtCity() {
  if (hasMisbehaved_) return;
  // These messages lead back here when delivered. That comes to rest because the count covers just
  // what is new since the last call.
  for (const std::string& message : CountCityWork(DeedsOfPlayer())) SendMessage({.reply = Unwrap(message)});
  AwaitNextEvent();
}

void Server::Send(Answer answer, const std::function<void(const Answer&)>& deliver) {
  // The deliveries share the answer, which has to outlive this call.
  const auto held = std::make_shared<Answer>(std::move(answer));
  const int times = held->isSilent ? 0 : held->comesTwice ? 2 : 1;
  for (int time = 0; time < times; ++time) Later(held->delay, [held, deliver] { deliver(*held); });
  // Followers go out even when the answer itself is silent. They take over its delay, so that they
  // do not overtake it.
  for (auto& follower : held->followers) SendMessage(Spoiled({.reply = std::move(follower), .delay = held->delay}));
  for (const LaterMessage& message : held->later) {
    // The message is made when its time comes, from the server time then. With a delay of 2 s and
    // 3 s after it, that is 5 s from now.
    Later(held->delay + message.after, [this, make = message.make] {
      small::Protect(nameInLog, [&] { SendMessage(Spoiled({.reply = make(small::ServerTime())})); });
    });
  }
}

void Server::SendMessage(Answer answer) {
  Send(std::move(answer), [this](const Answer& sent) {
    const MessageType& type = *sent.reply->GetDescriptor();
    const int64_t code = sent.refusal.value_or(0);
    const std::string remark = code ? fmt::format("code {}", code) : mischief_ ? DescribeSpoiled(sent) : "";
    if (onExchange) onExchange({false, type.name(), PurposeOf(type), "", remark});
    auto copy = NewMessage(type);
    copy->CopyFrom(*sent.reply);
    // Noted at delivery, not when scheduled, so that the files see what has really gone out. The
    // message is kept whole even if the client got it cut off or got an impostor.
    last_[type.name()] = std::move(copy);
    small::DeliverMessage(NumberOf(type), BytesOf(sent), code);
  });
}

void Server::Later(std::chrono::milliseconds delay, std::function<void()> deliver) {
  // The callback needs a key before the timer has an id, hence a serial of its own.
  const int64_t serial = ++lastDelivery_;
  const small::TimerId timer = small::Schedule(delay, [this, serial, deliver = std::move(deliver)] {
    // Erased first, so that a delivery that is running no longer counts as pending and a
    // disconnect from within it does not cancel its own timer.
    deliveries_.erase(serial);
    deliver();
    LookAtCity();
  });
  // The timer must not fire before Schedule returns, or this entry would be added after its
  // removal and stay.
  deliveries_[serial] = {timer, delay.count() > 0};
}

void Server::TellOfRequest(const Message& request, std::string remark) const {
  const MessageType& type = *request.GetDescriptor();
  if (onExchange) onExchange({true, type.name(), PurposeOf(type), DescribeFields(request), std::move(remark)});
}

void Server::Replace(const std::string& subject, std::string_view answers) {
  // A ready reply and changes would otherwise hide or alter the new answers. With empty answers,
  // this brings the subject back to rules and files.
  readyReplies_.erase(subject);
  changes_.erase(subject);
  if (answers.empty()) {
    replaced_.erase(subject);
    return;
  }
  const auto file = std::make_shared<const AnswerFile>(subject, subject, answers);
  // Throws on a mistake before the earlier replacement is touched.
  file->Check();
  replaced_[subject] = file;
}

void Server::Change(const std::string& subject, std::string_view fields) {
  // The fields are wrapped as the reply of a file just to check them. They are kept as text and
  // parsed at each choice, since the variables in them may differ then.
  AnswerFile(subject, subject, fmt::format(R"({{"reply": {}}})", fields)).Check();
  changes_[subject].emplace_back(fields);
}

// Goes before replacements and changes until Replace is called for the same request.
void Server::ReplyWith(const std::string& request, std::string reply) { readyReplies_[request] = std::move(reply); }

bool Server::IsBusy() const {
  // Deliveries with a delay do not count, nor does the timer for the next event, so waiting for
  // this to be false does not wait for those.
  return std::ranges::any_of(deliveries_, [](const auto& entry) { return !entry.second.isDelayed; });
}

std::vector<std::string> Server::CheckFiles() const {
  std::vector<std::string> mistakes;
  for (const fs::path& path : FilesOfAreas(directory_, "replies", ".json")) {
    try {
      // Read afresh rather than from the shared store. A file gives at most one mistake, its
      // first, and the others are still checked.
      ReadAnswers(path).Check();
    } catch (const std::exception& error) {
      mistakes.emplace_back(error.what());
    }
  }
  return mistakes;
}

}  // namespace demo
