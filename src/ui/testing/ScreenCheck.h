#pragma once

#include "core/Names.h"
#include "engine/scene/SceneObject.h"

#include <string>
#include <vector>

namespace game {

/// The shown view of this name or class; null when there is none.
SceneObject* FindShownView(const std::string& name);

/// The shown objects of a view that answer a finger. Of a list, only the first cells count.
std::vector<SceneObject*> FindControls(const SceneObject& view);
/// The path by which a test finds an object below a view.
std::string GetPathInView(const SceneObject& view, const SceneObject& object);

/// Something that answers a finger, and can be reached by one.
struct ReachableControl {
    /// From the root of the scene.
    std::string path;
    /// In pixels.
    Vec2 place{0};
    bool isInput = false;
};
/// The reachable controls of all shown views.
std::vector<ReachableControl> FindReachableControls();

/// What a player must not see, one sentence a fault: names of fields, ids, texts that are too small to read, and
/// texts or controls that lie off the screen or under another control.
std::vector<std::string> FindFaults(const SceneObject& view);
/// The practice server's complaint about a missing answer, if any screen shows one.
std::string FindPracticeComplaint();

}  // namespace game
