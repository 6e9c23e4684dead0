#include "engine/window/Program.h"

#include <cstdio>

int main(int argc, char** argv) {
    const auto options = engine::ReadOptions(argc, argv);
    if (!options) return 2;
    std::puts("The client has no screens yet.");
    return engine::RunProgram(*options);
}
