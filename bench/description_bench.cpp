/*
 * Times a hundred skill descriptions built from Lua scripts and one shared hero record, either
 * after a reset on each pass or with whatever the passes before have left. The scripts differ in
 * their first number alone.
 */
#include <benchmark/benchmark.h>
#include "core/text/description_script.h"

namespace game {
namespace {

/// A list of a hundred skills, each with a script of its own.
void SkillDescriptions(benchmark::State& state, bool isFirstTime) {
  const ScriptRecord buff = {{"time", {int64_t{8}}}, {"value", {0.15}}};
  ScriptRecord hero = {{"buff", {std::vector<ScriptValue>(2, {buff})}}};
  for (const char* name : {"hp", "atk", "cd", "energy", "skill_count", "skill_time", "skill_para1", "skill_para2"}) {
    hero[name] = {int64_t{1250}};
  }
  std::vector<std::string> scripts;
  for (int skill = 0; skill < 100; ++skill) {
    // Only the first line goes through fmt, which would take marks such as {C=#ff6600} for its own
    // fields. Skill 7 gives 7 + floor(1250 * 1250 / 10000) = 163 damage.
    scripts.push_back(fmt::format("local base = {}", skill) + R"(
        local damage = base + math.floor(hero.atk * hero.skill_para1 / 10000)
        data = string.format("Fires %d shells for {C=#ff6600}%d{C=#ffffff} damage each.", hero.skill_count, damage)
        for _, buff in ipairs(hero.buff) do
          if buff.time > 0 then data = data .. ("{N}Slows by %.1f%% for %ds."):format(buff.value * 100, buff.time) end
        end)");
  }
  for (auto _ : state) {
    // The reset is part of the measured time.
    if (isFirstTime) ResetAll();
    for (const std::string& script : scripts) benchmark::DoNotOptimize(ExecuteHeroSkillDescLuaScript(script, hero));
  }
}
BENCHMARK_CAPTURE(SkillDescriptions, first_time, true)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(SkillDescriptions, compiled, false)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace game
