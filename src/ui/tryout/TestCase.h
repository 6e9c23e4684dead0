#pragma once

#include <string>
#include <vector>

/// The icons that the atlas test screen picks from.
namespace game::TestCase {

/// Resource paths of the small and the large icons.
std::vector<std::string> Texture64TestArray();
std::vector<std::string> Texture128TestArray();

/// So many different paths in random order, or all if there are fewer.
std::vector<std::string> GenerateRandomTexture64(size_t count);
std::vector<std::string> GenerateRandomTexture128(size_t count);

}  // namespace game::TestCase
