#pragma once

#include "core/Names.h"
#include "engine/base/Enum.h"
#include "engine/base/maths/Random.h"
#include "engine/scene/SceneObject.h"

#include <algorithm>
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

namespace engine {
class Camera;
class ImageButton;
}  // namespace engine

/// Small helpers that all of the game shares. QZ::Util has more for trees of scene objects.
namespace game::GameUtils {

/// The nearest object at this name or path, level by level; the root itself comes first. With ignoreDisabled, what lies
/// below the root must be active.
SceneObject* SearchHierarchyForBone(SceneObject* root, std::string_view name, bool ignoreDisabled = false);

/// An active copy with the template's local position, rotation and scale.
SceneObject& InstantiateEx(const SceneObject& prefab, SceneObject* parent, std::string name = "Clone");
/// Copies the component's object, and returns the copy's component.
template <std::derived_from<Component> T>
T& InstantiateEx(const T& prefab, SceneObject* parent, std::string name = "Clone") {
    return *InstantiateEx(prefab.GetSceneObject(), parent, std::move(name)).template Get<T>();
}
/// A copy from the pools when the template can be pooled, or else a new one.
SceneObject* InstantiateThroughObjectManager(SceneObject& prefab, const Vec3& position, const Quat& rotation);

/// Adds a component of the same class and copies the described fields of that class, but not those of its bases.
Component& AddComponent(SceneObject& object, const Component& original);
/// Copies the same fields. False if the two are of different classes.
bool GetCopyOf(Component& target, const Component& source);

void DestroyHierarchy();

/// The camera that shows the world, even when it is off. Null when the scene has none.
Camera* GetMainCamera();
/// Switches the main camera on at once, or off after a short delay. A call with true cancels that delay, since the next
/// screen may need the camera.
void SetMainCameraActive(bool active);

// The render settings that a level starts with: the light of its object "Main Light", the ambient light, and the global
// shader values.

void SetDefaultLighting();
void SetShaderDefaults();

/// Sets the shader of all renderers on and below the object.
void SetShaderRecursive(SceneObject& root, std::string_view shaderName);

/// Show the pictures "Button_Square_Green_Up" and "Button_Square_Green_Down", or "Button_Close_Up" and so on.
void UpdateImageButtonSprite(SceneObject& object, std::string_view colour);
void ChangeBtnSprite(ImageButton& button, std::string_view keyword);

/// The width of a text in cells: one for a Latin letter, two for a Chinese character. The length limits of names count
/// these.
int32_t GetStringWidth(std::string_view text);
/// The text from top to bottom: each character on a line of its own.
std::string LineFeed(std::string_view text);
/// "Fire Ball Damage" from "fireBallDamage".
std::string ConvertToFriendlyName(std::string_view codeName);
/// "1.5 KB"
std::string FormatBytes(int64_t count);

/// Removes an item at once by moving the last one to its place. Nothing when there is none at the index.
template <class T>
void FastRemoveAt(std::vector<T>& list, size_t index) {
    if (index >= list.size()) return;
    if (index + 1 < list.size()) list[index] = std::move(list.back());
    list.pop_back();
}
/// The same with the first item that equals this one. False when there is none.
template <class T>
bool FastRemove(std::vector<T>& list, const T& item) {
    const auto found = std::ranges::find(list, item);
    if (found == list.end()) return false;
    FastRemoveAt(list, static_cast<size_t>(found - list.begin()));
    return true;
}

/// A random value, without the lowest ones up to the offset.
template <NamedEnum E>
E GetRandomEnum(int32_t offset = 0) {
    auto members = NamesOf(E()).Members();
    std::ranges::sort(members, {}, &EnumNames::Member::value);
    return static_cast<E>(members.at(GetRandom().Range(offset, static_cast<int32_t>(members.size()))).value);
}

}  // namespace game::GameUtils
