# What every file of ours is compiled with; optimisation and sanitizers are the presets' (CMakePresets.json).
set(CMAKE_CXX_STANDARD 20)
set(CMAKE_CXX_STANDARD_REQUIRED ON)
set(CMAKE_CXX_EXTENSIONS OFF)

# The game's rules fix the order of 32-bit float steps: the compiler must not fuse or reorder them.
add_compile_options(-ffp-contract=off)

add_compile_options(-Wall -Wextra -Werror -Wsuggest-override -Wheader-hygiene -Wimplicit-fallthrough)
# Rule({.count = 2}) leaves the other fields at their defaults on purpose.
add_compile_options(-Wno-missing-field-initializers)

# libstdc++ 12 marks a function deprecated that its own std::stable_sort calls, and clang blames the caller.
add_compile_options(-Wno-deprecated-declarations)
add_compile_definitions(GLM_FORCE_CTOR_INIT)

# Paths in logs, failures and debug information start at the repository, wherever it lies.
add_compile_options(-ffile-prefix-map=${PROJECT_SOURCE_DIR}/=)

add_link_options(-fuse-ld=lld -Wl,--as-needed)

# All work trees share one cache: paths are hashed relative to the tree, and the folder of the build not at all.
find_program(CCACHE ccache)
if(CCACHE)
    set(CMAKE_CXX_COMPILER_LAUNCHER
        ${CMAKE_COMMAND} -E env CCACHE_BASEDIR=${PROJECT_SOURCE_DIR} CCACHE_NOHASHDIR=1 ${CCACHE})
endif()
