/*
 * Spoils one answer at a time in the way that the manner asks for. Spoil is the way in: three
 * manners rewrite the reply and return at once, the others draw from dice of their own for each
 * answer. For an unreliable server ChooseFate picks what happens and Inflict writes it into the
 * answer, while the forger changes or invents the content for the remaining manners. Counts by
 * type and a running spell are kept from one answer to the next.
 */
#include "demo/app/random/mischief.h"
#include "demo/app/random/newcomers.h"
#include "demo/app/random/progress.h"

namespace demo {

void Mischief::Spoil(Answer& answer) {
  if (manner_ == Manner::Ahead) return AddNewcomers(*answer.reply);
  if (manner_ == Manner::FarAhead) return ForgetKnownRows(*answer.reply);
  if (manner_ == Manner::MovedOn) return TakeOneOfEach(*answer.reply);
  const std::string& kind = answer.reply->GetDescriptor()->name();
  // The count is raised first, so the second reply of a type is thrown with its name and "2",
  // however many replies of other types came between.
  Dice dice(seed_, fmt::format("{} {}", kind, ++times_[kind]));
  if (manner_ == Manner::Unreliable) return Inflict(ChooseFate(dice), answer, dice);

  forger_.Learn(*answer.reply);
  if (manner_ == Manner::Mutating && !dice.OneIn(4)) forger_.Mutate(*answer.reply, dice);
  if (manner_ == Manner::Inventing) forger_.MakeUp(*answer.reply, dice);
}

Mischief::Fate Mischief::ChooseFate(Dice& dice) {
  using enum Fate;
  // A spell is used up by answers of all types, and no dice are thrown for the fate meanwhile.
  if (spellLeft_ > 0) {
    --spellLeft_;
    return spell_;
  }
  if (dice.OneIn(2)) return Arrives;
  spell_ = dice.Pick({Late, Late, Twice, Never, Refused, Refused, Empty, CutOff, OfOtherKind});
  // The present answer is not counted: with 5 drawn, six answers in a row share the fate.
  if (dice.OneIn(6)) spellLeft_ = dice.Between(5, 100);
  return spell_;
}

void Mischief::Inflict(Fate fate, Answer& answer, Dice& dice) const {
  switch (fate) {
    case Fate::Arrives: break;
    case Fate::Late: answer.delay += std::chrono::seconds(dice.Pick({2, 4, 8, 19, 25, 70})); break;
    case Fate::Twice: answer.comesTwice = true; break;
    case Fate::Never: answer.isSilent = true; break;
    case Fate::Refused: answer.refusal = dice.Between(1, 9); break;
    case Fate::Empty: answer.reply->Clear(); break;
    case Fate::CutOff: answer.percentSent = dice.OneIn(4) ? 0 : dice.Below(100); break;
    case Fate::OfOtherKind: answer.impostor = MakeImpostor(*answer.reply->GetDescriptor(), dice); break;
  }
}

/// Null when chance has brought a related one: where they share a field, the game may read it.
std::unique_ptr<Message> Mischief::MakeImpostor(const MessageType& expected, Dice& dice) const {
  auto impostor = NewMessage(*FindMessageType(fmt::format("Message{}", dice.Pick(ServerMessageIds()))));
  for (int number = 0; number < expected.field_count(); ++number) {
    if (impostor->GetDescriptor()->FindFieldByName(expected.field(number)->name())) return nullptr;
  }
  forger_.MakeUp(*impostor, dice);
  return impostor;
}

}  // namespace demo
