#pragma once

#include "core/Names.h"
#include "engine/base/Enum.h"
#include "engine/base/Random.h"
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

/// An active copy that stands to its parent as the template does to its own.
SceneObject& InstantiateEx(const SceneObject& prefab, SceneObject* parent, std::string name = "Clone");
/// The component of such a copy.
template <std::derived_from<Component> T>
T& InstantiateEx(const T& prefab, SceneObject* parent, std::string name = "Clone") {
    return *InstantiateEx(prefab.GetSceneObject(), parent, std::move(name)).template Get<T>();
}
/// A copy from the pools when the template can be pooled, or else a new one.
SceneObject* InstantiateThroughObjectManager(SceneObject& prefab, const Vec3& position, const Quat& rotation);

/// Gives the object a component like this one, with all that its class says itself; what its bases say isn't copied.
Component& AddComponent(SceneObject& object, const Component& original);
/// False when the two are of different classes.
bool GetCopyOf(Component& target, const Component& source);

void DestroyHierarchy();

/// The camera that shows the world, even when it is off. Null when the scene has none.
Camera* GetMainCamera();
/// Switches it on at once, or off after a short delay, which a call with true cancels: the next screen may need it.
void SetMainCameraActive(bool active);

// The render settings that a level starts with: the light of its object "Main Light", the ambient light, and the global
// shader values.

void SetDefaultLighting();
void SetShaderDefaults();

/// For the renderers of the object and all below it.
void SetShaderRecursive(SceneObject& root, std::string_view shaderName);

/// Show the pictures "Button_Square_Green_Up" and "Button_Square_Green_Down", or "Button_Close_Up" and so on.
void UpdateImageButtonSprite(SceneObject& object, std::string_view colour);
void ChangeBtnSprite(ImageButton& button, std::string_view keyword);

/// As many cells as the text takes in print: one for a Latin letter, two for a Chinese character. The lengths of names
/// are limited by it.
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

/// One of the values, without the lowest ones up to the offset.
template <NamedEnum E>
E GetRandomEnum(int32_t offset = 0) {
    auto members = NamesOf(E()).Members();
    std::ranges::sort(members, {}, &EnumNames::Member::value);
    return static_cast<E>(members.at(GetRandom().Range(offset, static_cast<int32_t>(members.size()))).value);
}

}  // namespace game::GameUtils
