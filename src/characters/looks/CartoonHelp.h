#pragma once

#include "core/Names.h"
#include "engine/stage/looks/Material.h"
#include "engine/stage/looks/Renderer.h"

namespace game::CartoonHelp {

/// Sets the width of the toon outline on a model's own materials, including those of hidden parts.
inline void ScaleCartoonOutLine(const SceneObject& go, float outLineValue) {
    for (Renderer* renderer : go.GetAllBelow<Renderer>(Search::All)) {
        for (Material* material : renderer->GetMaterials()) {
            if (material) material->Set("_Outline", outLineValue);
        }
    }
}

}  // namespace game::CartoonHelp
