# Every line of src/layers.txt is one library, and each of its folders has a test program. New files are found by
# themselves.

function(add_layers)
    set(table ${PROJECT_SOURCE_DIR}/src/layers.txt)
    set_property(DIRECTORY APPEND PROPERTY CMAKE_CONFIGURE_DEPENDS ${table})
    set(library_pch ${common_headers})
    set(test_pch ${test_headers})
    file(STRINGS ${table} lines REGEX "^[a-z][a-z/* ]*:")
    foreach(line IN LISTS lines)
        string(REGEX MATCH "(.*):(.*)" line ${line})
        separate_arguments(folders UNIX_COMMAND "${CMAKE_MATCH_1}")
        separate_arguments(lower UNIX_COMMAND "${CMAKE_MATCH_2}")
        list(GET folders -1 library)
        string(REPLACE "/*" "" library ${library})

        set(for_tests ${lower})
        list(FILTER lower EXCLUDE REGEX "[+]")
        list(FILTER for_tests INCLUDE REGEX "[+]")
        list(TRANSFORM for_tests REPLACE "[+]" "")
        foreach(other IN LISTS lower)
            list(APPEND for_tests ${for_tests_of_${other}})
        endforeach()
        set(for_tests_of_${library} ${for_tests})

        add_layer_library(${library} "${folders}" "${lower}")
        # Folders for tests come first: they include this one, and the linker must meet each library once. One of them
        # may be this one itself.
        set(libraries ${for_tests} ${library})
        list(REMOVE_DUPLICATES libraries)
        foreach(folder IN LISTS folders)
            add_folder_tests(${folder} "${libraries}")
        endforeach()

        if(library STREQUAL ui)
            set(library_pch ${game_headers})
            set(test_pch ${game_test_headers})
        endif()
    endforeach()
endfunction()

function(add_layer_library library folders lower)
    list(TRANSFORM folders REPLACE "^([a-z]+).*" "${PROJECT_SOURCE_DIR}/src/\\1/*.cpp" OUTPUT_VARIABLE patterns)
    file(GLOB_RECURSE sources CONFIGURE_DEPENDS ${patterns})
    list(FILTER sources EXCLUDE REGEX "(_test|/main)[.]cpp$")

    # A folder without sources is a library too.
    list(APPEND sources ${PROJECT_SOURCE_DIR}/cmake/empty.cpp)
    add_library(${library} ${sources})
    set_property(GLOBAL APPEND PROPERTY LAYERS ${library})
    target_include_directories(${library} PUBLIC ${PROJECT_SOURCE_DIR}/src)
    target_link_libraries(${library} PUBLIC PkgConfig::libraries Threads::Threads schemas)
    link_whole(${library} PUBLIC "${lower}")
    use_precompiled_headers(${library_pch} ${library} "${sources}")
endfunction()

# Adds a test program for each folder that the pattern ("core", "features/*") matches and that has tests.
function(add_folder_tests pattern libraries)
    set(root ${PROJECT_SOURCE_DIR}/src)
    file(GLOB folders CONFIGURE_DEPENDS RELATIVE ${root} ${root}/${pattern})
    foreach(folder IN LISTS folders)
        file(GLOB_RECURSE tests CONFIGURE_DEPENDS ${root}/${folder}/*_test.cpp)
        if(tests)
            string(REPLACE "/" "_" program ${folder}_test)
            add_test_program(${program} "${tests}" ${test_pch})
            link_whole(${program} PRIVATE "${libraries}")
        endif()
    endforeach()
endfunction()

# Links all of our libraries' files. Classes are also created by name, and a linker that picks what is called would
# leave those out: members of a static library as well as whole shared ones.
set(CMAKE_LINK_LIBRARY_USING_entirely_SUPPORTED TRUE)
if(BUILD_SHARED_LIBS)
    set(keep --no-as-needed)
else()
    set(keep --whole-archive)
endif()
set(CMAKE_LINK_LIBRARY_USING_entirely "LINKER:--push-state,${keep}" "<LINK_ITEM>" "LINKER:--pop-state")

function(link_whole target scope libraries)
    foreach(library IN LISTS libraries)
        target_link_libraries(${target} ${scope} $<LINK_LIBRARY:entirely,${library}>)
    endforeach()
endfunction()
