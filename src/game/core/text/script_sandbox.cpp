// A script has a budget of memory and one of effort, which is counted in bytes that it may have touched. No clock is
// read, so a script passes or fails alike on every device. It cannot outlive the error of a spent budget, as it has no
// pcall, no coroutines and no metatables.
#include "core/text/script_sandbox.h"
#include <cstdlib>
#include <lua.hpp>

namespace game {
namespace {

constexpr size_t maxBlockSize = 64 << 10;  // of one text, one table or the stack
constexpr size_t maxAllocated = 4 << 20;   // in all: what is freed is not given back
constexpr double maxEffort = 1e8;          // some 50,000 steps, for a script with texts of the usual length
constexpr int stepsPerCheck = 100;

struct Budget {
  size_t allocated = 0;
  /// The price of a step: none can do more than walk through the longest text or table.
  size_t largestBlock = 0;
  double effort = 0;
};

Budget& BudgetOf(lua_State* lua) {
  void* budget = nullptr;
  lua_getallocf(lua, &budget);
  return *static_cast<Budget*>(budget);
}

void* Allocate(void* owner, void* block, size_t oldSize, size_t size) {
  if (size == 0) {
    std::free(block);
    return nullptr;
  }
  Budget& budget = *static_cast<Budget*>(owner);
  if (!block || size > oldSize) {
    if (size > maxBlockSize || budget.allocated + size > maxAllocated) return nullptr;
    budget.allocated += size;
    budget.largestBlock = std::max(budget.largestBlock, size);
  }
  return std::realloc(block, size);
}

void Spend(lua_State* lua, double effort) {
  Budget& budget = BudgetOf(lua);
  budget.effort += std::max(effort, 0.0);
  if (!(budget.effort <= maxEffort)) luaL_error(lua, "it takes too many steps");
}

double StepPrice(lua_State* lua) { return static_cast<double>(BudgetOf(lua).largestBlock); }

/// A call costs a step for each argument.
void CountSteps(lua_State* lua, lua_Debug* moment) {
  Spend(lua, StepPrice(lua) * (moment->event == LUA_HOOKCOUNT ? stepsPerCheck : 1 + lua_gettop(lua)));
}

// Steps are not counted inside a library function. Those that can run for long pay beforehand for their worst case.

double LengthAt(lua_State* lua, int argument) { return static_cast<double>(lua_rawlen(lua, argument)); }
std::string_view TextAt(lua_State* lua, int argument) {
  size_t size = 0;
  const char* text = luaL_checklstring(lua, argument, &size);
  return {text, size};
}

/// Where the set that opens at `start` closes. Its first member may be a "]".
size_t FindEndOfSet(std::string_view pattern, size_t start) {
  size_t at = start + (pattern.substr(start).starts_with("[^") ? 2 : 1);
  while (at < pattern.size()) {
    at += pattern[at] == '%' ? 2 : 1;
    if (at < pattern.size() && pattern[at] == ']') break;
  }
  return at;
}

/// In how many ways, at most, a pattern can be laid over a text of that length.
double CountAttempts(std::string_view pattern, double length, bool isAnchored) {
  double attempts = 1;
  int stretches = 0;
  // The parts of any length share the text: k of them can do so in (length + k) over k ways.
  const auto addStretch = [&] {
    ++stretches;
    attempts *= (length + stretches) / stretches;
  };
  if (!isAnchored) addStretch();  // what lies before the match
  for (size_t at = 0; at < pattern.size(); ++at) {
    switch (pattern[at]) {
      case '*':
      case '+':
      case '-': addStretch(); break;
      case '?': attempts *= 2; break;
      case '[': at = FindEndOfSet(pattern, at); break;
      case '%':
        if (++at == pattern.size()) break;
        // A balanced pair and a repeated capture are each a walk through the text.
        if (pattern[at] == 'b' || (pattern[at] >= '0' && pattern[at] <= '9')) attempts *= length + 1;
        if (pattern[at] == 'b') at += 2;
        break;
    }
  }
  return attempts;
}

double PriceOfPattern(lua_State* lua, bool canAnchor) {
  const std::string_view text = TextAt(lua, 1), pattern = TextAt(lua, 2);
  const bool isAnchored = canAnchor && pattern.starts_with('^');
  return CountAttempts(pattern, static_cast<double>(text.size()), isAnchored) * static_cast<double>(pattern.size() + 1);
}
double PriceOfMatch(lua_State* lua) { return PriceOfPattern(lua, true); }
double PriceOfAllMatches(lua_State* lua) { return PriceOfPattern(lua, false); }
double PriceOfFind(lua_State* lua) {
  const bool isPlain = lua_toboolean(lua, 4);
  return isPlain ? LengthAt(lua, 1) * LengthAt(lua, 2) : PriceOfMatch(lua);
}
double PriceOfReplace(lua_State* lua) {
  const double matching = PriceOfMatch(lua);
  return matching + (lua_type(lua, 3) == LUA_TSTRING ? LengthAt(lua, 1) * LengthAt(lua, 3) : 0);
}
double PriceOfRepeat(lua_State* lua) { return luaL_checknumber(lua, 2); }  // repeating "" takes no memory
// A table with holes can claim a length of billions.
double PriceOfShift(lua_State* lua) { return LengthAt(lua, 1) * sizeof(lua_Number); }
double PriceOfSort(lua_State* lua) { return LengthAt(lua, 1) * LengthAt(lua, 1) * StepPrice(lua); }

template <double (*price)(lua_State*)> int PayAndCall(lua_State* lua) {
  Spend(lua, price(lua));
  return lua_tocfunction(lua, lua_upvalueindex(1))(lua);
}

/// The library's own iterator would repeat its last, failed search at every further call, without paying.
int NextMatchUntilEnd(lua_State* lua) {
  if (lua_isnil(lua, lua_upvalueindex(1))) return 0;
  lua_settop(lua, 0);
  lua_pushvalue(lua, lua_upvalueindex(1));
  lua_call(lua, 0, LUA_MULTRET);
  if (lua_gettop(lua) == 0) {
    lua_pushnil(lua);
    lua_replace(lua, lua_upvalueindex(1));
  }
  return lua_gettop(lua);
}
int MatchAll(lua_State* lua) {
  PayAndCall<PriceOfAllMatches>(lua);
  lua_pushcclosure(lua, NextMatchUntilEnd, 1);
  return 1;
}

/// The game's texts are joined with "+" as well. Two that read as numbers do not come here: Lua adds them.
int Join(lua_State* lua) {
  lua_concat(lua, 2);
  return 1;
}

/// Replaces functions of the table on top of the stack. The new one finds the old one in its upvalue; null takes the
/// old one away.
void Replace(lua_State* lua, std::initializer_list<luaL_Reg> functions) {
  for (const auto& [name, function] : functions) {
    if (function) {
      lua_getfield(lua, -1, name);
      lua_pushcclosure(lua, function, 1);
    } else {
      lua_pushnil(lua);
    }
    lua_setfield(lua, -2, name);
  }
}

void OpenLibrary(lua_State* lua, const char* name, lua_CFunction open, std::initializer_list<luaL_Reg> changes) {
  lua_pushcfunction(lua, open);
  lua_call(lua, 0, 1);
  Replace(lua, changes);
  lua_setglobal(lua, name);
}

/// Of the base library the globals keep only what is named here.
void OpenBasics(lua_State* lua) {
  lua_pushcfunction(lua, luaopen_base);
  lua_call(lua, 0, 1);
  lua_newtable(lua);
  for (const char* name : {"assert", "error", "ipairs", "next", "pairs", "select", "tonumber", "tostring", "type"}) {
    lua_getfield(lua, -2, name);
    lua_setfield(lua, -2, name);
  }
  lua_rawseti(lua, LUA_REGISTRYINDEX, LUA_RIDX_GLOBALS);
  lua_pop(lua, 1);
}

void OpenLibraries(lua_State* lua) {
  OpenBasics(lua);
  OpenLibrary(lua, LUA_MATHLIBNAME, luaopen_math, {{"random", nullptr}, {"randomseed", nullptr}});
  OpenLibrary(
      lua, LUA_TABLIBNAME, luaopen_table,
      {{"insert", PayAndCall<PriceOfShift>}, {"remove", PayAndCall<PriceOfShift>}, {"sort", PayAndCall<PriceOfSort>}});
  OpenLibrary(lua, LUA_STRLIBNAME, luaopen_string,
              {{"find", PayAndCall<PriceOfFind>},
               {"match", PayAndCall<PriceOfMatch>},
               {"gmatch", MatchAll},
               {"gsub", PayAndCall<PriceOfReplace>},
               {"rep", PayAndCall<PriceOfRepeat>},
               {"dump", nullptr}});
  lua_pushliteral(lua, "");
  lua_getmetatable(lua, -1);
  Replace(lua, {{"__add", Join}});
  lua_pop(lua, 2);
}

using Work = const std::function<void(lua_State*)>;

/// Runs under Lua's protection, as does everything that can run out of memory.
int PrepareAndWork(lua_State* lua) {
  Work& work = **static_cast<Work**>(lua_touserdata(lua, 1));
  lua_settop(lua, 0);
  OpenLibraries(lua);
  lua_sethook(lua, CountSteps, LUA_MASKCOUNT | LUA_MASKCALL, stepsPerCheck);
  work(lua);
  return 0;
}

}  // namespace

void RunInSandbox(Work& work) {
  Budget budget;
  const std::unique_ptr<lua_State, decltype(&lua_close)> state(lua_newstate(Allocate, &budget), lua_close);
  lua_State* const lua = state.get();
  if (!lua) throw std::bad_alloc();
  lua_gc(lua, LUA_GCSTOP, 0);  // collecting would gain a script nothing

  Work* address = &work;
  lua_pushcfunction(lua, PrepareAndWork);
  lua_pushlightuserdata(lua, &address);
  if (lua_pcall(lua, 1, 0, 0) == LUA_OK) return;
  const char* reason = lua_type(lua, -1) == LUA_TSTRING ? lua_tostring(lua, -1) : "it gave no reason";
  throw std::runtime_error(fmt::format("a script failed: {}", reason));
}

}  // namespace game
