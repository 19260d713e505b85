/*
 * Runs work in a forked copy of the process and reports how it ended. RunInCopy opens temporary
 * files and forks; the copy sets up its handlers and limits in Work and leaves notes, error output
 * and, on a fatal signal, its raw stack in those files. The parent waits, reads the notes, and
 * calls Diagnose if the status is not zero. Only the parent turns addresses into names, since a
 * crashing process can do little more than write.
 */
#include "demo/app/world_copy.h"
#include <dlfcn.h>
#include <execinfo.h>
#include <sys/resource.h>
#include <sys/time.h>
#include <sys/wait.h>
#include <unistd.h>
#include <csignal>
#include <cstring>
#include "core/core.h"
#include "demo/app/words.h"
#include "host/small/runtime.h"

/// Only the sanitizers define it.
extern "C" [[gnu::weak]] void __lsan_do_leak_check();

namespace demo {
namespace {

using File = std::unique_ptr<FILE, int (*)(FILE*)>;

constexpr int outOfTime = SIGPROF;  // counts the processor's time, so a busy machine changes nothing
constexpr int fatalSignals[] = {SIGSEGV, SIGBUS, SIGFPE, SIGILL, SIGTRAP, SIGABRT, outOfTime};
constexpr size_t callsShown = 12;

File NewFile() {
  File file(std::tmpfile(), std::fclose);
  if (!file) throw std::runtime_error("no temporary file can be made");
  return file;
}

std::string ReadToEnd(FILE* file) {
  std::string content;
  char block[4096];
  while (const size_t size = std::fread(block, 1, sizeof block, file)) content.append(block, size);
  return content;
}

/// What the copy leaves behind. It writes without a buffer, as it may end at any moment.
struct Traces {
  // These are opened before the fork, so both processes share them.
  File notes = NewFile(), errors = NewFile(), stack = NewFile();

  static std::string Read(const File& file) {
    // The position in the file is shared as well, and the copy's writing has moved it.
    std::rewind(file.get());
    return ReadToEnd(file.get());
  }
};

// In the copy

int stackFile = -1;

void WriteOrEnd(int file, const void* data, size_t size) {
  if (write(file, data, size) < 0) _exit(EXIT_FAILURE);
}

void LeaveStack(int signal) {
  void* frames[128];
  WriteOrEnd(stackFile, frames, sizeof(void*) * static_cast<size_t>(backtrace(frames, std::size(frames))));
  // SA_RESETHAND has put the default action back. The raised signal waits until this handler
  // returns and then ends the copy, so the parent learns from the status which signal it was.
  std::raise(signal);
}

void CatchFatalSignals() {
  static char spareStack[1 << 18];  // for when the usual one has run over
  const stack_t spare{.ss_sp = spareStack, .ss_size = sizeof spareStack};
  sigaltstack(&spare, nullptr);
  struct sigaction action{};
  action.sa_handler = LeaveStack;
  action.sa_flags = static_cast<int>(SA_ONSTACK | SA_RESETHAND);
  for (const int signal : fatalSignals) sigaction(signal, &action, nullptr);
}

void Limit(auto resource, rlim_t most) {
  const rlimit limit{most, most};
  setrlimit(resource, &limit);
}

void GiveTime() {
  // Without an interval the timer strikes once, and a further call replaces the time that is left.
  const itimerval time{.it_value = {.tv_sec = IsSanitized() ? 60 : 10}};
  setitimer(ITIMER_PROF, &time, nullptr);
}

// An exception that leaves the work meets noexcept and ends in std::terminate, whose SIGABRT is
// reported like any crash. It cannot travel on into the caller's code, which the copy has too.
[[noreturn]] void Work(const std::function<void(const Tell&)>& work, const Traces& traces) noexcept {
  dup2(fileno(traces.errors.get()), STDERR_FILENO);
  // This must be set before the handler that writes to it is in place.
  stackFile = fileno(traces.stack.get());
  CatchFatalSignals();
  Limit(RLIMIT_CORE, 0);
  if (!IsSanitized()) Limit(RLIMIT_DATA, rlim_t{2} << 30);  // their shadow memory would count
  GiveTime();
  work([notes = fileno(traces.notes.get())](std::string_view note) {
    // The closing zero is written too and parts this note from the next. An empty note is a lone
    // zero, which Split leaves out.
    WriteOrEnd(notes, std::string(note).c_str(), note.size() + 1);
    GiveTime();
  });
  if (IsSanitized()) {
    host::small::Reset();
    game::ResetAll();
    // _exit skips the check at a normal exit, so it is called here. When it finds a leak, it
    // normally ends the copy with an error status.
    __lsan_do_leak_check();
  }
  _exit(EXIT_SUCCESS);
}

// Afterwards

std::string OffsetsInProgram(std::span<void* const> stack) {
  // Any address within the program would do here; it tells where the program is loaded.
  Dl_info program{};
  dladdr(&stackFile, &program);
  std::string offsets;
  for (void* const call : stack | std::views::drop(1)) {
    Dl_info owner{};
    if (!dladdr(call, &owner) || owner.dli_fbase != program.dli_fbase) continue;
    const auto offset = static_cast<char*>(call) - static_cast<char*>(program.dli_fbase);
    // A return address at offset 0x1234 becomes 0x1233, which still lies within the call.
    offsets += fmt::format(" {:#x}", offset - 1);  // the call, not what follows
  }
  return offsets;
}

/// The copy has had its code at the same addresses as this process.
std::vector<std::string> NameCallsOfCopy(std::string_view stack) {
  std::vector<void*> calls(stack.size() / sizeof(void*));
  std::memcpy(calls.data(), stack.data(), calls.size() * sizeof(void*));
  return NameCalls(calls);
}

void Diagnose(Ending& ending, int status, const Traces& traces) {
  ending.details = Traces::Read(traces.errors);
  if (WIFSIGNALED(status)) {
    const std::vector<std::string> frames = NameCallsOfCopy(Traces::Read(traces.stack));
    ending.hasHung = WTERMSIG(status) == outOfTime;
    ending.crash = ending.hasHung ? "it does not come to an end" : strsignal(WTERMSIG(status));
    // Time can run out anywhere in a loop, so a hang names no single place; its frames go into the
    // details.
    if (!ending.hasHung && !frames.empty()) ending.crash += " in " + frames.front();
    for (const std::string& frame : frames) ending.details += fmt::format("    {}\n", frame);
    return;
  }
  // The copy has exited by itself, as after a sanitizer's report; the last summary in its error
  // output then serves as the one line.
  const size_t summary = ending.details.rfind("SUMMARY: ");
  ending.crash = summary != std::string::npos ? Split(ending.details.substr(summary), '\n').front()
                                              : fmt::format("the program has ended with {}", WEXITSTATUS(status));
}

}  // namespace

std::vector<std::string> NameCalls(std::span<void* const> stack) {
  const std::string offsets = OffsetsInProgram(stack);
  // Without any address the tool would wait for some on standard input.
  if (offsets.empty()) return {};
  // /proc/self would mean the tool itself, so the path carries this process's number.
  const std::string command =
      fmt::format("llvm-addr2line-19 -Cfp --relativenames -e /proc/{}/exe{}", getpid(), offsets);
  const File names(popen(command.c_str(), "r"), pclose);
  std::vector<std::string> calls = names ? Split(ReadToEnd(names.get()), '\n') : std::vector<std::string>();
  // Calls in headers and unknown places go before the cut, so they take none of the twelve.
  std::erase_if(calls, [](const std::string& call) {
    return call.find("/include/") != call.npos || call.find(" at ??") != call.npos;
  });
  calls.resize(std::min(calls.size(), callsShown));
  return calls;
}

// A weak function that nothing defines has a null address.
bool IsSanitized() { return __lsan_do_leak_check != nullptr; }

Ending RunInCopy(const std::function<void(const Tell&)>& work) {
  const Traces traces;
  const pid_t copy = fork();
  if (copy < 0) throw std::runtime_error("the process cannot be copied");
  // Work does not return, so all that follows is the parent's.
  if (copy == 0) Work(work, traces);
  int status = 0;
  // A signal to the parent may interrupt the wait, which then starts again.
  while (waitpid(copy, &status, 0) < 0 && errno == EINTR) {
  }

  Ending ending{.notes = Split(Traces::Read(traces.notes), '\0')};
  if (status != 0) Diagnose(ending, status, traces);
  return ending;
}

}  // namespace demo
