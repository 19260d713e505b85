# The libraries of the parts that are built. One that the embedding project has as a target already is not looked for.

macro(game_layer_find package target)
  if(NOT TARGET ${target})
    find_package(${package} REQUIRED)
  endif()
endmacro()

macro(game_layer_find_with_pkg_config name package)
  find_package(PkgConfig REQUIRED)
  pkg_check_modules(game_layer_${name} REQUIRED IMPORTED_TARGET ${package})
endmacro()

game_layer_find(Protobuf protobuf::libprotobuf)
game_layer_find(fmt fmt::fmt)
game_layer_find(nlohmann_json nlohmann_json::nlohmann_json)
# Not a later Lua: from 5.3 on, whole real numbers are written as "5.0", and the texts of skills would show it.
if(NOT GAME_LAYER_LUA_TARGET)
  game_layer_find_with_pkg_config(lua lua5.2-c++)
  set(GAME_LAYER_LUA_TARGET PkgConfig::game_layer_lua)
endif()

if(GAME_LAYER_PORTABLE)
  game_layer_find(OpenSSL OpenSSL::Crypto)
  game_layer_find(ZLIB ZLIB::ZLIB)
endif()

if(GAME_LAYER_SMALL_HOST)
  game_layer_find(Threads Threads::Threads)
  game_layer_find_with_pkg_config(httplib cpp-httplib)
endif()

if(GAME_LAYER_DEVELOPMENT)
  game_layer_find(doctest doctest::doctest)
  game_layer_find(benchmark benchmark::benchmark)
  game_layer_find_with_pkg_config(edit libedit)
endif()
