/*
 * Loads the packaged build.json into one shared table and looks up required texts in it by path.
 */
#include "core/BuildConfig.h"

#include "core/json/Dot.h"
#include "core/json/JSON.h"
#include "engine/base/Global.h"
#include "engine/base/system/Files.h"
#include "engine/device/Folders.h"

#include <stdexcept>

namespace QZ {

namespace {

struct BuildConfig {
    BuildConfig() {
        const auto text = ReadFile(GetFolders().packaged / "build.json");
        // Without the file the table stays empty, and the error comes only when a value is
        // required.
        if (text) values = Dot::Object("", JSON::Parse(*text), values);
    }
    Table values;
};

Global<BuildConfig> config;

}  // namespace

Table& GetBuildConfig() {
    return config->values;
}

std::string RequireBuildConfig(std::string_view path) {
    std::string text = Dot::String(path, GetBuildConfig(), "");
    // An empty text in the file counts as missing too.
    if (text.empty()) throw std::runtime_error("build.json lacks " + std::string(path));
    return text;
}

}  // namespace QZ
