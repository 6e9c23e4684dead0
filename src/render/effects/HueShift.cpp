/*
 * Picks one material by _Type and turns its hue, saturation and value settings into three matrix
 * rows stored on that same material. OnCreated derives the type from the components beside it and
 * runs the shift once. After that, a new material or changed settings take effect only when
 * DoHueShift is called again.
 */
#include "render/effects/HueShift.h"

#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/stage/looks/Material.h"
#include "engine/stage/looks/ParticleSystem.h"
#include "render/trails/TrailRendererInstance.h"

namespace game {

DESCRIBE_MEMBERS(HueShift, _Material, _Type)

static Material* SharedMaterial(const Renderer* renderer) {
    return renderer && !renderer->sharedMaterials.empty() ? renderer->sharedMaterials.front().Get() : nullptr;
}

void HueShift::OnCreated() {
    const SceneObject& object = GetSceneObject();
    // The particle system is tested before the general Renderer, because a ParticleRenderer is a
    // Renderer too. If none of the three is found, the configured type stays.
    if (object.Get<ParticleSystem>()) _Type = HueShiftType::ParticleSystem;
    else if (object.Get<TrailRendererInstance>()) _Type = HueShiftType::TrailRenderer;
    else if (object.Get<Renderer>()) _Type = HueShiftType::Renderer;
    DoHueShift();
}

void HueShift::SetMaterial(Material* material) {
    _Material = material;
}

Material* HueShift::FindMaterial() const {
    const SceneObject& object = GetSceneObject();
    if (_Type == HueShiftType::ParticleSystem) return SharedMaterial(object.Get<ParticleRenderer>());
    if (_Type == HueShiftType::Renderer) return SharedMaterial(object.Get<Renderer>());
    if (_Type == HueShiftType::CustomMaterial) return _Material.Get();
    // Only TrailRenderer is left at this point.
    const auto* trail = object.Get<TrailRendererInstance>();
    return trail ? trail->_Material.Get() : nullptr;
}

void HueShift::DoHueShift() {
    Material* material = FindMaterial();
    if (!material && _Type == HueShiftType::CustomMaterial)
        return QZ::Debug::LogWarning("Assign custom material for hue shift to work!");
    if (!material) {
        const SceneObject* parent = GetSceneObject().GetParent();
        return QZ::Debug::LogWarning("NO HUE SHIFT MATERIAL ASSIGNED {0}{1}", GetName(),
                                     parent ? " parent:" + parent->GetName() : "");
    }
    if (!material->Has("_HueShift") || !material->Has("_Sat") || !material->Has("_Value")) return;

    // A rotation about the luminance axis of the YIQ colour space.
    const float hue = glm::radians(material->Get<float>("_HueShift"));
    // Value scales luminance and chroma alike, saturation only chroma. At saturation 0 the three
    // rows are therefore equal and the result is grey.
    const float value = material->Get<float>("_Value");
    const float chroma = value * material->Get<float>("_Sat");
    const Vec3 luminance = value * Vec3(0.299f, 0.587f, 0.114f);
    const auto row = [&](const Vec3& byCosine, const Vec3& bySine) {
        // With hue 0, saturation 1 and value 1, the red row is (0.299 + 0.701, 0.587 - 0.587,
        // 0.114 - 0.114) = (1, 0, 0), so red stays unchanged.
        return Vec4(luminance + chroma * (std::cos(hue) * byCosine + std::sin(hue) * bySine), 0);
    };
    material->Set("_HueShiftR", row({0.701f, -0.587f, -0.114f}, {0.168f, 0.330f, -0.497f}));
    material->Set("_HueShiftG", row({-0.299f, 0.413f, -0.114f}, {-0.328f, 0.035f, 0.292f}));
    material->Set("_HueShiftB", row({-0.300f, -0.588f, 0.886f}, {1.250f, -1.050f, -0.203f}));
}

}  // namespace game
