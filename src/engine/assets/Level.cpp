/*
 * Loads a level in a task: it looks up the templates, waits another frame, clears the scene if
 * asked to, and adds copies of them. The task and the LevelLoad share a State, through which
 * progress and success are seen from outside.
 */
#include "engine/assets/Level.h"

#include "engine/assets/Resources.h"
#include "engine/base/Describe.h"
#include "engine/base/system/Log.h"
#include "engine/scene/World.h"

namespace engine {

DESCRIBE_MEMBERS(Level, objects)

namespace {

// A Level file comes before a single template of the same name. An empty result means there is
// nothing to load.
std::vector<Ref<ObjectTemplate>> FindObjects(const std::string& name) {
    const std::string path = "Levels/" + name;
    if (auto* level = static_cast<Level*>(FindAsset(path, Level::StaticClass()))) return level->objects;
    auto* single = static_cast<ObjectTemplate*>(FindAsset(path, ObjectTemplate::StaticClass()));
    return single ? std::vector<Ref<ObjectTemplate>>{single} : std::vector<Ref<ObjectTemplate>>();
}

/// All objects are there, under their own names, before the first of their hooks runs.
void AddToScene(const std::vector<Ref<ObjectTemplate>>& templates) {
    SceneObject& outside = SceneObject::CreateTemplate("level");
    for (const auto& original : templates) {
        if (original) Clone(original->GetRoot(), &outside).SetName(original->GetRoot().GetName());
    }
    // A copy, since SetParent takes children away from outside. The Refs matter too: a hook may
    // destroy objects that are still to be moved.
    const std::vector<Ref<SceneObject>> objects(outside.GetChildren().begin(), outside.GetChildren().end());
    for (const auto& object : objects) {
        if (object) object->SetParent(nullptr, false);
    }
    delete &outside;
}

}  // namespace

Task LevelLoad::Run(std::string name, LevelMode mode, std::shared_ptr<State> state) {
    co_await NextFrame();
    const auto objects = FindObjects(name);
    if (objects.empty()) {
        LogError("There is no level \"" + name + "\": the scene stays as it is");
    } else {
        state->progress = 0.5f;
        co_await NextFrame();
        Guarded("level " + name, [&] {
            // The templates are found before this, so an unknown level never clears the scene.
            if (mode == LevelMode::Single) World::Get().Clear();
            AddToScene(objects);
            // Set as the last step, so that an exception on the way leaves it false.
            state->hasSucceeded = true;
        });
    }
    // Reached with or without a level, so that waiting tasks go on.
    state->progress = 1;
}

LevelLoad LoadLevel(std::string name, LevelMode mode) {
    LevelLoad load;
    StartTask(LevelLoad::Run(std::move(name), mode, load.state));
    return load;
}

}  // namespace engine
