/// What a server that is not honest does to its answers.
#pragma once
#include "demo/app/random/forger.h"
#include "demo/app/random/manner.h"
#include "demo/app/server/answers.h"

namespace demo {

class Mischief {
 public:
  Mischief(Manner manner, uint64_t seed) : manner_(manner), seed_(seed) {}

  /// What becomes of an answer depends on how many of its kind there have been, hardly on the others: a session with
  /// some of its commands left out mostly meets the same trouble.
  void Spoil(Answer& answer);

 private:
  enum class Fate { Arrives, Late, Twice, Never, Refused, Empty, CutOff, OfOtherKind };
  Fate ChooseFate(Dice& dice);
  void Inflict(Fate fate, Answer& answer, Dice& dice) const;
  std::unique_ptr<Message> MakeImpostor(const MessageType& expected, Dice& dice) const;

  const Manner manner_;
  const uint64_t seed_;
  std::map<std::string, int64_t> times_;  // by the type of the answer
  Forger forger_;
  Fate spell_ = Fate::Arrives;  // which all answers share for a while
  int64_t spellLeft_ = 0;
};

}  // namespace demo
