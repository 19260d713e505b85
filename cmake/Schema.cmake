# Turns schema/ into plain structs ("protocol/common.h", "tables/ct_hero.h") and into the descriptor sets under pb/.

set(RESOURCE_DIR ${CMAKE_BINARY_DIR}/resources)  # the files that the small host offers: beside the program

if(GAME_LAYER_GENERATOR)
  add_executable(game_layer_generator IMPORTED)
  set_target_properties(game_layer_generator PROPERTIES IMPORTED_LOCATION ${GAME_LAYER_GENERATOR})
elseif(CMAKE_CROSSCOMPILING)
  message(FATAL_ERROR "A cross build needs GAME_LAYER_GENERATOR: see host/README.md")
else()
  file(GLOB generator_sources CONFIGURE_DEPENDS tools/generator/*.cpp)
  add_executable(game_layer_generator ${generator_sources})
  game_layer_settings(game_layer_generator)
  target_link_libraries(game_layer_generator PRIVATE protobuf::libprotoc protobuf::libprotobuf)
endif()

set(PROTOCOL_DIR ${PROJECT_SOURCE_DIR}/schema/protocol)
file(GLOB protocol_files CONFIGURE_DEPENDS ${PROTOCOL_DIR}/*.proto)

# Gives the target the structs of every .proto in the folder, as "<folder's name>/<file>.h". Only what has changed is
# written, so that a new field compiles the users of its own file and nothing else.
function(game_layer_structs target folder)
  file(GLOB protos CONFIGURE_DEPENDS ${PROJECT_SOURCE_DIR}/${folder}/*.proto)
  list(REMOVE_ITEM protos ${PROTOCOL_DIR}/options.proto)
  cmake_path(GET folder FILENAME folder_name)
  set(output ${GENERATED_DIR}/${folder_name})
  foreach(proto ${protos})
    cmake_path(GET proto STEM name)
    list(APPEND files ${output}/${name}.h ${output}/${name}.cc)
    list(APPEND drafts ${output}.draft/${name}.h ${output}.draft/${name}.cc)
  endforeach()
  file(MAKE_DIRECTORY ${output} ${output}.draft)
  add_custom_command(OUTPUT ${files}
    COMMAND protobuf::protoc -I${PROJECT_SOURCE_DIR}/${folder} -I${PROTOCOL_DIR}
            --plugin=protoc-gen-structs=$<TARGET_FILE:game_layer_generator> --structs_out=${output}.draft ${protos}
    COMMAND ${CMAKE_COMMAND} -E copy_if_different ${drafts} ${output}
    DEPENDS game_layer_generator ${protos} ${PROTOCOL_DIR}/options.proto
    COMMENT "Generating the structs of ${folder}"
    VERBATIM)
  target_sources(${target} PRIVATE ${files})
  if(NOT folder_name STREQUAL "tables")  # which are hundreds of tiny files, and compile far faster in batches
    set_source_files_properties(${files} PROPERTIES SKIP_UNITY_BUILD_INCLUSION ON)
  endif()
endfunction()

# Compiles a descriptor set below RESOURCE_DIR. Further arguments go to protoc: the .proto files, and options.
# DEPENDS names the files that lie outside the schema.
function(game_layer_descriptor_set target set)
  cmake_parse_arguments(arg "" "" "DEPENDS" ${ARGN})
  cmake_path(GET set PARENT_PATH folder)
  file(MAKE_DIRECTORY ${RESOURCE_DIR}/${folder})
  add_custom_command(OUTPUT ${RESOURCE_DIR}/${set}
    COMMAND protobuf::protoc -I${PROTOCOL_DIR} -I${Protobuf_INCLUDE_DIRS} ${arg_UNPARSED_ARGUMENTS}
            --descriptor_set_out=${RESOURCE_DIR}/${set}
    DEPENDS ${protocol_files} ${arg_DEPENDS}
    COMMENT "Compiling ${set}"
    VERBATIM)
  target_sources(${target} PRIVATE ${RESOURCE_DIR}/${set})
endfunction()

# A library of protobuf's own classes for these families ("protobuf/common.pb.h"), to compare ours with.
function(game_layer_protobuf_classes target)
  set(output ${GENERATED_DIR}/${target}/protobuf)
  foreach(name options ${ARGN})
    list(APPEND protos ${PROTOCOL_DIR}/${name}.proto)
    list(APPEND files ${output}/${name}.pb.h ${output}/${name}.pb.cc)
  endforeach()
  file(MAKE_DIRECTORY ${output})
  add_custom_command(OUTPUT ${files}
    COMMAND protobuf::protoc -I${PROTOCOL_DIR} --cpp_out=${output} ${protos}
    DEPENDS ${protos}
    COMMENT "Generating protobuf's own classes"
    VERBATIM)
  add_library(${target} STATIC EXCLUDE_FROM_ALL ${files})
  target_include_directories(${target} SYSTEM PUBLIC ${GENERATED_DIR}/${target})
  target_link_libraries(${target} PUBLIC protobuf::libprotobuf)
endfunction()

# The stand-in server's descriptor sets. Those of the families that the schema lacks are empty.
function(game_layer_stand_in_descriptor_sets target)
  file(GLOB families CONFIGURE_DEPENDS RELATIVE ${PROTOCOL_DIR} ${PROTOCOL_DIR}/*.proto)
  list(REMOVE_ITEM families options.proto)
  foreach(proto ${families})
    game_layer_descriptor_set(${target} pb/${proto}.pb ${proto})
  endforeach()
  game_layer_descriptor_set(${target} pb/any.proto.pb google/protobuf/any.proto)
  foreach(name armygroup module_14_worldmap module_16_union module_17_battle_report module_18_battlereplay
      module_19_achievement module_20_leaderboard module_23_heart module_25_dailyrank module_26_resisland
      module_27_commander module_28_armygroup module_30_common module_31_weekisland module_32_formation
      module_91_mapeditor module_json_all)
    file(TOUCH ${RESOURCE_DIR}/pb/${name}.proto.pb)
  endforeach()
  # The server's own copy of the protocol. It keeps the comments, by which ./run says what a request is for.
  game_layer_descriptor_set(${target} server.pb ${families} --include_imports --include_source_info)
endfunction()

game_layer_module(schema)
set_target_properties(game_layer_schema PROPERTIES UNITY_BUILD ON UNITY_BUILD_BATCH_SIZE 32)
game_layer_structs(game_layer_schema schema/protocol)
game_layer_structs(game_layer_schema schema/tables)
