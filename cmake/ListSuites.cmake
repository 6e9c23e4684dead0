# Writes a CTest file with one test for each suite of the GoogleTest program PROGRAM.
execute_process(COMMAND ${PROGRAM} --gtest_list_tests OUTPUT_VARIABLE list COMMAND_ERROR_IS_FATAL ANY)
string(REGEX MATCHALL "(^|\n)[^ \n]+[.]" suites "${list}")
set(script "")
foreach(suite IN LISTS suites)
    string(REGEX REPLACE "^\n|[.]$" "" suite ${suite})
    string(APPEND script "add_test([[${suite}]] [[${PROGRAM}]] [[--gtest_filter=${suite}.*]])\n"
                         "set_tests_properties([[${suite}]] PROPERTIES TIMEOUT 300)\n")
endforeach()
file(WRITE ${OUTPUT} "${script}")
