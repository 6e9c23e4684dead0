# What every file of ours is compiled with; optimisation and sanitizers are the presets' (CMakePresets.json).
set(CMAKE_CXX_STANDARD 20)
set(CMAKE_CXX_STANDARD_REQUIRED ON)
set(CMAKE_CXX_EXTENSIONS OFF)

# The game's rules fix the order of 32-bit float steps: the compiler must not fuse or reorder them.
add_compile_options(-ffp-contract=off)

# A server may send any number. Sums that overflow are errors under the sanitizers; players get a wrong number, and
# nothing worse.
# Warnings are errors there, too, but never for somebody who builds with another compiler or newer libraries.
if(CMAKE_CXX_FLAGS MATCHES "fsanitize")
    add_compile_options(-Werror)
else()
    add_compile_options(-fwrapv)
endif()

add_compile_options(-Wall -Wextra -Wsuggest-override -Wheader-hygiene -Wimplicit-fallthrough)
# Rule({.count = 2}) leaves the other fields at their defaults on purpose.
add_compile_options(-Wno-missing-field-initializers)

# libstdc++ 12 marks a function deprecated that its own std::stable_sort calls, and clang blames the caller.
add_compile_options(-Wno-deprecated-declarations)
add_compile_definitions(GLM_FORCE_CTOR_INIT)

if(FUZZ)
    add_compile_options(-fsanitize=fuzzer-no-link)
endif()

add_link_options(-fuse-ld=lld -Wl,--as-needed)

# Precompiled headers serve libraries and programs, so both must be compiled for shared libraries.
if(BUILD_SHARED_LIBS)
    add_compile_options(-fPIC)
endif()

# All work trees share one cache: paths are hashed relative to the tree, and the folder of the build not at all.
find_program(CCACHE ccache)
if(CCACHE)
    set(CMAKE_CXX_COMPILER_LAUNCHER env
        CCACHE_BASEDIR=${PROJECT_SOURCE_DIR} CCACHE_NOHASHDIR=1 CCACHE_DEPEND=1
        CCACHE_SLOPPINESS=pch_defines,time_macros ${CCACHE})
endif()

# Heavy headers that most files include are read once for each preset: a small file then compiles in half the time.
function(add_precompiled_headers name file)
    list(TRANSFORM ARGN PREPEND "SHELL:-include ")
    add_library(${name} OBJECT ${file})
    set_source_files_properties(${file} PROPERTIES LANGUAGE CXX)
    target_compile_options(${name} PRIVATE
        "SHELL:-x c++-header" "SHELL:-Xclang -fno-pch-timestamp" -fpch-instantiate-templates ${ARGN})
    set(${name} CMakeFiles/${name}.dir${file}.o PARENT_SCOPE)
endfunction()

function(use_precompiled_headers file target sources)
    target_compile_options(${target} PRIVATE "SHELL:-include-pch ${file}")
    set_property(SOURCE ${sources} APPEND PROPERTY OBJECT_DEPENDS ${PROJECT_BINARY_DIR}/${file})
endfunction()

set(common algorithm atomic cmath coroutine functional map memory optional set span string unordered_map variant vector)
add_precompiled_headers(common_headers /usr/include/glm/gtc/quaternion.hpp ${common})
add_precompiled_headers(test_headers /usr/include/gmock/gmock.h ${common} glm/gtc/quaternion.hpp)

# The layers above ui/ also get our own most used headers. A precompiled header records absolute paths, so it reaches
# them through the compiler's working folder: the result is the same in every work tree, and ccache can share it.
file(CREATE_LINK ${PROJECT_SOURCE_DIR}/src ${PROJECT_BINARY_DIR}/source SYMBOLIC)
set(game_common
    glm/gtc/quaternion.hpp content/texts/Localizer.h core/Names.h core/json/Dot.h core/runtime/Coroutines.h core/runtime/Debug.h
    engine/assets/Resources.h engine/base/Describe.h engine/base/text/Format.h engine/base/Global.h engine/base/text/Numbers.h
    engine/frame/Clock.h engine/scene/SceneObject.h engine/ui/controls/Button.h engine/ui/widgets/Label.h engine/ui/widgets/Panel.h
    engine/ui/widgets/Sprite.h service/Hub.h service/LumoxAPI.h shell/events/EventManager.h
    ui/framework/lists/DynamicGridScroll.h ui/framework/menus/GlobalMenuManager.h ui/framework/stack/UIController.h)
add_precompiled_headers(game_headers /usr/include/assert.h ${common} ${game_common})
add_precompiled_headers(game_test_headers /usr/include/gtest/gtest.h ${common} gmock/gmock.h ${game_common}
    engine/testing/UITest.h)
foreach(headers game_headers game_test_headers)
    target_compile_options(${headers} PRIVATE -I/proc/self/cwd/source)
endforeach()

# Paths in logs, failures and debug information start at the repository, wherever it lies.
add_compile_options(-ffile-prefix-map=${PROJECT_SOURCE_DIR}/=)
