# Every top folder of src/ is one static library with one test program. New files are found by themselves.

# Calls add_top_folder() for each line of src/layers.txt.
function(add_top_folders)
    set(table ${PROJECT_SOURCE_DIR}/src/layers.txt)
    set_property(DIRECTORY APPEND PROPERTY CMAKE_CONFIGURE_DEPENDS ${table})
    file(STRINGS ${table} lines REGEX "^[a-z]+:")
    foreach(line IN LISTS lines)
        string(REGEX MATCHALL "[+]?[a-z]+" words ${line})
        list(POP_FRONT words folder)
        set(for_tests ${words})
        list(FILTER words EXCLUDE REGEX "[+]")
        list(FILTER for_tests INCLUDE REGEX "[+]")
        list(TRANSFORM for_tests REPLACE "[+]" "")
        foreach(lower IN LISTS words)
            list(APPEND for_tests ${for_tests_of_${lower}})
        endforeach()
        list(REMOVE_DUPLICATES for_tests)
        set(for_tests_of_${folder} ${for_tests})
        add_top_folder(${folder} "${words}" "${for_tests}")
    endforeach()
endfunction()

function(add_top_folder folder lower for_tests)
    file(GLOB_RECURSE sources CONFIGURE_DEPENDS ${PROJECT_SOURCE_DIR}/src/${folder}/*.cpp)
    set(tests ${sources})
    list(FILTER tests INCLUDE REGEX "_test[.]cpp$")
    list(FILTER sources EXCLUDE REGEX "(_test|/main)[.]cpp$")

    # A folder without sources is a library too.
    list(APPEND sources ${PROJECT_SOURCE_DIR}/cmake/empty.cpp)
    add_library(${folder} STATIC ${sources})
    target_include_directories(${folder} PUBLIC ${PROJECT_SOURCE_DIR}/src)
    target_link_libraries(${folder} PUBLIC PkgConfig::libraries Threads::Threads schemas)
    link_whole(${folder} PUBLIC "${lower}")
    use_precompiled_headers(${common_headers} ${folder} "${sources}")

    if(tests)
        add_test_program(${folder}_test "${tests}")
        # Folders for tests come first: they include this one, and the linker must meet each library once. One of them
        # may be this one itself.
        set(libraries ${for_tests} ${folder})
        list(REMOVE_DUPLICATES libraries)
        link_whole(${folder}_test PRIVATE "${libraries}")
    endif()
endfunction()

# Links all of our libraries' files. Classes are also created by name, and a linker that picks what is called would
# leave those out.
function(link_whole target scope libraries)
    foreach(library IN LISTS libraries)
        target_link_libraries(${target} ${scope} $<LINK_LIBRARY:WHOLE_ARCHIVE,${library}>)
    endforeach()
endfunction()
