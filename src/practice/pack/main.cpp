#include "engine/base/system/Files.h"
#include "practice/PackBundles.h"

#include <iostream>

/// Packs a folder of bundles for an update server, or for the delivery with the program.
int main(int argc, char** argv) {
    if (argc != 3) {
        std::cerr << "Usage: " << argv[0] << " SOURCE-FOLDER TARGET-FOLDER\n";
        return 2;
    }
    try {
        for (const auto& [name, bytes] : practice::PackBundles(argv[1])) {
            const auto file = std::filesystem::path(argv[2]) / name;
            if (!engine::WriteFile(file, bytes)) throw std::runtime_error("can't write " + file.string());
            std::cout << file.string() << ": " << bytes.size() << " bytes\n";
        }
    } catch (const std::exception& error) {
        std::cerr << error.what() << "\n";
        return 1;
    }
}
