// How the fighter shows the buffs that the server reports.

#include "characters/moves/effects/FXHelper.h"
#include "combat/CombatDriver.h"
#include "combat/fighter/Combatant.h"
#include "combat/hud/bars/HealthBar2D.h"
#include "combat/states/HitActionState.h"
#include "core/runtime/Debug.h"
#include "render/particles/PraticleLevelHelper.h"

namespace game {

using MoveEditor::ParticleEventProperties;

namespace {

/// This barrier shatters when it ends.
constexpr std::string_view kBarrierEffect = "fx_p_P1_beidong_loop";
constexpr const char* kBarrierBreakEffect = "fx_p_P1_beidong_bj";

/// Follows the body part through all of the fighter's moves.
ParticleEventProperties AttachedEffect(const std::string& name, const std::string& eventName,
                                       MoveEditor::BodyPart bodyPart) {
    ParticleEventProperties effect = Combatant::NamedEffect(name, false);
    // This name is the handle for StopParticle, so the code that ends an effect must pass the same
    // one.
    effect._eventName = eventName;
    effect._bodyPart = bodyPart;
    effect._parent = true;
    effect._stopOnOverride = true;
    effect._interruptable = false;
    return effect;
}

ParticleEventProperties LoopEffect(const BuffTemplate& buff) {
    return AttachedEffect(buff.LoopFX, buff.LoopFXEventName(), buff.LoopFXAttachment);
}

std::shared_ptr<const BuffTemplate> TemplateOf(int32_t buffId) {
    return BuffTemplateManager::Instance().GetTemplate(buffId);
}

}  // namespace

// The list is the complete current state, not a change: a buff that is missing from it is faded
// out.
void Combatant::UpdateBuff(const std::vector<BuffData>& buffs) {
    if (HealthBar) HealthBar->UpdateBuff(buffs);
    for (const BuffData& buff : buffs) ShowBuff(buff);

    // A copy, because FadeoutImpact removes entries from the container during the loop.
    const std::vector<ImpactData> shown = m_impactContainer.GetDataList();
    for (const ImpactData& impact : shown) {
        if (std::ranges::count(buffs, impact.ImpactId, &BuffData::Id) > 0) continue;
        FadeoutImpact(impact);
        m_praticleLevelHelperDictionary.erase(impact.ImpactId);
    }
    UpdateSpecialBuffActionState();
}

void Combatant::ShowBuff(const BuffData& buff) {
    const auto description = TemplateOf(buff.Id);
    if (!description) return;
    if (std::ssize(buff.LeftTurnArray) > description->StackNum)
        QZ::Debug::LogWarning("realActiveStack > maxStack buffid:{0}", buff.Id);
    // Each entry of LeftTurnArray is one stack. Five entries with a StackNum of 3 log the warning
    // and show 3.
    const int stacks = std::min(int(buff.LeftTurnArray.size()), description->StackNum);
    // Such buffs are never recorded as impacts, so no effect starts here and there is nothing to
    // fade out later.
    if (description->IsActiveImmediately()) return;

    // Creates an empty entry if there is none; it stays empty when the loop is absent or has no
    // helper.
    Ref<PraticleLevelHelper>& level = m_praticleLevelHelperDictionary[buff.Id];
    // Effects start only when the buff first appears. If it comes with one stack and then with
    // two, the second update just calls SetLevel(2).
    if (!m_impactContainer.HasImpactData(buff.Id)) {
        m_impactContainer.AddImpactData({.ImpactId = buff.Id, .CurStack = stacks});
        if (const ParticleSystem* loop = ActiveImpact(*description))
            level = loop->GetSceneObject().Get<PraticleLevelHelper>();
    }
    if (level) level->SetLevel(stacks);
}

ParticleSystem* Combatant::ActiveImpact(const BuffTemplate& buff) {
    if (!buff.OnceFX.empty()) PlayEffect(AttachedEffect(buff.OnceFX, buff.OnceFXEventName(), buff.OnceFXAttachment));
    if (buff.LoopFX.empty()) return nullptr;
    if (!HealthBar) return PlayEffect(LoopEffect(buff));
    // The health bar plays the loop itself here, bypassing PlayEffect, which would have provided
    // the pool.
    EnsurePool(buff.LoopFX);
    return HealthBar->PlayParticle(LoopEffect(buff), false);
}

void Combatant::FadeoutImpact(const ImpactData& impact) {
    const int32_t id = impact.ImpactId;
    m_impactContainer.RemoveImpactData(id);
    const auto buff = TemplateOf(id);
    // The impact is removed even if its template is unknown. The effects go on if the container
    // still holds the id.
    if (!buff || m_impactContainer.HasImpactData(id)) return;
    if (!buff->OnceFX.empty()) m_fxHelper->StopParticle(buff->OnceFXEventName(), false);
    if (!buff->LoopFX.empty()) m_fxHelper->StopParticle(buff->LoopFXEventName(), false);
    if (buff->LoopFX == kBarrierEffect)
        PlayEffect(AttachedEffect(kBarrierBreakEffect, kBarrierBreakEffect, buff->LoopFXAttachment));
}

// Stops the loops but keeps the impacts, from which RestoreLoopImpactFX can start them again.
// Meanwhile ShowBuff still finds the impacts and doesn't replay their effects.
void Combatant::RemoveLoopImpactFX() {
    for (const ImpactData& impact : m_impactContainer.GetDataList()) {
        const auto buff = TemplateOf(impact.ImpactId);
        if (buff && !buff->LoopFX.empty()) m_fxHelper->StopParticle(buff->LoopFXEventName(), false);
    }
    // The effects go back to their pools, and may next show another fighter's stacks.
    m_praticleLevelHelperDictionary.clear();
}

void Combatant::RestoreLoopImpactFX() {
    for (const ImpactData& impact : m_impactContainer.GetDataList()) {
        const auto buff = TemplateOf(impact.ImpactId);
        if (!buff || buff->LoopFX.empty()) continue;
        ParticleEventProperties effect = LoopEffect(*buff);
        effect._stopOnOverride = false;
        // Refills the map that RemoveLoopImpactFX cleared, so that the next ShowBuff can set the
        // stack count on the new effect.
        if (const ParticleSystem* loop = PlayEffect(effect))
            m_praticleLevelHelperDictionary[buff->ID] = loop->GetSceneObject().Get<PraticleLevelHelper>();
    }
}

eSpecialBuffState Combatant::GetCurrentBuffState() const {
    const CombatDriver* driver = CombatDriver::Current();
    return driver && Data ? driver->GetCurrentBuffState(*Data) : eSpecialBuffState::None;
}

void Combatant::UpdateSpecialBuffActionState() {
    const eSpecialBuffState current = GetCurrentBuffState();
    // Stored before the early return, so a change outside of a HitActionState is recorded but not
    // acted on, and the next call no longer sees it as a change.
    const eSpecialBuffState previous = std::exchange(SpecialBuffState, current);
    // This shared pointer keeps the state alive if Stop or SetSpecialBuffAction makes the fighter
    // replace its ActionState.
    const auto hit = std::dynamic_pointer_cast<HitActionState>(ActionState);
    if (current == previous || !hit) return;
    if (current == eSpecialBuffState::None) hit->Stop();
    else hit->SetSpecialBuffAction(current, previous);
}

}  // namespace game
