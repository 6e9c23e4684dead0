#include "engine/scene/Layers.h"

namespace game {

/// The layers of the game's scenes. The engine itself names layer 0, "Default".
static const engine::LayerName names[] = {
    {1, "TransparentFX"},
    {2, "TransparentUI3D"},
    {3, "UI"},
    {4, "UI3D"},
    {5, "NewUI"},
    {6, "Front"},
    {7, "ParticleFX"},
    {8, "Ground"},
    {9, "Obstacle"},
    {10, "Warp"},
    {11, "Player"},
    {12, "Enemy"},
    {13, "PlanarReflectionOnly"},
    {14, "Interactable"},
    // Objects on layers from 24 on don't block the line of sight.
    {24, "Interactive"},
};

}  // namespace game
