#pragma once

#include "engine/assets/DataAsset.h"
#include "engine/assets/ObjectTemplate.h"

#include <memory>
#include <string>
#include <vector>

namespace engine {

/// A part of the game's world that is loaded by its name: the file "Levels/<name>", which is a template, or a data file
/// of this class that lists several.
class Level : public DataAsset {
    DESCRIBE(Level, DataAsset)
public:
    std::vector<Ref<ObjectTemplate>> objects;
};

enum class LevelMode {
    Single,   ///< destroys everything that isn't kept across levels
    Additive  ///< adds to what is there
};

/// A level on its way into the scene, for tasks to wait for.
class LevelLoad {
public:
    bool KeepWaiting() const { return state->progress < 1; }
    /// From 0 to 1. It also ends for a level that isn't there.
    float GetProgress() const { return state->progress; }
    /// Whether the level is in the scene; false while it loads.
    bool HasSucceeded() const { return state->hasSucceeded; }

private:
    friend LevelLoad LoadLevel(std::string name, LevelMode mode);
    struct State {
        float progress = 0;
        bool hasSucceeded = false;
    };
    static Task Run(std::string name, LevelMode mode, std::shared_ptr<State> state);

    std::shared_ptr<State> state = std::make_shared<State>();
};

/// Brings a level into the scene in a later frame. Nothing happens, but for an error line, when there is none of the
/// name.
LevelLoad LoadLevel(std::string name, LevelMode mode = LevelMode::Single);

}  // namespace engine
