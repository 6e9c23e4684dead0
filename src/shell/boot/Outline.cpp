/*
 * Outlines one object at a time by appending a shared material to the renderers below it, and
 * gives characters silhouettes by cloning their skinned meshes with another material. Target,
 * colour and outline material live in one global, so a new target first takes the material off the
 * old one, and a new colour shows on all renderers that use the shared material.
 */
#include "shell/boot/Outline.h"

#include "engine/assets/Resources.h"
#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "engine/scene/Layers.h"
#include "engine/stage/looks/Material.h"
#include "engine/stage/looks/Renderer.h"

#include <algorithm>

namespace game {

DESCRIBE_MEMBERS(OutlineShaderSettings, OutlineType, OutlineWidth, OutlineColor)
DESCRIBE_MEMBERS(OutlineStyle, material, OutlineSettings)

namespace {

struct Outline {
    Ref<SceneObject> target;
    eOutlineColor colour = eOutlineColor::None;
    // Must be declared before the material, which is copied from it, as members are initialised in
    // the order of their declaration.
    const Ref<OutlineStyle> style = LoadAsset<OutlineStyle>("Outline");
    /// All renderers that are outlined share it.
    const Ref<Material> material = &style->material->Copy("Outline");
};
Global<Outline> outline;

// Names the copies and is also the mark by which a later call finds them.
constexpr const char* kSilhouette = " (Silhouette)";

// Looking at the last material is enough, because the outline is appended at the end and taken off
// there.
bool IsOutlined(const Renderer& renderer) {
    const auto& materials = renderer.sharedMaterials;
    if (materials.empty() || !materials.back()) return false;
    // Dimming a character gives its renderers their own copies of the material.
    return materials.back() == outline->material || materials.back()->GetName() == "Outline (Instance)";
}

bool IsOnLayer(const Renderer& renderer, std::initializer_list<std::string_view> layers) {
    // The shift comes before the &: on layer 5, a mask of 32 gives 1.
    return GetLayerMask(layers) >> renderer.GetSceneObject().GetLayer() & 1;
}

}  // namespace

void SetOutlineTarget(SceneObject* target, eOutlineColor colour) {
    Ref<SceneObject>& current = outline->target;
    // For the same target the colour is ignored too; SetOutlineColor changes it.
    if (current.Get() == target) return;
    if (current) {
        for (Renderer* renderer : current->GetAllBelow<Renderer>(Search::All)) {
            if (IsOutlined(*renderer)) renderer->sharedMaterials.pop_back();
        }
    }
    current = target;
    if (!target) return;
    for (Renderer* renderer : target->GetAllBelow<Renderer>(Search::All)) {
        // A renderer that already has the outline must not get it twice, since one is removed
        // later.
        if (IsOutlined(*renderer) || IsOnLayer(*renderer, {"TransparentFX"})) continue;
        renderer->sharedMaterials.push_back(outline->material);
        SetOutlineColor(colour);
    }
}

SceneObject* GetOutlineTarget() {
    return outline->target.Get();
}

eOutlineColor GetOutlineColor() {
    return outline->colour;
}

void SetOutlineColor(eOutlineColor colour) {
    const auto& settings = outline->style->OutlineSettings;
    if (colour == outline->colour || settings.empty()) return;
    outline->colour = colour;
    const auto found = std::ranges::find(settings, colour, &OutlineShaderSettings::OutlineType);
    // A colour without settings of its own gets the first ones.
    const OutlineShaderSettings& chosen = found == settings.end() ? settings.front() : *found;
    outline->material->Set("_OutlineColor", chosen.OutlineColor);
    outline->material->Set("_Outline", chosen.OutlineWidth);
}

void SetHideColorTarget(SceneObject* target) {
    if (!target) return;
    const Ref<Material> shape = LoadAsset<Material>("Materials/HideColor");
    for (auto* skin : target->GetAllBelow<SkinnedMeshRenderer>(Search::All)) {
        // Silhouettes of an earlier call may show meshes that the character no longer has.
        // They are found by name, since tinting a character replaces their material by a copy.
        if (skin->GetName().ends_with(kSilhouette)) Destroy(&skin->GetSceneObject());
    }
    for (auto* skin : target->GetAllBelow<SkinnedMeshRenderer>(Search::All)) {
        if (IsOnLayer(*skin, {"TransparentFX", "TransparentUI3D", "UI3D", "UI"})) continue;
        SceneObject& object = skin->GetSceneObject();
        SceneObject& copy = Clone(object, object.GetParent());
        copy.SetName(object.GetName() + kSilhouette);
        // Fills all slots, so that each part of the mesh gets the shape's material.
        std::ranges::fill(copy.Get<SkinnedMeshRenderer>()->sharedMaterials, shape);
    }
}

}  // namespace game
