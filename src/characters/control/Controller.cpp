/*
 * Builds a character from pooled parts, passes ability calls on to the caster on its object, and
 * hands the parts back at the end. A derived controller sets the model, then calls AdoptVariant,
 * AdoptRig and SpawnCharacter in that order, since each builds on the result of the one before.
 * RecycleCharacter undoes this: it stops the effects and clears the bars while the rig is still
 * attached, then returns the variant and forgets the rig. The later OnDisabled and OnDestroyed
 * work on whatever rig, renderers and bars are still recorded here.
 */
#include "characters/control/Controller.h"

#include "characters/control/CharacterComponent.h"
#include "characters/control/CharacterTargetingComponent.h"
#include "characters/control/CombatController.h"
#include "characters/data/CharacterModel.h"
#include "characters/headbars/HeadBars2D.h"
#include "characters/looks/CharacterVariant.h"
#include "characters/moves/effects/FXHelper.h"
#include "characters/stats/StatsComponent.h"
#include "engine/base/Describe.h"
#include "engine/scene/Layers.h"
#include "engine/stage/looks/Material.h"
#include "engine/stage/looks/Renderer.h"
#include "realtime/Replication.h"
#include "render/particles/PSPoolManager.h"
#include "shell/pools/ObjectManager.h"

#include <stdexcept>

namespace game {

DESCRIBE_MEMBERS(Controller, CastAbilityRPC, FinishAbilityRPC, ApplyAbilityRPC, EndAbilityRPC, InterruptAbilityRPC,
                 StartPreparingToCastRPC, FinishAbilityAnimationRPC)

void Controller::OnCreated() {
    // Overrides can use these two references only after they have called this base method.
    _characterComponent = GetSceneObject().Get<CharacterComponent>();
    _targetingComponent = GetSceneObject().Get<CharacterTargetingComponent>();
    ReplicationView::Observe(*this);
}

void Controller::OnDisabled() {
    StopEffects();
}

float Controller::ChaseDistance() const {
    return _characterModel ? _characterModel->chaseDistance : 0;
}

// Without head bars the request is dropped; it is not kept for bars that are added later.
void Controller::SetBarHudState(eHeadBarHud hudtype, const Value& data, bool state) {
    if (_HeadBar) _HeadBar->SetBarHudState(hudtype, data, state);
}

// Abilities

static IAbilityCaster* CasterOf(const Controller& controller) {
    // Looked up anew on each call and null if the object has no caster, so the methods below test
    // it first.
    return controller.GetSceneObject().Get<IAbilityCaster>();
}

Ability* Controller::FindAbility(std::string_view abilityName) const {
    const auto* caster = CasterOf(*this);
    return caster ? caster->FindAbility(abilityName) : nullptr;
}

// False without a caster, just as for a preparation that is still running.
bool Controller::IsAbilityPreparationOver() const {
    const auto* caster = CasterOf(*this);
    return caster && caster->IsAbilityPreparationOver();
}

void Controller::CastAbility(int abilityIndex, SceneObject* target, const std::optional<Vec3>& position) {
    if (auto* caster = CasterOf(*this)) caster->CastAbility(abilityIndex, target, position);
}

void Controller::FinishAbility(int abilityIndex, float actualDuration) {
    if (auto* caster = CasterOf(*this)) caster->FinishAbility(abilityIndex, actualDuration);
}

void Controller::ApplyAbility(int abilityIndex, SceneObject* target, const std::optional<Vec3>& position) {
    if (auto* caster = CasterOf(*this)) caster->ApplyAbility(abilityIndex, target, position);
}

void Controller::EndAbility(int abilityIndex) {
    if (auto* caster = CasterOf(*this)) caster->EndAbility(abilityIndex);
}

void Controller::InterruptAbility() {
    if (auto* caster = CasterOf(*this)) caster->InterruptAbility();
}

void Controller::FinishAbilityAnimation() {
    if (auto* caster = CasterOf(*this)) caster->FinishAbilityAnimation();
}

void Controller::StartPreparingToCast(int index) {
    if (auto* caster = CasterOf(*this)) caster->StartPreparingToCast(index);
}

void Controller::UpdatePreparingAbility(const Vec3& position) {
    if (auto* caster = CasterOf(*this)) caster->UpdatePreparingAbility(position);
}

// The rig

void Controller::SetSkinnedRigPrefab(SceneObject* rig) {
    // Must run before the new renderers are stored, because it walks _meshRenderers, which still
    // lists the previous rig.
    DestroyInstancedMaterials();
    _skinnedRigPrefabInstance = rig;
    if (!rig) return;
    const auto renderers = rig->GetAllBelow<Renderer>(Search::All);
    _meshRenderers.assign(renderers.begin(), renderers.end());
}

void Controller::DestroyInstancedMaterials() {
    for (const Ref<Renderer>& renderer : _meshRenderers) {
        if (!renderer || renderer->sharedMaterials.empty()) continue;
        Material* material = renderer->sharedMaterials.front().Get();
        // The suffix tells a renderer's own copy from a shared material: "Stone (Instance)" is
        // destroyed, while "Stone" stays for the other renderers that use it. Only the first
        // material of each renderer is looked at.
        if (material && material->GetName().find(" (Instance)") != std::string::npos) engine::Destroy(material);
    }
}

CharacterVariant& Controller::AdoptVariant(SceneObject* pooled, const std::string& templateName) {
    // An empty pool and a pooled object without a variant end in the same exception, before
    // anything is parented.
    auto* variant = pooled ? pooled->Get<CharacterVariant>() : nullptr;
    if (!variant) throw std::runtime_error("There is no character variant " + templateName);
    pooled->SetParent(&GetSceneObject());
    return *variant;
}

SceneObject& Controller::AdoptRig(const CharacterVariant& variant, const std::string& templateName) {
    SceneObject* rig = variant.CharacterInstance();
    if (!rig) throw std::runtime_error("SkinnedRigPrefab is NULL");
    SetSkinnedRigPrefab(rig);
    rig->SetName(templateName + "_Character");
    rig->SetTag("CharacterMesh");
    rig->SetParent(&GetSceneObject());
    rig->SetLocalRotation(Quat(1, 0, 0, 0));
    // The pooled rig may have been hidden by the character before.
    rig->SetActive(true);
    return *rig;
}

void Controller::SpawnCharacter(std::string_view attackedLayer, int spawnAnimationIndex, bool playEffect) {
    // The rig and _characterModel are used unchecked, so both must be set by now. Stats and combat
    // are optional, but a CharacterComponent is required.
    SceneObject& rig = *_skinnedRigPrefabInstance;
    if (auto* stats = GetSceneObject().Get<StatsComponent>()) stats->Initialize(*_characterModel);
    if (auto* combat = GetSceneObject().Get<CombatController>())
        combat->Initialize(&rig, *_characterModel, GetLayerMask({attackedLayer}));
    _characterComponent->OnSpawn(*_characterModel, rig, spawnAnimationIndex, playEffect);
    // A pooled rig may still carry the head bars of an earlier use, which are then taken over.
    _HeadBar = &rig.GetOrAdd<HeadBars2D>();
}

void Controller::RecycleCharacter() {
    // Comes first because StopEffects searches below this object, where the rig's effects are
    // found only until the variant is given back.
    StopEffects();
    if (_HeadBar) _HeadBar->ClearBars();
    auto* variant = GetSceneObject().GetBelow<CharacterVariant>(Search::All);
    if (!variant) return;
    variant->Recycle();
    ObjectManager::DestroyManagedObject(&variant->GetSceneObject());
    // The pool may lend the rig to another character before OnDisabled and OnDestroyed run here.
    _HeadBar = nullptr;
    _skinnedRigPrefabInstance = nullptr;
    // With an empty list, DestroyInstancedMaterials has nothing to destroy later and leaves alone
    // the materials of a rig that another character may be using.
    _meshRenderers.clear();
}

// When the game quits, the effects are still stopped but the pools are no longer touched.
void Controller::StopEffects() const {
    const auto helpers = GetSceneObject().GetAllBelow<MoveEditor::FXHelper>(Search::All);
    for (auto* effects : helpers) effects->StopAll(true);
    if (_shutdown || helpers.empty()) return;
    // Effects that are attached to the rig would be destroyed with it, instead of returning to their pools.
    if (auto* pools = PSPoolManager::Instance()) pools->Update();
}

}  // namespace game
