/// Chance that is the same on every run and every machine, which the standard's distributions are not.
#pragma once
#include <cstdint>
#include <initializer_list>
#include <iterator>
#include <string_view>

namespace demo {

class Dice {
 public:
  /// With a name, one seed gives dice for many purposes, none of which disturbs another.
  explicit Dice(uint64_t seed, std::string_view name = "") : state_(seed) {
    for (const unsigned char letter : name) state_ = Roll() ^ letter;
  }

  uint64_t Roll() {  // SplitMix64
    uint64_t bits = state_ += 0x9E3779B97F4A7C15;
    bits = (bits ^ (bits >> 30)) * 0xBF58476D1CE4E5B9;
    bits = (bits ^ (bits >> 27)) * 0x94D049BB133111EB;
    return bits ^ (bits >> 31);
  }
  /// From 0.
  int64_t Below(int64_t count) { return static_cast<int64_t>(Roll() % static_cast<uint64_t>(count)); }
  int64_t Between(int64_t least, int64_t most) { return least + Below(most - least + 1); }
  bool OneIn(int64_t times) { return Below(times) == 0; }

  /// There has to be one.
  template <class Choices> auto Pick(const Choices& choices) {
    return *std::next(std::begin(choices), Below(std::ssize(choices)));
  }
  template <class Choice> Choice Pick(std::initializer_list<Choice> choices) {
    return *(choices.begin() + Below(std::ssize(choices)));
  }

 private:
  uint64_t state_;
};

}  // namespace demo
