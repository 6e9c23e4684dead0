#pragma once

#include "core/Names.h"
#include "engine/assets/DataAsset.h"
#include "engine/scene/Component.h"

#include <string>
#include <vector>

namespace game {

/// A level that can be played.
struct Scene {
    DESCRIBE_RECORD(Scene)

    std::string Name;
    std::string DisplayName;
    std::string Path;
};

class ScenesList : public DataAsset {
    DESCRIBE(ScenesList, DataAsset)
public:
    std::vector<Scene> Scenes;
};

/// Loads a level by its index in a list, for the event of a control. No screen has it, since a product must add a
/// ScenesList first.
class Navigator : public Component {
    DESCRIBE(Navigator, Component)
public:
    Ref<ScenesList> scenes;

    void NavigateTo(int level);
};

}  // namespace game
