/*
 * Borrows a pooled particle effect for a bar and hands it back. ProduceFx attaches the effect to a
 * given part of the bar and starts it, and RecycleFx returns it. Both go by the effect's current
 * parent, not just by m_Fx, because the pool can reclaim it meanwhile.
 */
#include "characters/headbars/EffectBarHud.h"

#include "core/util/ObjectTrees.h"
#include "engine/base/Describe.h"
#include "engine/stage/looks/ParticleSystem.h"
#include "engine/ui/widgets/Panel.h"
#include "render/particles/PSPoolManager.h"
#include "ui/framework/view3d/SetSortingOrder.h"

namespace game {

DESCRIBE_MEMBERS(EffectBarHud, m_Obj, m_SetSortingOrder)

void EffectBarHud::ProduceFx(std::string_view name, SceneObject& parent) {
    // The pool takes a finished effect back by itself, and may have lent it to another bar since.
    if (m_Fx && m_Fx->GetSceneObject().IsBelow(GetSceneObject())) return;
    auto* pools = PSPoolManager::Instance();
    m_Fx = pools ? pools->Use(name) : nullptr;
    if (!m_Fx) return;

    SceneObject& effect = m_Fx->GetSceneObject();
    effect.SetParent(&parent, false);
    effect.SetLocalPosition(Vec3(0));
    effect.SetLocalScale(Vec3(1));
    QZ::Util::SetLayerRecursive(&effect, GetSceneObject().GetLayer());
    if (const auto* panel = GetSceneObject().GetInParents<Panel>()) m_SetSortingOrder->SetLayer(panel->sortingOrder);
    else LogError("Can Not Found Panel in Parent");

    PSExtensionMethods::EnableEmission(*m_Fx, true);
    m_Fx->Simulate(0.0001f);
    m_Fx->Play();
}

void EffectBarHud::RecycleFx() {
    // Emptying m_Fx first makes a second call do nothing. An effect that no longer sits below this
    // bar is left alone, since another may be using it.
    ParticleSystem* effect = std::exchange(m_Fx, nullptr).Get();
    if (!effect || !effect->GetSceneObject().IsBelow(GetSceneObject())) return;
    if (auto* pools = PSPoolManager::Instance()) pools->Recycle(*effect);
}

}  // namespace game
