# Writes a CTest file with one test for each suite of the GoogleTest program PROGRAM, named as in "engine/Files". A
# feature's tour is long, and is cut into shards that run side by side.
execute_process(COMMAND ${PROGRAM} --gtest_list_tests OUTPUT_VARIABLE list COMMAND_ERROR_IS_FATAL ANY)
cmake_path(GET PROGRAM STEM folder)
string(REPLACE "_test" "" folder ${folder})
set(stops_per_shard 6)

function(add_suite name suite environment)
    string(APPEND script "add_test([[${name}]] [[${PROGRAM}]] [[--gtest_filter=${suite}.*]])\n"
                         "set_tests_properties([[${name}]] PROPERTIES TIMEOUT 900 ENVIRONMENT [[${environment}]])\n")
    set(script "${script}" PARENT_SCOPE)
endfunction()

set(script "")
string(REGEX MATCHALL "(^|\n)[^ \n]+[.]" suites "${list}")
foreach(suite IN LISTS suites)
    string(REGEX REPLACE "^\n|[.]$" "" suite ${suite})
    if(NOT suite STREQUAL "Tour")
        add_suite(${folder}/${suite} ${suite} "")
        continue()
    endif()

    string(REGEX MATCH "\nTour[.](\n  [^\n]+)+" tour "\n${list}")
    string(REGEX MATCHALL "\n  " stops "${tour}")
    list(LENGTH stops count)
    math(EXPR last "(${count} - 1) / ${stops_per_shard}")
    math(EXPR total "${last} + 1")
    foreach(shard RANGE ${last})
        add_suite(${folder}/Tour${shard} Tour "GTEST_TOTAL_SHARDS=${total};GTEST_SHARD_INDEX=${shard}")
    endforeach()
endforeach()
file(WRITE ${OUTPUT} "${script}")
