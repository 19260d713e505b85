# Turns schema/ into plain structs ("protocol/common.h", "tables/ct_hero.h") and into the descriptor sets under pb/.

set(GENERATED_DIR ${PROJECT_BINARY_DIR}/generated)
set(RESOURCE_DIR ${PROJECT_BINARY_DIR}/resources)  # the files that the small host offers
file(MAKE_DIRECTORY ${RESOURCE_DIR}/pb)

file(GLOB generator_sources CONFIGURE_DEPENDS tools/generator/*.cpp)
add_executable(generator ${generator_sources})
target_link_libraries(generator PRIVATE settings protobuf::libprotoc protobuf::libprotobuf)

add_library(schema OBJECT)
target_include_directories(schema PUBLIC ${GENERATED_DIR})
target_link_libraries(schema PUBLIC settings)
set_target_properties(schema PROPERTIES UNITY_BUILD ON UNITY_BUILD_BATCH_SIZE 32)

set(protocol_dir ${PROJECT_SOURCE_DIR}/schema/protocol)

# Only what has changed is written, so that a new column compiles its own table's users and nothing else.
function(generate_structs folder)
  file(GLOB protos CONFIGURE_DEPENDS schema/${folder}/*.proto)
  list(REMOVE_ITEM protos ${protocol_dir}/options.proto)
  foreach(proto ${protos})
    cmake_path(GET proto STEM name)
    list(APPEND files ${GENERATED_DIR}/${folder}/${name}.h ${GENERATED_DIR}/${folder}/${name}.cc)
  endforeach()
  set(draft ${GENERATED_DIR}/${folder}.draft)
  file(MAKE_DIRECTORY ${draft} ${GENERATED_DIR}/${folder})
  string(REPLACE "${GENERATED_DIR}/${folder}/" "${draft}/" drafts "${files}")
  add_custom_command(OUTPUT ${files}
    COMMAND protobuf::protoc -I${PROJECT_SOURCE_DIR}/schema/${folder} -I${protocol_dir}
            --plugin=protoc-gen-structs=$<TARGET_FILE:generator> --structs_out=${draft} ${protos}
    COMMAND ${CMAKE_COMMAND} -E copy_if_different ${drafts} ${GENERATED_DIR}/${folder}
    DEPENDS generator ${protos} ${protocol_dir}/options.proto
    COMMENT "Generating the structs of schema/${folder}"
    VERBATIM)
  target_sources(schema PRIVATE ${files})
endfunction()
generate_structs(protocol)
generate_structs(tables)

# The stand-in server's descriptor sets. Those of the families that the schema lacks are empty.
file(GLOB families CONFIGURE_DEPENDS ${protocol_dir}/*.proto)
list(REMOVE_ITEM families ${protocol_dir}/options.proto)
foreach(proto ${families} google/protobuf/any.proto)
  cmake_path(GET proto FILENAME name)
  set(imports "")
  if(name STREQUAL "common.proto")
    set(imports --include_imports)  # brings the schema's options along
  endif()
  add_custom_command(OUTPUT ${RESOURCE_DIR}/pb/${name}.pb
    COMMAND protobuf::protoc -I${protocol_dir} -I${Protobuf_INCLUDE_DIRS} ${imports}
            --descriptor_set_out=${RESOURCE_DIR}/pb/${name}.pb ${proto}
    DEPENDS ${families} ${protocol_dir}/options.proto
    COMMENT "Compiling pb/${name}.pb"
    VERBATIM)
  target_sources(schema PRIVATE ${RESOURCE_DIR}/pb/${name}.pb)
endforeach()
foreach(name armygroup module_14_worldmap module_16_union module_17_battle_report module_18_battlereplay
    module_19_achievement module_20_leaderboard module_23_heart module_25_dailyrank module_26_resisland
    module_27_commander module_28_armygroup module_30_common module_31_weekisland module_32_formation
    module_91_mapeditor module_json_all)
  file(TOUCH ${RESOURCE_DIR}/pb/${name}.proto.pb)
endforeach()

# The stand-in server's own copy of the protocol. It keeps the comments, by which ./run says what a request is for.
add_custom_command(OUTPUT ${RESOURCE_DIR}/server.pb
  COMMAND protobuf::protoc -I${protocol_dir} -I${Protobuf_INCLUDE_DIRS} --include_imports --include_source_info
          --descriptor_set_out=${RESOURCE_DIR}/server.pb ${families}
  DEPENDS ${families} ${protocol_dir}/options.proto
  COMMENT "Compiling server.pb"
  VERBATIM)
target_sources(schema PRIVATE ${RESOURCE_DIR}/server.pb)
