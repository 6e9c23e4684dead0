# Only this file knows where the repository lies, so that ccache can share all others between work trees.
add_library(test_main STATIC cmake/test_main.cpp)
target_compile_definitions(test_main PRIVATE "REPOSITORY=\"${PROJECT_SOURCE_DIR}\"")
target_link_libraries(test_main PUBLIC gmock gtest)

# Builds a GoogleTest program.
function(add_googletest_program program sources pch)
    add_executable(${program} ${sources})
    target_link_libraries(${program} PRIVATE test_main)
    use_precompiled_headers(${pch} ${program} "${sources}")
    foreach(source IN LISTS sources)
        cmake_path(GET source PARENT_PATH folder)
        cmake_path(RELATIVE_PATH folder BASE_DIRECTORY ${PROJECT_SOURCE_DIR})
        set_source_files_properties(${source} PROPERTIES COMPILE_DEFINITIONS "TESTDATA=\"${folder}/testdata/\"")
    endforeach()
endfunction()

# Builds such a program and gives each of its suites to CTest as one test. One entry a case would spend more time on
# starting processes than on testing; one entry a program would leave most cores idle.
function(add_test_program program sources pch)
    add_googletest_program(${program} "${sources}" ${pch})
    set(suites ${CMAKE_CURRENT_BINARY_DIR}/${program}.cmake)
    add_custom_command(TARGET ${program} POST_BUILD
        COMMAND ${CMAKE_COMMAND} -D PROGRAM=$<TARGET_FILE:${program}> -D OUTPUT=${suites}
                -P ${PROJECT_SOURCE_DIR}/cmake/ListSuites.cmake)
    set_property(DIRECTORY APPEND PROPERTY TEST_INCLUDE_FILES ${suites})
endfunction()
