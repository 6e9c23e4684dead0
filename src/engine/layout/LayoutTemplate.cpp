/*
 * Serves layout files in two ways: as templates whose objects are built on loading, and as bare
 * first lines for layouts that include them. Including a layout only parses its text.
 */
#include "engine/layout/LayoutTemplate.h"

#include "engine/assets/AssetReader.h"
#include "engine/assets/AssetSource.h"
#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "engine/base/system/Log.h"
#include "engine/layout/LayoutBuilder.h"

#include <map>

namespace engine {

DESCRIBE_MEMBERS(LayoutTemplate)

static const AssetReader layouts({".layout"}, [](AssetFile&) -> std::unique_ptr<ObjectTemplate> {
    return std::make_unique<LayoutTemplate>();
});

const LayoutLine* LayoutTemplate::FindRootLine(const std::string& viewName) {
    // Loading the template would also make its objects, which are needed only when the view opens by itself.
    static Global<std::map<std::string, std::vector<LayoutLine>>> included;
    // The entry is made even when no layout is found, so a name that is only a class is read once
    // and gives null from then on.
    const auto [layout, isNew] = included->try_emplace(viewName);
    const auto file = isNew ? ReadView(viewName) : std::nullopt;
    if (file && file->path.ends_with(".layout")) layout->second = ParseLayoutFile(file->path, file->bytes);
    return layout->second.empty() ? nullptr : &layout->second.front();
}

void LayoutTemplate::OnLoaded(AssetFile& file) {
    std::vector<LayoutLine> lines = ParseLayoutFile(file.path, file.bytes);
    if (lines.size() != 1) LogError(file.path + ": expected one first line, with all others indented below it");
    // An empty file gets a line without words, so there is still a root to build. The nodes point
    // into these lines, which therefore have to live until BuildLayout returns.
    if (lines.empty()) lines.push_back({.place = file.path});
    SetRoot(BuildLayout(ExpandLayout(lines.front(), GetName()), GetName(), file.path, &file.source));
}

}  // namespace engine
