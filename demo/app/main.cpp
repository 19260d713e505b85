/*
 * Reads the command line and starts one of three things: a listing of layouts, the random player
 * or a console that takes commands. ReadOrder collects the options into an Order with the help of
 * TakeValue, and a time in its campaign is what selects the random player. Failures arrive in main
 * as runtime errors and become exit statuses.
 */
#include <editline/readline.h>
#include <unistd.h>
#include <clocale>
#include <iostream>
#include "demo/app/console.h"
#include "demo/app/layouts/list.h"
#include "demo/app/random/campaign.h"
#include "demo/app/words.h"

namespace {

constexpr int exitFailure = 1, exitMisuse = 2;

std::string Usage() {
  return fmt::format(
      R"(Starts the game layer in the small host, against the stand-in server of demo/, and takes commands.

  ./run [OPTION…]                  on a terminal; `help` lists the commands
  ./run [OPTION…] < SESSION.txt    from a file or a pipe; ends with status 1 at the first command that fails
  ./run --play MINUTES [AIM…]      the random player; an aim is a window, a part of its name or a folder of src/
  ./run --layouts [NAME]           the nodes that the game needs in each layout file with this in its name
  ./run --layouts WINDOW           those that the window with this number needs, and what its buttons bring up

  --player NAME    who logs in: {}
  --verbose        show the whole log, not only its warnings and errors
  --seed N         of the random player's first play
  --cores N        on which he plays
  --release        as the first option: run the optimised build
  --sanitize       as the first option: run under the sanitizers
)",
      demo::Enumerate(demo::PlayerNames()));
}

/// With line editing and a history.
std::optional<std::string> ReadFromTerminal() {
  // The caller of readline owns the line, which comes from malloc and so is released with free. It
  // is null at the end of the input.
  const std::unique_ptr<char, void (*)(void*)> line(readline("> "), std::free);
  if (!line) {
    std::cout << '\n';  // the shell's prompt gets a line of its own
    return std::nullopt;
  }
  if (*line) add_history(line.get());
  return line.get();
}

struct Order {
  // Input and output are judged apart: with a session piped in, the output can still have colours.
  // NO_COLOR turns them off whatever its value is, even when that is empty.
  demo::Console::Options options{.isInteractive = isatty(STDIN_FILENO) == 1,
                                 .hasColours = isatty(STDOUT_FILENO) == 1 && !std::getenv("NO_COLOR")};
  demo::Campaign campaign;  // when it has a time
};

/// False for one that is not understood.
bool TakeValue(Order& order, std::string_view option, const std::string& value) {
  // What is not a number becomes 0, which the tests for a positive number then refuse.
  const int64_t number = demo::ToInteger(value).value_or(0);
  // The value is given in minutes without a unit, so "10" is read as "10m".
  if (const auto minutes = demo::ToDuration(value + 'm'); option == "--play" && minutes && minutes->count() > 0) {
    order.campaign.time = *minutes;
  } else if (option == "--player" && demo::FindPlayer(value)) {
    order.options.player = value;
  } else if (option == "--seed" && number > 0) {
    order.campaign.firstSeed = static_cast<uint64_t>(number);
  } else if (option == "--cores" && number > 0) {
    order.campaign.cores = number;
  } else {
    return false;
  }
  return true;
}

std::optional<Order> ReadOrder(const std::vector<std::string>& words) {
  Order order;
  for (auto word = words.begin(); word != words.end(); ++word) {
    if (*word == "--verbose")
      order.options.isVerbose = true;
    else if (!word->starts_with('-') && order.campaign.time.count() > 0)
      order.campaign.aims.push_back(*word);
    else if (word + 1 != words.end() && TakeValue(order, word[0], word[1]))
      ++word;
    else
      return std::nullopt;
  }
  return order;
}

void Play(const demo::Console::Options& options) {
  if (options.isInteractive) std::setlocale(LC_CTYPE, "");  // or the prompt takes nothing but ASCII
  demo::Console console(std::cout, options);
  auto failure = console.Start();
  // Play is reached only if the start has succeeded, and the first failure of either is reported.
  if (!failure) failure = options.isInteractive ? console.Play(ReadFromTerminal) : console.Play(std::cin);
  if (failure) demo::Fail("Failed at {}", *failure);
}

}  // namespace

int main(int count, char** values) {
  const std::vector<std::string> words(values + 1, values + count);
  // Layouts are listed only when the option stands first with at most one word behind it. Other
  // uses go to ReadOrder, which does not know the option, and end in the usage text.
  const bool listsLayouts = !words.empty() && words.size() <= 2 && words[0] == "--layouts";
  const std::optional<Order> order = listsLayouts ? Order() : ReadOrder(words);
  if (!order) {
    // ReadOrder does not know --help either, so a request for help arrives here as an order that
    // is not understood. It differs from a mistake in going to the standard output with status 0.
    const bool isAsked = std::ranges::count(words, "--help") + std::ranges::count(words, "-h") > 0;
    (isAsked ? std::cout : std::cerr) << Usage();
    return isAsked ? 0 : exitMisuse;
  }
  try {
    if (listsLayouts) {
      demo::ListLayouts(std::cout, words.size() > 1 ? words[1] : "");
      return 0;
    }
    if (order->campaign.time.count() > 0) return demo::Run(order->campaign) ? 0 : exitFailure;
    Play(order->options);
    return 0;
  } catch (const std::runtime_error& error) {
    // Covers errors in reading files too, as ReadFile raises this type. Exceptions of unrelated
    // types are not caught.
    std::cerr << error.what() << '\n';
    return exitFailure;
  }
}
