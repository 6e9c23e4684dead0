// The fighter's health bar, shadow, marks and materials.

#include "characters/moves/effects/FXHelper.h"
#include "combat/fighter/Combatant.h"
#include "combat/hud/bars/HealthBar2D.h"
#include "combat/hud/bars/HealthBar3D.h"
#include "content/assets/Assets.h"
#include "core/runtime/Debug.h"
#include "engine/assets/Resources.h"
#include "engine/stage/looks/Material.h"
#include "gamedata/templates/heroes/SkillTemplateManager.h"
#include "render/particles/PSPoolManager.h"
#include "shell/performance/PerformanceManager.h"

namespace game {

using MoveEditor::ParticleEventProperties;

// Effects are stopped by name, so starting and stopping must both choose the name through here.
// Otherwise a fighter without its own effect would start the default and fail to stop it.
static std::string NameOr(const MoveEditor::ParticleSystemReference& reference, const char* defaultName) {
    return reference.Valiad() ? reference.Name() : defaultName;
}

// Fills the bars from Data, which must be set by then. Components already on the object are used
// again, so a second setup adds no second bar.
void Combatant::SetupHealthBars() {
    GetSceneObject().GetOrAdd<HealthBar3D>().SetHealthBarSide(!IsOnOpponentSide());
    HealthBar = &GetSceneObject().GetOrAdd<HealthBar2D>();
    HealthBar->InitHealthBar();
    HealthBar->SetRoleAttr(Data->Attr);
    HealthBar->SetMaxHp(Data->MaxHp);
    HealthBar->SetHp(Data->Hp);
    // The energy bar is set up only for opponents with a special skill whose template is found,
    // since the template supplies the maximum cooldown.
    if (IsOnOpponentSide() && Data->IsHaveSpecialSkill) {
        if (const auto skill = SkillTemplateManager::Instance().GetTemplate(Data->SpecialSkill.ID))
            HealthBar->InitEnergyBar(Data->SpecialSkill.CD, skill->MaxCooldown);
    }
    // Stays hidden until OnReady shows it.
    HealthBar->ShowContainer(false);
}

void Combatant::SetShownHP(int32_t value) {
    SetHP(value);
    if (HealthBar) HealthBar->SetHp(value);
}

void Combatant::DestroyHealthBars() {
    if (HealthBar) HealthBar->DestroyHealthBar();
    if (auto* worldBar = GetSceneObject().Get<HealthBar3D>()) worldBar->DestroyHealthBar();
}

void Combatant::OnReady() {
    if (HealthBar) HealthBar->ShowContainer(true);
    // A fighter already in its ready state isn't sent into the pose again.
    if (!ActionState || GetMoveState() != CombatantMoveState::kReady) EnterReadyPose(false);
}

void Combatant::SetRestrainFlag(eRoleAttr attr) {
    if (HealthBar) HealthBar->SetRestrainFlag(attr);
}

void Combatant::SetGainFlag() {
    if (HealthBar) HealthBar->SetGainFlag();
}

void Combatant::HideRestrainFlag() {
    if (HealthBar) HealthBar->HideRestrainFlag();
}

void Combatant::UpdateEnergyBar(int32_t cd) {
    if (HealthBar) HealthBar->UpdateEnergyBar(cd);
}

bool Combatant::GetConverge() const {
    return HealthBar && HealthBar->GetConverge();
}

void Combatant::SetConverge(bool shown) {
    if (HealthBar) HealthBar->SetConverge(shown);
}

// Takes the widest reach on the ground over all skins and leaves height out. Extents of 0.3 along
// x and 0.4 along z give a radius of 0.5. The stored value only grows here, so a smaller skin
// can't shrink it.
void Combatant::MeasureMeshRadius() {
    for (const auto* skin : GetSceneObject().GetAllBelow<SkinnedMeshRenderer>()) {
        const Vec3 extents = skin->GetBounds().extents;
        m_meshRadius = std::max(m_meshRadius, std::hypot(extents.x, extents.z));
    }
}

void Combatant::SetupShadow() {
    const EnvironmentInfo* profile = PerformanceManager::Instance().CurrentEnvironmentInfo();
    // The plane stands in for real shadows, so it is wanted when they aren't On, and also when no
    // profile is known. It is created once, and later calls only switch it on or off.
    const bool needsPlane = !profile || profile->shadowQuality != eSHADOW_QUALITY::On;
    if (needsPlane && !m_shadowPlane) {
        const auto* prefab = QZ::Assets::Load<SceneObject>("Rendering/ShadowPlane");
        if (!prefab) return;
        m_shadowPlane = &Clone(*prefab, &GetSceneObject());
        m_shadowPlane->SetLocalPosition(prefab->GetLocalPosition());
        m_shadowPlane->SetLocalRotation({1, 0, 0, 0});
        // Remembers how high the plane lies above the fighter's own position, as UpdateShadow
        // needs that distance to put it back on the ground.
        m_shadowPlaneY = m_shadowPlane->GetPosition().y - GetSceneObject().GetPosition().y;
    }
    if (m_shadowPlane) m_shadowPlane->SetActive(needsPlane);
}

// As a child the plane follows the fighter in every direction, so its height is reset from the
// origin position. With the ground at 0 and an offset of 0.02, a fighter thrown 1.3 up keeps its
// plane at 0.02 instead of 1.32.
void Combatant::UpdateShadow() {
    if (!m_shadowPlane) return;
    const Vec3 position = m_shadowPlane->GetPosition();
    m_shadowPlane->SetPosition({position.x, OriginPosition().y + m_shadowPlaneY, position.z});
}

// Lists each child directly before its own descendants, and leaves out the object passed in.
std::vector<SceneObject*> Combatant::GetAllChildTransforms(const SceneObject& t) {
    std::vector<SceneObject*> descendants;
    for (SceneObject* child : t.GetChildren()) {
        descendants.push_back(child);
        std::ranges::copy(GetAllChildTransforms(*child), std::back_inserter(descendants));
    }
    return descendants;
}

void Combatant::TryActiveRing() {
    // A found red ring marks the search as done. Until then each call searches again, so it may be
    // called before the rings exist.
    if (redRing || !GetSceneObject().GetParent()) return;
    const std::pair<const char*, Ref<SceneObject>*> parts[] = {{"TargetRingRed", &redRing},
                                                               {"TargetRingOrange", &orangeRing},
                                                               {"TargetRingBlack", &blackRing},
                                                               {"TargetRingGreen", &greenRing},
                                                               {"HealthBarRenderer", &healthBar}};
    for (SceneObject* object : GetAllChildTransforms(GetSlot())) {
        // Matches part of the name, so an object called TargetRingRed(Clone) is found too. If
        // several objects match one entry, the last in the list is kept.
        const auto part = std::ranges::find_if(
            parts, [&](const auto& entry) { return object->GetName().find(entry.first) != std::string::npos; });
        if (part != std::end(parts)) *part->second = object;
    }
    if (!redRing) return;
    // The rings start hidden. The health bar object found in the same search isn't in this list
    // and keeps its state.
    for (const auto& ring : {redRing, orangeRing, blackRing, greenRing}) {
        if (ring) ring->SetActive(false);
    }
}

// The same name serves the flipped and the plain side, so the effect looks alike on both teams.
ParticleEventProperties Combatant::NamedEffect(const std::string& name, bool stopsWithMove) {
    ParticleEventProperties effect;
    effect._eventName = effect.ParticleName = effect.FlippedParticleName = name;
    effect._stopOnOverride = effect._stopOnExit = stopsWithMove;
    return effect;
}

// Registers an effect on its first use. An empty name, a missing manager, a known pool or a failed
// load leaves everything as it was.
void Combatant::EnsurePool(const std::string& effectName) {
    auto* pools = PSPoolManager::Instance();
    if (effectName.empty() || !pools || pools->Find(effectName)) return;
    if (const auto* effect = LoadAsset<SceneObject>(effectName)) pools->Register(*effect, 1, Persistence::Temporary);
}

ParticleSystem* Combatant::PlayEffect(const ParticleEventProperties& properties, bool forcePlay) {
    // The pool has to exist before the helper is asked to play from it.
    EnsurePool(properties.GetEffectName());
    return m_fxHelper->PlayParticle(properties, forcePlay);
}

static const char* EntranceEffectOf(eRoleAttr element) {
    switch (element) {
        case eRoleAttr::Feng: return "fx_TY_chuchang_feng";
        case eRoleAttr::Shui: return "fx_TY_chuchang_shui";
        case eRoleAttr::Huo: return "fx_TY_chuchang_huo";
        default: return "";
    }
}

void Combatant::SpawnFX() {
    if (!IsAlive() || !Data) return;
    ParticleEventProperties effect = NamedEffect(EntranceEffectOf(Data->Attr), false);
    effect._offset = {0, 0.1f, 0};
    PlayEffect(effect, true);
}

std::string Combatant::GetSenderFXName() const {
    return NameOr(targetSelectSenderPS, defaultTargetSelectSenderPS);
}

std::string Combatant::GetPrepareFXName() const {
    return NameOr(preparePS, defaultPreparePS);
}

// This effect doesn't stop with the move, so it lasts until RemoveSelectionFX takes it away. The
// effects on targets below do stop with it.
void Combatant::SetupSelectFX() {
    ParticleEventProperties effect = NamedEffect(GetSenderFXName(), false);
    effect._offset = {0, 0.05f, 0};
    PlayEffect(effect);
}

void Combatant::SetupSelectableFX() {
    PlayEffect(NamedEffect(NameOr(targetSelectTargetPS, defaultTargetSelectTargetPS), true));
}

void Combatant::PlaySelectedFX(const Vec3& worldPos) {
    ParticleEventProperties effect = NamedEffect(NameOr(targetSelectPS, defaultTargetSelectPS), true);
    // The offset is relative to the fighter, so the world position is converted first.
    effect._offset = GetSceneObject().ToLocal(worldPos);
    PlayEffect(effect);
}

// Without all, the sender's effect stays while the fighter is in launch. The two target effects
// are stopped in either case.
void Combatant::RemoveSelectionFX(bool all) {
    if (all || !IsLaunch()) m_fxHelper->StopParticle(GetSenderFXName(), true);
    m_fxHelper->StopParticle(NameOr(targetSelectTargetPS, defaultTargetSelectTargetPS), true);
    m_fxHelper->StopParticle(NameOr(targetSelectTargetHeadPS, defaultTargetSelectTargetHeadPS), true);
}

// Swaps the shader names and records the old ones for each skin, in the order of its materials. An
// empty slot still gets an entry, so the positions match when the names are given back.
void Combatant::ReplaceAsStoneMaterialShader() {
    for (auto* skin : GetSceneObject().GetAllBelow<SkinnedMeshRenderer>()) {
        std::vector<std::string> shaders;
        for (Material* material : skin->GetMaterials())
            shaders.push_back(material ? std::exchange(material->shaderName, "Unlit/Character Stone") : "");
        // try_emplace keeps an existing record. A second call before the restore would read the
        // stone shader as the old one, and storing that would lose the real names.
        m_recordMaterialContainer.try_emplace(skin, std::move(shaders));
    }
}

void Combatant::RestoreMaterialShader() {
    if (m_recordMaterialContainer.empty()) return;
    for (auto* skin : GetSceneObject().GetAllBelow<SkinnedMeshRenderer>()) {
        const auto record = m_recordMaterialContainer.find(skin);
        // A skin that joined after the swap has no record. It is reported and left as it is, and
        // the others are still restored.
        if (record == m_recordMaterialContainer.end()) {
            QZ::Debug::LogError("not contain shader for skinnedMesh:{0}", skin->GetName());
            continue;
        }
        const std::vector<Material*> materials = skin->GetMaterials();
        // The number of materials may have changed since the swap, so only positions present in
        // both lists are written.
        for (size_t i = 0; i < std::min(materials.size(), record->second.size()); ++i) {
            if (materials[i]) materials[i]->shaderName = record->second[i];
        }
    }
    // A pooled body may wear other meshes the next time.
    m_recordMaterialContainer.clear();
}

}  // namespace game
