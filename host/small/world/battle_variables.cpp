/*
 * Keeps named values of several types and reads them back leniently: a name that is missing or
 * holds an unfitting type gives zero, an empty value, null or the caller's fallback instead of an
 * error. The typed readers all go through one lookup, and whole and real numbers can be read as
 * each other.
 */
#include "host/battle.h"

namespace host {

template <class T> const T* BattleVariables::Find(std::string_view name) const {
  const auto found = values_.find(name);
  return found == values_.end() ? nullptr : std::get_if<T>(&found->second);
}

BattleVariables::BattleVariables(std::initializer_list<std::pair<const std::string, Value>> values) : values_(values) {}

void BattleVariables::Set(std::string_view name, Value value) {
  values_.insert_or_assign(std::string(name), std::move(value));
}

void BattleVariables::SetAll(const BattleVariables& others) {
  // A name that both have takes the other's value; names found only here stay.
  for (const auto& [name, value] : others.values_) Set(name, value);
}

int64_t BattleVariables::getVarInt(std::string_view name) const { return getVarIntDef(name, 0); }

// Reals are cut towards zero, so 2.9 gives 2. The range is checked first because casting a real
// outside int64_t is undefined; 2^63 itself is already out, and NaN fails both comparisons and
// gives the fallback.
int64_t BattleVariables::getVarIntDef(std::string_view name, int64_t fallback) const {
  if (const auto* whole = Find<int64_t>(name)) return *whole;
  const auto* real = Find<double>(name);
  constexpr double limit = 0x1p63;
  return real && *real >= -limit && *real < limit ? static_cast<int64_t>(*real) : fallback;
}

double BattleVariables::getVarFloat(std::string_view name) const {
  const auto* real = Find<double>(name);
  return real ? *real : static_cast<double>(getVarInt(name));
}

std::vector<int64_t> BattleVariables::getVarIntArray(std::string_view name) const {
  const auto* numbers = Find<std::vector<int64_t>>(name);
  return numbers ? *numbers : std::vector<int64_t>();
}

Vector BattleVariables::getVarVector(std::string_view name) const {
  const auto* vector = Find<Vector>(name);
  return vector ? *vector : Vector();
}

const BattleEntity* BattleVariables::getVarTarget(std::string_view name) const {
  const auto* entity = Find<const BattleEntity*>(name);
  return entity ? *entity : nullptr;
}

std::vector<const BattleEntity*> BattleVariables::getVarTargetArray(std::string_view name) const {
  const auto* entities = Find<std::vector<const BattleEntity*>>(name);
  return entities ? *entities : std::vector<const BattleEntity*>();
}

// Stores the address and no copy, so the entity must live as long as the context is read.
void GameScriptContext::setVarTarget(std::string_view name, const BattleEntity& entity) { Set(name, &entity); }
GameScriptContext GameScriptContextWrapper::make() { return {}; }

}  // namespace host
