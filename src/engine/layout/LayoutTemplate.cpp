#include "engine/layout/LayoutTemplate.h"

#include "engine/assets/AssetReader.h"
#include "engine/assets/Resources.h"
#include "engine/base/Describe.h"
#include "engine/base/system/Log.h"
#include "engine/layout/LayoutBuilder.h"

namespace engine {

DESCRIBE_MEMBERS(LayoutTemplate)

static const AssetReader layouts({".layout"}, [](AssetFile&) -> std::unique_ptr<ObjectTemplate> {
    return std::make_unique<LayoutTemplate>();
});

const LayoutLine* LayoutTemplate::FindRootLine(std::string_view viewName) {
    const auto* layout = dynamic_cast<LayoutTemplate*>(FindView(viewName, ObjectTemplate::StaticClass()));
    return layout && !layout->lines.empty() ? &layout->lines.front() : nullptr;
}

void LayoutTemplate::OnLoaded(AssetFile& file) {
    lines = ParseLayoutFile(file.path, file.bytes);
    if (lines.size() != 1) LogError(file.path + ": expected one first line, with all others indented below it");
    if (lines.empty()) lines.push_back({.place = file.path});
    SetRoot(BuildLayout(ExpandLayout(lines.front(), GetName()), GetName(), file.path, &file.source));
}

}  // namespace engine
