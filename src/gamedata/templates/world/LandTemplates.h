#pragma once

#include "core/Names.h"
#include "engine/base/Object.h"
#include "engine/base/maths/Maths.h"

#include <string>

namespace VQ::DataCache {
struct Mainland;
}

namespace engine {
class ParticleSystem;
}

namespace game {

/// A land that players walk around in.
struct MainLandTemplate {
    std::string mainland_name;
    std::string display_name;
    /// The position at which players start.
    std::string born_locator;
    /// The scene of its battles.
    std::string combat_map;
    /// "locator:dialogue,…"
    std::string trigger_dialogue;
    /// "locator:land:(x,y,z);…", see SceneTemplateManager::GetSceneTransferPoints.
    std::string transfer_points;
};

/// Something in a scene that happens when the player comes near.
struct TriggerEntry {
    std::string locator;
};

/// A portal.
struct TransferTriggerEntry : TriggerEntry {
    /// The land behind it, and where the player arrives there.
    std::string name;
    Vec3 pos;
    /// The effect that marks the portal; null until the scene has created it.
    Ref<ParticleSystem> particle;
};

MainLandTemplate ParseMainLand(const VQ::DataCache::Mainland& row);

}  // namespace game
