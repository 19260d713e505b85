/// A player who tries everything. His moves are commands, so what he finds is a session for `./run`.
#pragma once
#include "demo/app/console.h"
#include "demo/app/examples.h"
#include "demo/app/world_copy.h"

namespace demo {

/// One play. The same plan gives the same moves, as long as the windows that it comes by are the same.
struct Plan {
  uint64_t seed = 1;
  std::vector<Example> examples;  // what he opens by himself; other windows he reaches by their buttons
  int64_t honestMoves = 0;
  Manner manner = Manner::Honest;  // of the server after those
  int64_t furtherMoves = 0;
  bool roams = false;  // he also changes the player, has the server push messages, and waits in real frames
};

struct Outcome {
  std::vector<std::string> commands;
  std::string fault;    // in one line; empty when he has found nothing
  std::string details;  // of a crash
  bool hasHung = false;

  /// The same for the same fault, whatever numbers are in it.
  std::string Signature() const;
};

std::string CommandToOpen(const Example& example);

// The console has been started, and stays as it is: each of these works in copies of it.

Outcome PlayAtRandom(Console& console, const Plan& plan);
/// With a limited one, how short a finding becomes depends on the machine and its load.
enum class Patience { Limited, Endless };
/// Leaves out the commands that the fault does not need.
Outcome Shorten(Console& console, Outcome outcome, Patience patience = Patience::Limited);

/// Where it is saved.
std::filesystem::path FileOfFinding(const Outcome& outcome);
std::filesystem::path FindingsDirectory();
/// Saves it as a session, and answers what to tell the developer.
std::string SaveFinding(const Outcome& outcome, const Plan& plan);

}  // namespace demo
