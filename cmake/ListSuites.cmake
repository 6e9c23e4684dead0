# Writes a CTest file with one test for each suite of the GoogleTest program PROGRAM, named as in "engine/Files". A long
# suite is cut into shards that run side by side, such as "scenes/LandTest0".
execute_process(COMMAND ${PROGRAM} --gtest_list_tests OUTPUT_VARIABLE list COMMAND_ERROR_IS_FATAL ANY)
cmake_path(GET PROGRAM STEM folder)
string(REPLACE "_test" "" folder ${folder})
# Comments tell the values of parameters, which could break the lists below.
string(REGEX REPLACE " +#[^\n]*" "" list "${list}")
set(cases_per_shard 6)

function(add_suite name suite environment)
    string(APPEND script "add_test([[${name}]] [[${PROGRAM}]] [[--gtest_filter=${suite}.*]])\n"
                         "set_tests_properties([[${name}]] PROPERTIES TIMEOUT 900 ENVIRONMENT [[${environment}]])\n")
    set(script "${script}" PARENT_SCOPE)
endfunction()

set(script "")
string(REGEX MATCHALL "(^|\n)[^ \n]+[.][^\n]*(\n  [^\n]+)+" suites "${list}")
foreach(text IN LISTS suites)
    string(REGEX REPLACE "^\n?([^ \n]+)[.].*" "\\1" suite "${text}")
    string(REGEX MATCHALL "\n  " cases "${text}")
    list(LENGTH cases count)
    math(EXPR last "(${count} - 1) / ${cases_per_shard}")
    if(last EQUAL 0)
        add_suite(${folder}/${suite} ${suite} "")
        continue()
    endif()

    math(EXPR total "${last} + 1")
    foreach(shard RANGE ${last})
        add_suite(${folder}/${suite}${shard} ${suite} "GTEST_TOTAL_SHARDS=${total};GTEST_SHARD_INDEX=${shard}")
    endforeach()
endforeach()
file(WRITE ${OUTPUT} "${script}")
