#pragma once

#include "core/Names.h"
#include "engine/base/maths/Maths.h"
#include "engine/scene/SceneObject.h"
#include "gamedata/ShowItemData.h"

#include <string>
#include <vector>

namespace engine {
class Component;
}  // namespace engine

namespace QZ::Lumox {
class Response;
}  // namespace QZ::Lumox

namespace game {

/// Helpers for screens, especially for those that create their entries by copying a hidden object.
namespace ScreenParts {

/// Creates an active copy of the object.
SceneObject& AddCopy(const SceneObject& original, SceneObject& parent, std::string name);
SceneObject& AddCopyAt(const SceneObject& original, SceneObject& parent, std::string name, const Vec2& position);

/// Hides and destroys the objects, and empties the list.
void DestroyAll(std::vector<Ref<SceneObject>>& objects);

/// Shows the first `count` objects and hides the others.
void ShowFirst(const std::vector<Ref<SceneObject>>& objects, int64_t count);

void SetShown(const Component& part, bool isShown);

/// Creates items for a preview of possible drops. They have no amount.
std::vector<ShowItemData> ToDrops(const std::vector<std::string>& itemIds);

/// Opens a view and blocks input for half a second, so that a double tap doesn't open it twice.
void OpenGuarded(const std::string& viewname, const Value& param = {});
void BlockInput(float seconds);

/// A message box with a single button. An empty title hides the header.
void ShowNotice(const std::string& title, const std::string& text, const std::string& button);
/// Shows a refused request's error in such a box. A fatal error ends the session.
void ShowFailure(const QZ::Lumox::Response& response, const std::string& title, const std::string& button);

}  // namespace ScreenParts

}  // namespace game
