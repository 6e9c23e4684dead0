#include "engine/assets/Assets.h"
#include "engine/device/Folders.h"
#include "engine/window/Program.h"

#include <cstdio>

int main(int argc, char** argv) {
    const auto options = engine::ReadOptions(argc, argv);
    if (!options) return 2;
    engine::AddAssetFolder(engine::GetFolders().packaged);
    std::puts("The client has no screens yet.");
    return engine::RunProgram(*options);
}
