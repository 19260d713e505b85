/// Reading and writing a roster of 500 heroes, beside protobuf's own classes on an arena. On a busy machine compare the
/// CPU times of:  ./test --bench Roster --benchmark_repetitions=20 --benchmark_enable_random_interleaving
#include <benchmark/benchmark.h>
#include <google/protobuf/arena.h>
#include <fstream>
#include <random>
#include <sstream>
#include "host/pb.h"
#include "host/small/runtime.h"
#include "protobuf/module_34_hero.pb.h"
#include "protocol/module_34_hero.h"

namespace {

using google::protobuf::Arena;
using OurRoster = game::Protocol3400Reply;
using ProtobufRoster = ::Protocol3400Reply;

/// Of a player far into the game.
void FillHero(HeroRecord& hero, int64_t index, std::mt19937& random) {
  // Both ends are included. The rolls share the caller's generator, so adding, dropping or moving
  // one changes the values that follow it.
  const auto roll = [&](int32_t low, int32_t high) { return std::uniform_int_distribution(low, high)(random); };
  hero.set_heroid(7'000'000'000'000 + index * 37);
  hero.set_modelid(roll(1001, 1180));
  hero.set_level(roll(1, 200));
  hero.set_exp(roll(1, 5'000'000));
  hero.set_star(roll(1, 10));
  hero.set_initstar(roll(1, 5));
  hero.set_stage(roll(1, 12));
  hero.set_upstagerate(roll(1, 100));
  hero.set_islock(true);
  // One roll in four is 0 and writes a 0 that keeps the slot's place, so each hero has six
  // entries.
  for (int slot = 0; slot < 6; ++slot) hero.add_equips(roll(0, 3) ? 8'000'000'000'000 + roll(0, 100'000) : 0);
  for (int road = 1; road <= 4; ++road) (*hero.mutable_awakes())[road] = roll(0, road == 4 ? 1 : 7);
  // The keys are rolled too, and a repeated one overwrites the earlier, so a hero may have fewer
  // than three.
  for (int friendship = 0; friendship < 3; ++friendship) (*hero.mutable_friendships())[roll(1, 400)] = roll(1, 10);
  hero.set_skinid(roll(10'000, 10'400));
  hero.set_bid(roll(1, 100'000));
}

// The fixed seed gives the same heroes on each call, so the four benchmarks work on equal data.
std::string RosterBytes() {
  std::mt19937 random(3400);
  ProtobufRoster roster;
  roster.set_capacity(600);
  for (int index = 0; index < 500; ++index) FillHero(*roster.add_heroes(), index, random);
  for (int index = 0; index < 20; ++index) {
    WoundedHeroRecord& wounded = *roster.add_wounded();
    // Takes the id of a hero already in the roster: the last, 19, takes that of the hero at index
    // 133 of 500.
    wounded.set_id(roster.heroes(index * 7).heroid());
    wounded.set_remain(10 + index);
    wounded.set_startat(1'700'000'000 + index * 977);
    wounded.set_duration(3600);
  }
  for (int index = 0; index < 30; ++index) {
    HeroSkinRecord& skin = *roster.add_skins();
    skin.set_id(10'000 + index * 3);
    skin.set_level(1);
  }
  return roster.SerializeAsString();
}

/// Answers the roster's bytes, and fails the benchmark unless all of them survive our codec.
std::string Prepare(benchmark::State& state) {
  for (const char* name : {"common.proto.pb", "module_34_hero.proto.pb"}) {
    std::ostringstream set;
    set << std::ifstream(host::small::ResourceDirectory() / "pb" / name, std::ios::binary).rdbuf();
    host::pb::load(set.str());
  }
  const std::string bytes = RosterBytes();
  // Sizes are compared, not bytes, because protobuf promises no order for the entries of a map. On
  // a mismatch SkipWithError keeps the caller's loop from running, though the bytes are still
  // returned.
  if (host::pb::encode(host::pb::decode<OurRoster>(bytes)).size() != bytes.size())
    state.SkipWithError("bytes are lost");
  return bytes;
}

void DecodeOurs(benchmark::State& state) {
  const std::string bytes = Prepare(state);
  // The decoded roster is destroyed within the iteration, so the time includes freeing it.
  for (auto _ : state) benchmark::DoNotOptimize(host::pb::decode<OurRoster>(bytes));
}

void DecodeProtobuf(benchmark::State& state) {
  const std::string bytes = Prepare(state);
  for (auto _ : state) {
    // A new arena for each pass, so the time includes getting its blocks and giving them back.
    Arena arena;
    benchmark::DoNotOptimize(Arena::CreateMessage<ProtobufRoster>(&arena)->ParseFromString(bytes));
  }
}

void EncodeOurs(benchmark::State& state) {
  const auto roster = host::pb::decode<OurRoster>(Prepare(state));
  for (auto _ : state) benchmark::DoNotOptimize(host::pb::encode(roster));
}

void EncodeProtobuf(benchmark::State& state) {
  // The arena owns the roster and must outlive it. The loop only reads the roster, so one parse
  // before the timing is enough.
  Arena arena;
  ProtobufRoster& roster = *Arena::CreateMessage<ProtobufRoster>(&arena);
  roster.ParseFromString(Prepare(state));
  for (auto _ : state) benchmark::DoNotOptimize(roster.SerializeAsString());
}

BENCHMARK(DecodeOurs)->Name("RosterDecode/ours")->Unit(benchmark::kMicrosecond);
BENCHMARK(DecodeProtobuf)->Name("RosterDecode/protobuf_arena")->Unit(benchmark::kMicrosecond);
BENCHMARK(EncodeOurs)->Name("RosterEncode/ours")->Unit(benchmark::kMicrosecond);
BENCHMARK(EncodeProtobuf)->Name("RosterEncode/protobuf_arena")->Unit(benchmark::kMicrosecond);

}  // namespace
