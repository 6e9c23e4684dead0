#pragma once

#include "characters/props/MeshClick.h"

#include <string>

namespace game {

/// A mesh that describes a campaign when it is clicked. Either button of its box only closes the box.
class DungeonClick : public MeshClick {
    DESCRIBE(DungeonClick, MeshClick)
public:
    std::string m_DungeonName = "Campaign_Test";

    void OnMeshClick(SceneObject& go) override;
};

}  // namespace game
