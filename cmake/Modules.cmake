# How the project's code is compiled. Sources are found by pattern: a new file needs no line anywhere.

add_library(settings INTERFACE)
target_include_directories(settings INTERFACE ${PROJECT_SOURCE_DIR})
target_link_libraries(settings INTERFACE fmt::fmt)
# Designated initializers leave out members on purpose.
target_compile_options(settings INTERFACE -Wall -Wextra -Werror -Wno-missing-field-initializers)
# No object names its checkout, so that all checkouts share them through ccache.
target_compile_options(settings INTERFACE -ffile-prefix-map=${PROJECT_SOURCE_DIR}/=)
if(CMAKE_CXX_COMPILER_ID STREQUAL "Clang")
  # It finds one inside std::stable_sort of libstdc++ 12. The builds with g++ still report our own.
  target_compile_options(settings INTERFACE -Wno-deprecated-declarations)
else()
  # With -O2, g++ 12 reports these inside the standard library's own, correct code.
  target_compile_options(settings INTERFACE -Wno-restrict -Wno-maybe-uninitialized)
endif()

# A precompiled header differs from checkout to checkout. ccache hashes the .sum in its place, and still compares every
# file that went into it.
function(precompile target header)
  target_precompile_headers(${target} PRIVATE <${header}>)
  file(CONFIGURE OUTPUT ${PROJECT_BINARY_DIR}/CMakeFiles/${target}.dir/cmake_pch.hxx.pch.sum CONTENT "${header}\n")
endfunction()

function(configure_code target)
  cmake_parse_arguments(arg "" "HEADER" "SOURCES;EXCEPT;USES" ${ARGN})
  file(GLOB_RECURSE sources CONFIGURE_DEPENDS RELATIVE ${PROJECT_SOURCE_DIR} ${arg_SOURCES})
  list(REMOVE_ITEM sources ${arg_EXCEPT})
  target_sources(${target} PRIVATE ${sources})
  target_link_libraries(${target} PUBLIC settings ${arg_USES})
  if(NOT arg_HEADER)
    set(arg_HEADER cmake/pch.h)
  endif()
  precompile(${target} ${arg_HEADER})
endfunction()

# An object library, because a static one would drop the files that nobody names: those that register themselves.
function(add_module target)
  add_library(${target} OBJECT)
  configure_code(${target} ${ARGN})
endfunction()

function(add_program target)
  add_executable(${target})
  configure_code(${target} ${ARGN})
endfunction()

# Answers the operations that a module calls and nobody has built yet with an error that names them.
function(add_unbuilt_operations target OF module)
  set(source ${PROJECT_BINARY_DIR}/${target}.cpp)
  add_custom_command(OUTPUT ${source}
    COMMAND ${PROJECT_SOURCE_DIR}/tools/unbuilt ${source} $<TARGET_OBJECTS:${module}> $<TARGET_OBJECTS:schema>
    DEPENDS ${module} schema $<TARGET_OBJECTS:${module}> ${PROJECT_SOURCE_DIR}/tools/unbuilt
    COMMENT "Listing the operations that are not built yet"
    COMMAND_EXPAND_LISTS VERBATIM)
  add_library(${target} OBJECT ${source})
  target_compile_options(${target} PRIVATE $<$<CXX_COMPILER_ID:Clang>:-fno-sanitize=function>)
endfunction()
