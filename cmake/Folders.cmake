# Every line of src/layers.txt is one library with a test program. New files are found by themselves.

function(add_layers)
    set(table ${PROJECT_SOURCE_DIR}/src/layers.txt)
    set_property(DIRECTORY APPEND PROPERTY CMAKE_CONFIGURE_DEPENDS ${table})
    set(library_pch ${common_headers})
    set(test_pch ${test_headers})
    file(STRINGS ${table} lines REGEX "^[a-z]")
    foreach(line IN LISTS lines)
        string(REGEX MATCH "([^:]+):(.*)" line ${line})
        set(pattern ${CMAKE_MATCH_1})
        separate_arguments(lower UNIX_COMMAND "${CMAKE_MATCH_2}")
        # "dungeon/*" is one library, with a test program for each folder inside.
        string(REPLACE "/*" "" folder ${pattern})
        string(REPLACE "/" "_" library ${folder})
        string(REPLACE "/" "_" lower "${lower}")

        set(for_tests ${lower})
        list(FILTER lower EXCLUDE REGEX "[+]")
        list(FILTER for_tests INCLUDE REGEX "[+]")
        list(TRANSFORM for_tests REPLACE "[+]" "")

        add_layer_library(${library} ${folder} "${lower}")
        # The practice server serves the tests of all folders above service/, which are those that come after it.
        if(TARGET practice)
            list(APPEND for_tests practice)
        endif()
        # What only the tests need comes first: it may include this library, and the linker must meet each one once.
        set(libraries ${for_tests} ${library})
        list(REMOVE_DUPLICATES libraries)
        if(folder MATCHES "^(scenes|mining|features/.*)$")
            list(APPEND features ${folder})
            # Only the highest: the linker must meet each library once, and these bring all others.
            list(REMOVE_ITEM game ${lower})
            list(APPEND game ${library})
        else()
            if(folder STREQUAL app)
                require_all_features("${game}" "${lower}")
            endif()
            add_folder_tests(${pattern} "${libraries}")
        endif()

        if(library STREQUAL ui)
            set(library_pch ${game_headers})
            set(test_pch ${game_test_headers})
        endif()
    endforeach()

    # The game's screens open one another by name, also upwards, so the tests of one feature have them all.
    foreach(folder IN LISTS features)
        add_folder_tests(${folder} "practice;${game}")
    endforeach()
endfunction()

# The program has only the features that the line of app names, or that those include.
function(require_all_features highest named)
    list(REMOVE_ITEM highest ${named})
    if(highest)
        string(REPLACE "features_" "features/" highest "${highest}")
        message(FATAL_ERROR "The program lacks ${highest}: name it in the line of app in src/layers.txt")
    endif()
endfunction()

function(add_layer_library library folder lower)
    file(GLOB_RECURSE sources CONFIGURE_DEPENDS ${PROJECT_SOURCE_DIR}/src/${folder}/*.cpp)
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

# Adds a test program for each folder that the pattern ("core", "dungeon/*") matches and that has tests.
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
