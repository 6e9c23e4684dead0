# The schema compiler makes the readers of the tables that the server sends: gamedata/schema/Shop.fbs becomes the header
# "gamedata/schema/Shop.h" in the build's folder. Like the third-party libraries it belongs to no folder of ours.
find_program(FLATC flatc REQUIRED)
set(schema_folder ${PROJECT_SOURCE_DIR}/src/gamedata/schema)
set(header_folder ${PROJECT_BINARY_DIR}/generated/gamedata/schema)
set(row_folder ${PROJECT_SOURCE_DIR}/src/practice/tables)
set(table_folder ${PROJECT_BINARY_DIR}/tables)

file(GLOB schemas CONFIGURE_DEPENDS ${schema_folder}/*.fbs)
foreach(schema IN LISTS schemas)
    cmake_path(GET schema STEM name)
    add_custom_command(OUTPUT ${header_folder}/${name}.h
        COMMAND ${FLATC} --cpp --cpp-field-case-style upper --filename-suffix "" --no-warnings -o ${header_folder} ${schema}
        DEPENDS ${schema} ${schema_folder}/Common.fbs VERBATIM)
    list(APPEND generated ${header_folder}/${name}.h)
endforeach()

# The practice server's rows, with those of each feature, become the buffers that the real one would send. They lie
# beside every program.
file(GLOB rows CONFIGURE_DEPENDS ${row_folder}/*.json)
file(GLOB feature_rows CONFIGURE_DEPENDS ${row_folder}/features/*.json)
set(merged_folder ${PROJECT_BINARY_DIR}/merged_tables)
string(REPLACE ${row_folder} ${merged_folder} merged_rows "${rows}")
add_executable(merge_tables cmake/merge_tables.cpp)
add_custom_command(OUTPUT ${merged_rows}
    COMMAND merge_tables ${merged_folder} ${rows} --features ${feature_rows}
    DEPENDS merge_tables ${rows} ${feature_rows} VERBATIM)
foreach(file IN LISTS merged_rows)
    cmake_path(GET file STEM name)
    add_custom_command(OUTPUT ${table_folder}/${name}.bin
        COMMAND ${FLATC} --binary --no-warnings -o ${table_folder} ${schema_folder}/${name}.fbs ${file}
        DEPENDS ${file} ${schema_folder}/${name}.fbs ${schema_folder}/Common.fbs VERBATIM)
    list(APPEND generated ${table_folder}/${name}.bin)
endforeach()

add_custom_target(generated DEPENDS ${generated})
add_library(schemas INTERFACE)
add_dependencies(schemas generated)
target_include_directories(schemas SYSTEM INTERFACE ${PROJECT_BINARY_DIR}/generated)
