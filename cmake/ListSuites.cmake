# Writes a CTest file with one test for each suite of the GoogleTest program PROGRAM, named as in "engine/Files".
execute_process(COMMAND ${PROGRAM} --gtest_list_tests OUTPUT_VARIABLE list COMMAND_ERROR_IS_FATAL ANY)
cmake_path(GET PROGRAM STEM folder)
string(REPLACE "_test" "" folder ${folder})

set(script "")
string(REGEX MATCHALL "(^|\n)[^ \n]+[.]" suites "${list}")
foreach(suite IN LISTS suites)
    string(REGEX REPLACE "^\n|[.]$" "" suite ${suite})
    string(APPEND script "add_test([[${folder}/${suite}]] [[${PROGRAM}]] [[--gtest_filter=${suite}.*]])\n"
                         "set_tests_properties([[${folder}/${suite}]] PROPERTIES TIMEOUT 300)\n")
endforeach()
file(WRITE ${OUTPUT} "${script}")
