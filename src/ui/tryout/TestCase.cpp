#include "ui/tryout/TestCase.h"

#include "engine/base/maths/Random.h"
#include "engine/base/text/Format.h"

#include <algorithm>

namespace game::TestCase {

static std::vector<std::string> ListIcons(std::string_view folder, int count, int first, int last) {
    std::vector<std::string> paths;
    for (int i = 0; i < count; ++i) {
        paths.push_back(
            engine::Format("DynamicAtlases/Icons/{0}/Icon{1}", folder, first + i * (last - first) / (count - 1)));
    }
    return paths;
}

static std::vector<std::string> Pick(std::vector<std::string> paths, size_t count) {
    std::shuffle(paths.begin(), paths.end(), engine::GetRandom());
    paths.resize(std::min(count, paths.size()));
    return paths;
}

std::vector<std::string> Texture64TestArray() {
    return ListIcons("SD", 255, 1, 521);
}

std::vector<std::string> Texture128TestArray() {
    return ListIcons("HD", 70, 6, 459);
}

std::vector<std::string> GenerateRandomTexture64(size_t count) {
    return Pick(Texture64TestArray(), count);
}

std::vector<std::string> GenerateRandomTexture128(size_t count) {
    return Pick(Texture128TestArray(), count);
}

}  // namespace game::TestCase
