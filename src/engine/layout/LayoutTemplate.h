#pragma once

#include "engine/assets/ObjectTemplate.h"
#include "engine/layout/LayoutFile.h"

namespace engine {

/// A template from a ".layout" file: an indented outline of the kit's parts. docs/screens.md has the format.
class LayoutTemplate : public ObjectTemplate {
    DESCRIBE(LayoutTemplate, ObjectTemplate)
public:
    /// The first line of the view's layout file, for a layout that includes it; null when it has none.
    static const LayoutLine* FindRootLine(const std::string& viewName);

protected:
    void OnLoaded(AssetFile& file) override;
};

}  // namespace engine
