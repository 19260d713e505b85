# How the project's code is compiled. Sources are found by pattern: a new file needs no line anywhere.
# Targets and functions are global in CMake, so all of ours have a prefix.

set(GENERATED_DIR ${PROJECT_BINARY_DIR}/generated)

# What it takes to include host/*.h. Nothing else of our settings reaches an embedder's files.
add_library(game_layer_headers INTERFACE)
target_include_directories(game_layer_headers INTERFACE ${PROJECT_SOURCE_DIR} ${GENERATED_DIR})
target_compile_features(game_layer_headers INTERFACE cxx_std_20)
target_link_libraries(game_layer_headers INTERFACE fmt::fmt nlohmann_json::nlohmann_json)

# Further arguments are include directories besides the project's own.
function(game_layer_settings target)
  # Before those that come down from an embedder's include_directories(), who may have a "core/logger.h", too.
  target_include_directories(${target} BEFORE PRIVATE ${ARGN} ${PROJECT_SOURCE_DIR} ${GENERATED_DIR})
  target_link_libraries(${target} PRIVATE game_layer_headers)
  if(MSVC)
    return()
  endif()
  # Designated initializers leave out members on purpose.
  target_compile_options(${target} PRIVATE -Wall -Wextra -Wno-missing-field-initializers)
  if(GAME_LAYER_DEVELOPMENT)  # an embedder's newer compiler may know more warnings
    target_compile_options(${target} PRIVATE -Werror)
  endif()
  # No object names its checkout, so that all checkouts share them through ccache.
  target_compile_options(${target} PRIVATE -ffile-prefix-map=${PROJECT_SOURCE_DIR}/=)
  if(CMAKE_CXX_COMPILER_ID MATCHES "Clang")
    # It finds one inside std::stable_sort of libstdc++ 12. The builds with g++ still report our own.
    target_compile_options(${target} PRIVATE -Wno-deprecated-declarations)
  else()
    # With -O2, g++ 12 reports the first two inside the standard library's own, correct code. g++ 14 takes a reference
    # to a record for one into the temporary name by which it was found.
    target_compile_options(${target} PRIVATE -Wno-restrict -Wno-maybe-uninitialized -Wno-dangling-reference)
  endif()
endfunction()

if(CMAKE_CXX_COMPILER_ID MATCHES "Clang")
  # As CMake has it, but without the header's own name, in which ccache would see the checkout.
  set(CMAKE_CXX_COMPILE_OPTIONS_USE_PCH -Xclang -include-pch -Xclang <PCH_FILE>)
endif()

# A precompiled header differs from checkout to checkout. ccache hashes the .sum in its place, and still compares every
# file that went into it.
function(game_layer_precompile target header)
  target_precompile_headers(${target} PRIVATE <${header}>)
  if(CMAKE_CXX_COMPILER_ID MATCHES "Clang")
    # It names its checkout, so no other may take it from ccache. An option without effect tells them apart.
    string(MD5 checkout ${PROJECT_BINARY_DIR})
    set_source_files_properties(${PROJECT_BINARY_DIR}/CMakeFiles/${target}.dir/cmake_pch.hxx.cxx
      PROPERTIES COMPILE_OPTIONS -frandom-seed=${checkout})
  endif()
  file(CONFIGURE OUTPUT ${PROJECT_BINARY_DIR}/CMakeFiles/${target}.dir/cmake_pch.hxx.pch.sum CONTENT "${header}\n")
endfunction()

function(game_layer_code target)
  cmake_parse_arguments(arg "" "HEADER" "SOURCES;EXCEPT;INCLUDES;USES" ${ARGN})
  if(arg_SOURCES)
    file(GLOB_RECURSE sources CONFIGURE_DEPENDS RELATIVE ${PROJECT_SOURCE_DIR} ${arg_SOURCES})
    list(REMOVE_ITEM sources ${arg_EXCEPT})
    target_sources(${target} PRIVATE ${sources})
  endif()
  game_layer_settings(${target} ${arg_INCLUDES})
  target_link_libraries(${target} PRIVATE ${arg_USES})
  if(NOT arg_HEADER)
    set(arg_HEADER cmake/pch.h)
  endif()
  game_layer_precompile(${target} ${arg_HEADER})
endfunction()

# An object library, because a static one would drop the files that nobody names: those that register themselves.
function(game_layer_module name)
  add_library(game_layer_${name} OBJECT)
  game_layer_code(game_layer_${name} ${ARGN})
endfunction()

# game_layer_offer(<name> <module>…) makes game_layer::<name>, which brings every object of these modules to the program
# or the shared library at the end of the chain, also through a static library of the embedder's.
function(game_layer_offer name)
  set(target game_layer_${name})
  if(name STREQUAL "game_layer")
    set(target game_layer)
  endif()
  add_library(${target} INTERFACE)
  add_library(game_layer::${name} ALIAS ${target})
  target_link_libraries(${target} INTERFACE game_layer_headers)
  foreach(module ${ARGN})
    # CMake counts a precompiled header among the objects.
    set(objects "$<FILTER:$<TARGET_OBJECTS:game_layer_${module}>,EXCLUDE,[.][gp]ch$>")
    target_link_libraries(${target} INTERFACE game_layer_${module} ${objects})
  endforeach()
endfunction()
