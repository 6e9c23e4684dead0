/*
 * Helpers for scene objects, the main camera, lighting, button sprites and text. They act on the
 * current world or on what they are given; the one state they keep is the pending switch-off of
 * the camera. Lookups that find nothing give null, and the functions that build on them then leave
 * the missing part alone.
 */
#include "shell/util/objects/GameUtils.h"

#include "core/runtime/Coroutines.h"
#include "core/util/ObjectTrees.h"
#include "engine/base/CopyMap.h"
#include "engine/base/Global.h"
#include "engine/base/text/Format.h"
#include "engine/base/text/Text.h"
#include "engine/base/text/Utf16.h"
#include "engine/scene/World.h"
#include "engine/stage/cameras/Camera.h"
#include "engine/stage/looks/Light.h"
#include "engine/stage/looks/Material.h"
#include "engine/stage/looks/Renderer.h"
#include "engine/stage/looks/Rendering.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/text/Clusters.h"
#include "engine/ui/widgets/Sprite.h"
#include "shell/pools/ObjectManager.h"
#include "shell/settings/GameVars.h"

namespace game::GameUtils {

/// The pending task that switches the main camera off.
static Global<TaskHandle> switchOff;

SceneObject* SearchHierarchyForBone(SceneObject* root, std::string_view name, bool ignoreDisabled) {
    if (!root || name.empty()) return nullptr;
    if (root->GetName() == name) return root;
    std::vector<SceneObject*> objects{root};
    // The list is also the queue, so objects nearer to the root are searched first. It grows
    // during the loop, which is why it is read by index: an insertion can invalidate iterators.
    for (size_t i = 0; i < objects.size(); ++i) {
        SceneObject* found = objects[i]->FindPath(name);
        // An inactive match doesn't end the search if disabled objects are ignored.
        if (found && (!ignoreDisabled || found->IsActiveInTree())) return found;
        const auto children = objects[i]->GetChildren();
        objects.insert(objects.end(), children.begin(), children.end());
    }
    return nullptr;
}

SceneObject& InstantiateEx(const SceneObject& prefab, SceneObject* parent, std::string name) {
    SceneObject& copy = Clone(prefab, parent);
    copy.SetName(std::move(name));
    // The copy is active even if the prefab isn't.
    copy.SetActive(true);
    return copy;
}

SceneObject* InstantiateThroughObjectManager(SceneObject& prefab, const Vec3& position, const Quat& rotation) {
    // Poolable prefabs are served by the ObjectManager, and others get a new copy.
    if (ObjectManager::IsPoolable(&prefab)) return ObjectManager::GetNext(prefab, position, rotation);
    SceneObject& copy = Clone(prefab);
    copy.SetPosition(position);
    copy.SetRotation(rotation);
    return &copy;
}

Component& AddComponent(SceneObject& object, const Component& original) {
    // Adding the exact class of the original lets GetCopyOf pass its class check.
    Component& copy = object.Add(original.GetClass());
    GetCopyOf(copy, original);
    return copy;
}

bool GetCopyOf(Component& target, const Component& source) {
    // The fields are located by the class of the source, so the target must have exactly that
    // class; a derived one is refused as well.
    if (&target.GetClass() != &source.GetClass()) return false;
    for (const Field& field : source.GetClass().fields) {
        field.type->copy(field.address(&target), field.address(const_cast<Component*>(&source)), CopyMap());
    }
    return true;
}

void DestroyHierarchy() {
    for (SceneObject* root : World::Get().GetRoots()) Destroy(root);
}

// Tries the registered main camera, then the tag, then the object's name.
Camera* GetMainCamera() {
    if (Camera* main = Camera::GetMain()) return main;
    for (Camera* camera : World::Get().GetAll<Camera>()) {
        if (camera->GetSceneObject().GetTag() == "MainCamera") return camera;
    }
    SceneObject* object = SceneObject::FindInScene("Main Camera");
    return object ? object->Get<Camera>() : nullptr;
}

void SetMainCameraActive(bool active) {
    // Must come first: a switch-off that is still pending would otherwise disable a camera that
    // has just been activated. A second call with false starts the wait again.
    QZ::Coroutines::ClearTimeout(*switchOff);
    Camera* camera = GetMainCamera();
    if (!camera) return;
    if (active) camera->SetEnabled(true);
    else *switchOff = QZ::Coroutines::SetTimeout({camera, [camera] { camera->SetEnabled(false); }}, 100);
}

void SetDefaultLighting() {
    // The ambient light is set even if the scene has no main light.
    GetRendering().ambientLight = GameVars::GlobalAmbient;
    SceneObject* object = SceneObject::FindInScene("Main Light");
    Light* light = object ? object->Get<Light>() : nullptr;
    if (!light) return;
    object->SetPosition(GameVars::MainLightPosition);
    object->SetRotation(GameVars::MainLightRotation);
    light->intensity = GameVars::MainLightIntensity;
    light->colour = GameVars::MainLightColor;
}

void SetShaderDefaults() {
    GetRendering().shaderValues.Set("_FogColor", Colour(1, 1, 1, 0));
}

void SetShaderRecursive(SceneObject& root, std::string_view shaderName) {
    for (Renderer* renderer : root.GetAllBelow<Renderer>(Search::All)) {
        if (Material* material = renderer->GetMaterial()) material->shaderName = shaderName;
    }
}

// Either pointer may be null. For the name Button_Square_Blue, the normal state shows
// Button_Square_Blue_Up, and hovering or pressing shows Button_Square_Blue_Down.
static void ShowSprites(ImageButton* button, Sprite* sprite, const std::string& name) {
    if (sprite) sprite->SetSpriteName(name + "_Up");
    if (!button) return;
    button->hoverSprite = button->pressedSprite = name + "_Down";
    button->SetNormalSprite(name + "_Up");
}

void UpdateImageButtonSprite(SceneObject& object, std::string_view colour) {
    ShowSprites(object.Get<ImageButton>(), object.Get<Sprite>(), Format("Button_Square_{0}", colour));
}

void ChangeBtnSprite(ImageButton& button, std::string_view keyword) {
    ShowSprites(&button, QZ::Util::FindComponent<Sprite>(&button.GetSceneObject()), Format("Button_{0}", keyword));
}

// Counts columns, where Latin letters and half-width katakana take one and wide characters such as
// Chinese ones take two. Tabs and line breaks take none. An "a" followed by a Chinese character
// gives 3.
int32_t GetStringWidth(std::string_view text) {
    int32_t width = 0;
    for (const char16_t c : ToUtf16(text)) {
        const bool isNarrow = (c >= 32 && c < 8192) || (c >= 0xFF61 && c <= 0xFF9F);
        if (c >= 26) width += isNarrow ? 1 : 2;
    }
    return width;
}

std::string LineFeed(std::string_view text) {
    const std::u16string characters = ToUtf16(Trim(text));
    std::u16string lines;
    for (size_t i = 0; i < characters.size(); ++i) {
        // Puts each character on its own line, so "abc" becomes three lines. What JoinsPrevious
        // ties to the character before gets no break, or it would be torn apart.
        if (i > 0 && !JoinsPrevious(characters, i)) lines += u'\n';
        lines += characters[i];
    }
    return ToUtf8(lines);
}

std::string ConvertToFriendlyName(std::string_view codeName) {
    std::string name = ToUpper(codeName.substr(0, 1));
    // The minimum keeps an empty name from throwing, as substr does when it starts beyond the end.
    // "maxHealth" becomes "Max Health", but capitals in a row are split too: "UIScale" becomes "U
    // I Scale".
    for (const char c : codeName.substr(std::min<size_t>(codeName.size(), 1))) {
        if (c >= 'A' && c <= 'Z') name += ' ';
        name += c;
    }
    return name;
}

std::string FormatBytes(int64_t count) {
    if (count <= 0) return "0 Bytes";
    struct Unit {
        int64_t bytes;
        std::string_view name;
    };
    for (const Unit& unit : {Unit{1 << 30, "GB"}, Unit{1 << 20, "MB"}, Unit{1 << 10, "KB"}}) {
        // The largest unit that the count exceeds wins, so the order matters. A count equal to a
        // unit stays in the smaller one: 1024 gives "1024 Bytes", while 1536 is 1.5 KB.
        if (count > unit.bytes) return Format("{0:##.##} {1}", static_cast<double>(count) / unit.bytes, unit.name);
    }
    return Format("{0} Bytes", count);
}

}  // namespace game::GameUtils
