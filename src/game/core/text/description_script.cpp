#include "core/text/description_script.h"
#include <lua.hpp>
#include <unordered_map>
#include "core/text/script_sandbox.h"

namespace game {
namespace {

/// Each run has a state of its own, so what is kept of a script is its bytecode.
struct CompiledScripts {
  std::unordered_map<std::string, std::string> bySource;
};
CompiledScripts& compiled = NewRecord<CompiledScripts>(Owner::Device);

void Push(lua_State* lua, const ScriptValue& value);
void Push(lua_State* lua, std::monostate) { lua_pushnil(lua); }
void Push(lua_State* lua, int64_t number) { lua_pushnumber(lua, static_cast<lua_Number>(number)); }
void Push(lua_State* lua, double number) { lua_pushnumber(lua, number); }
void Push(lua_State* lua, const std::string& text) { lua_pushlstring(lua, text.data(), text.size()); }
void Push(lua_State* lua, const std::vector<ScriptValue>& list) {
  lua_createtable(lua, static_cast<int>(list.size()), 0);
  for (int position = 1; const ScriptValue& value : list) {
    Push(lua, value);
    lua_rawseti(lua, -2, position++);
  }
}
void Push(lua_State* lua, const ScriptRecord& record) {
  lua_createtable(lua, 0, static_cast<int>(record.size()));
  for (const auto& [name, value] : record) {
    Push(lua, value);
    lua_setfield(lua, -2, name.c_str());
  }
}
void Push(lua_State* lua, const ScriptValue& value) {
  luaL_checkstack(lua, 2, "its parameters are nested too deeply");
  std::visit([lua](const auto& held) { Push(lua, held); }, value.value);
}

/// Mode "t" takes only source text, "b" only bytecode.
void Load(lua_State* lua, const std::string& chunk, const char* mode) {
  if (luaL_loadbufferx(lua, chunk.data(), chunk.size(), "=description", mode) != LUA_OK) lua_error(lua);
}

/// Lua does not check bytecode, so it is given none but what it has made itself.
const std::string& Compile(const std::string& source) {
  if (const auto found = compiled.bySource.find(source); found != compiled.bySource.end()) return found->second;
  std::string bytecode;
  RunInSandbox([&](lua_State* lua) {
    const lua_Writer append = [](lua_State*, const void* bytes, size_t size, void* target) {
      static_cast<std::string*>(target)->append(static_cast<const char*>(bytes), size);
      return 0;
    };
    Load(lua, source, "t");
    lua_dump(lua, append, &bytecode);
  });
  return compiled.bySource[source] = std::move(bytecode);
}

std::string ExecuteLuaScript(std::string_view prelude, std::string_view script, const ScriptRecord& parameters) {
  // What goes before the script shares its first line, so that an error names the line that the author sees.
  const std::string& bytecode =
      Compile(fmt::format("local params = ...; {}; local data; {}\nreturn data", prelude, script));
  std::string text;
  RunInSandbox([&](lua_State* lua) {
    Load(lua, bytecode, "b");
    Push(lua, parameters);
    lua_call(lua, 1, 1);
    if (lua_isnil(lua, -1)) return;
    size_t size = 0;
    const char* data = lua_tolstring(lua, -1, &size);
    if (!data) luaL_error(lua, "it leaves a %s in data, not a text", luaL_typename(lua, -1));
    text.assign(data, size);
  });
  return text;
}

}  // namespace

std::string ExecuteHeroSkillDescLuaScript(std::string_view script, const ScriptRecord& hero) {
  return ExecuteLuaScript("local hero = params", script, hero);
}

std::string ExecuteEliteSkillDescLuaScript(std::string_view script, const ScriptRecord& elite) {
  return ExecuteLuaScript("local elite = params", script, elite);
}

}  // namespace game
