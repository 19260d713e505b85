# What plays in the small host: the demo, the benchmarks and the tests.

game_layer_module(demo SOURCES demo/app/*.cpp EXCEPT demo/app/main.cpp HEADER cmake/pch_game.h INCLUDES src src/game
  USES game_layer_schema protobuf::libprotobuf PkgConfig::game_layer_httplib)
file(CREATE_LINK ${PROJECT_SOURCE_DIR}/demo ${RESOURCE_DIR}/demo SYMBOLIC)

function(game_layer_program target)
  add_executable(${target})
  game_layer_code(${target} INCLUDES src src/game ${ARGN})
  # By module, which puts their objects before the program's own: a test may bind a reference to a record before main.
  set(modules schema codec game small demo)
  list(TRANSFORM modules PREPEND game_layer_)
  target_link_libraries(${target} PRIVATE ${modules} protobuf::libprotobuf)
  target_link_options(${target} PRIVATE -Wl,-z,now)  # looks names up once, and not in each copy that plays
endfunction()

game_layer_program(game_demo SOURCES demo/app/main.cpp USES PkgConfig::game_layer_edit)

game_layer_protobuf_classes(game_layer_protobuf_roster common module_34_hero)
game_layer_program(game_bench SOURCES bench/*.cpp USES game_layer_protobuf_roster benchmark::benchmark)
set_target_properties(game_bench PROPERTIES EXCLUDE_FROM_ALL ON)

game_layer_program(game_tests SOURCES tests/*.cpp HEADER cmake/pch_tests.h
  USES doctest::doctest PkgConfig::game_layer_httplib ZLIB::ZLIB)
target_compile_definitions(game_tests PRIVATE DOCTEST_CONFIG_SUPER_FAST_ASSERTS)
target_compile_options(game_tests PRIVATE -O0)  # what a test itself does takes no time, but its compiling would
set_source_files_properties(tests/support/main.cpp PROPERTIES SKIP_PRECOMPILE_HEADERS ON)
game_layer_structs(game_tests tests/codec/samples)
set(samples ${PROJECT_SOURCE_DIR}/tests/codec/samples)
game_layer_descriptor_set(game_tests tests/samples.proto.pb -I${samples} samples.proto --include_imports
  DEPENDS ${samples}/samples.proto)

enable_testing()
add_test(NAME game_tests COMMAND ${PROJECT_SOURCE_DIR}/tools/run_tests $<TARGET_FILE:game_tests>)
