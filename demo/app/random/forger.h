/// Messages that fit the schema and nothing else. All that it knows of them comes from their descriptors.
#pragma once
#include <map>
#include <set>
#include "demo/app/random/dice.h"
#include "demo/app/server/messages.h"

namespace demo {

class Forger {
 public:
  /// Keeps its numbers: a message with none but unknown ids would not get far.
  void Learn(const Message& truth);
  /// Spoils a few fields, however deep they lie.
  void Mutate(Message& message, Dice& dice) const;
  /// In place of all that it had.
  void MakeUp(Message& message, Dice& dice) const;

 private:
  using Field = google::protobuf::FieldDescriptor;

  void Spoil(Message& message, const Field& field, Dice& dice) const;
  void Fill(Message& message, Dice& dice, int depth) const;
  /// Of a list, the entry at the index, or else a new one.
  void Write(Message& message, const Field& field, std::optional<int> index, Dice& dice, int depth) const;
  int64_t NumberFor(const Field& field, Dice& dice) const;
  static std::string TextFor(const Field& field, Dice& dice);

  std::map<std::string, std::set<int64_t>> numbers_;  // by the name of their field
};

}  // namespace demo
