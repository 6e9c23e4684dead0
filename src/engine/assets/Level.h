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

/// A level that is being loaded. Tasks can wait for it.
class LevelLoad {
public:
    bool KeepWaiting() const { return state->progress < 1; }
    /// From 0 to 1. Also reaches 1 if the level doesn't exist.
    float GetProgress() const { return state->progress; }
    /// True if the level is in the scene; false while it loads.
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

/// Loads a level into the scene in a later frame. If it doesn't exist, an error is logged and the scene stays as it is.
LevelLoad LoadLevel(std::string name, LevelMode mode = LevelMode::Single);

}  // namespace engine
