/*
 * Keeps a character's health, mana, energy and temporary health in step between peers. The owner
 * alone applies damage and healing to a resource, whose callback then sends the new value to the
 * other peers. For health, mana and energy the callback also runs the RPC method's work locally,
 * so owner and others raise the same notifications. Health changes are buffered until FlushUpdate,
 * so that one report can cover several hits. Initialize must run before hit points are accepted,
 * and hasDied blocks them from a death until the next reset or revival.
 */
#include "characters/stats/StatsComponent.h"

#include "characters/data/CharacterModel.h"
#include "characters/data/GlobalBalanceData.h"
#include "characters/data/GlobalBuffData.h"
#include "characters/effects/EffectModel.h"
#include "characters/network/NetworkOwnershipComponent.h"
#include "characters/stats/ConditionComponent.h"
#include "characters/stats/DungeonStatsCollector.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/frame/Clock.h"
#include "realtime/Replication.h"
#include "shell/events/CharacterEvents.h"
#include "shell/events/EventManager.h"
#include "shell/pools/ObjectManager.h"

namespace game {

DESCRIBE_MEMBERS(StatsComponent, shouldLogDamage, SetHitPointsRPC, SetEnergyRPC, SetManaRPC, SetTempHealthRPC,
                 ForceKillRPC)

constexpr float kCritPopSeconds = 2;

// The callbacks are added once here and not in Initialize, which runs again when a pooled
// character is reused.
StatsComponent::StatsComponent() {
    tempHealth.onValueChanged.Add(this, &StatsComponent::TempHealthResourceChanged);
    health.onValueChanged.Add(this, &StatsComponent::HealthResourceChanged);
    energy.onValueChanged.Add(this, &StatsComponent::EnergyResourceChanged);
    mana.onValueChanged.Add(this, &StatsComponent::ManaResourceChanged);
}

void StatsComponent::OnCreated() {
    ReplicationView::Observe(*this);
}

void StatsComponent::Initialize(CharacterModel& model) {
    // Passives from the pooled character's previous use would add up with the new ones.
    effectReceiver.Reset();
    characterModel = &model;
    // Sets the base values from which the maximums below are read.
    PullStatsFromModel();

    tempHealth.ForceSetValue(MaxTempHitPoints.Value());
    health.ForceSetValue(MaxHitPoints.Value());
    energy.ForceSetValue(0);
    mana.ForceSetValue(MaxMana.Value());
    // Must be set before ResetResources, because SetHitPointsFromRPC ignores a character that
    // isn't initialized.
    isInitialized = true;
    latestDamageSource = nullptr;
    ResetResources();

    ApplyPassives();
    team = model.team;
    EventManager::AddListener(this, &StatsComponent::OnEquipmentChanged);
}

void StatsComponent::PullStatsFromModel() {
    ClampLevel();
    SetCharacterBaseValues();
    ElementalType = characterModel->elementalType;
}

void StatsComponent::ClampLevel() {
    // The level has to be an index into this list: with 61 entries, level 61 becomes 60. An empty
    // list sets no upper limit.
    const int levelCount = static_cast<int>(GlobalBalanceData::Instance().levelAffinityValues.size());
    if (Level < 0) {
        QZ::Debug::LogWarning("StateComponent.Level value is bellow 0");
        Level = 0;
    } else if (levelCount > 0 && Level >= levelCount) {
        QZ::Debug::LogWarning("StateComponent.Level value is too big!");
        Level = levelCount - 1;
    }
}

void StatsComponent::ApplyPassives() {
    if (const Ref<ClassModel>& characterClass = characterModel->characterClass) {
        for (const Ref<EffectModel>& passive : characterClass->passives) {
            if (passive) passive->CastOnSelf(GetSceneObject());
        }
    }
    if (!characterModel->isPlayer) return;
    if (const Ref<EffectModel>& passive = GlobalBuffData::Instance().playerPassive)
        passive->CastOnSelf(GetSceneObject());
}

CharacterModel* StatsComponent::GetCharacterModel() const {
    return characterModel.Get();
}

void StatsComponent::OnFrame() {
    // Effects run before the flush, so that health changes they cause now belong to this frame's
    // batch.
    effectReceiver.Update();
    health.FlushUpdate();
}

bool StatsComponent::IsOwner() const {
    return NetworkOwnershipComponent::IsGameObjectLocallyOwned(GetSceneObject());
}

bool StatsComponent::IsImmune() const {
    // A character without a ConditionComponent is never immune.
    const auto* conditions = GetSceneObject().Get<ConditionComponent>();
    return conditions && conditions->IsImmune();
}

CappedResource* StatsComponent::GetResource(eResourceType type) {
    switch (type) {
        case eResourceType::Health: return &health;
        case eResourceType::Mana: return &mana;
        case eResourceType::TempHealth: return &tempHealth;
        case eResourceType::Energy: return &energy;
    }
    return nullptr;
}

bool StatsComponent::HasGreaterThanOrEqual(eResourceType type, float amount) {
    const CappedResource* resource = GetResource(type);
    // A type without a resource fails this check and the opposite one alike.
    return resource && resource->Value() >= amount;
}

bool StatsComponent::HasLessThanOrEqual(eResourceType type, float amount) {
    const CappedResource* resource = GetResource(type);
    return resource && resource->Value() <= amount;
}

void StatsComponent::DealDamage(float damage, SceneObject* source, eDamageType type, eEffectChainType chainType) {
    if (!IsOwner()) return;
    DamageComputation hit;
    hit.Initialize(damage, type, chainType);
    // A result of 30 from Execute becomes a change of -30, since damage and healing share one
    // signed amount.
    const float change = -hit.Execute(source, *this);
    if (std::isnan(change)) return;
    // Raised before the immunity check, so listeners also hear of hits that an immune character
    // then ignores.
    EventManager::Raise(
        AboutToTakeDamageEvent{.instigator = source, .target = &GetSceneObject(), .damageAmount = change});
    // The hit travels with the change as metadata, from which HealthResourceChanged later collects
    // the hits to report.
    if (!IsImmune()) health.ChangeValue({change, source, GetClock().time, hit});
}

void StatsComponent::Heal(float amount, SceneObject* source) {
    // Immunity blocks healing as well as damage.
    if (!IsImmune()) Change(health, amount, source);
}

void StatsComponent::Change(CappedResource& resource, float amount, SceneObject* source) {
    if (IsOwner() && !std::isnan(amount)) resource.ChangeValue({amount, source, GetClock().time});
}

void StatsComponent::UseResource(eResourceType type, float amount) {
    SceneObject* self = &GetSceneObject();
    if (type == eResourceType::Mana) ChangeManaBy(-amount, self);
    if (type == eResourceType::Energy) ChangeEnergyBy(-amount, self);
    // Fires for a positive amount of whatever type, although only mana and energy are spent above.
    if (amount > 0) procManager.FireEvent(eProcType::SpendResource, self, self, amount);
}

void StatsComponent::ResetHealth() {
    if (!IsOwner()) return;
    // Damage after the death counts below 0, and would keep a revived hero dead.
    if (health.Value() < 0) health.ForceSetValue(0);
    // Hits of this frame are applied together with the healing, so that they are reported and can still kill.
    Change(health, MaxHitPoints.Value(), &GetSceneObject());
    // Flushes at once instead of waiting for OnFrame, so the healing has been applied when this
    // returns.
    health.FlushUpdate();
}

void StatsComponent::ResetResources() {
    // Cleared before the healing, which SetHitPointsFromRPC would otherwise ignore.
    hasDied = false;
    // They hit the character before its revival, or in its previous use.
    health.DropBufferedChanges();
    ResetHealth();
    ResetEnergy();
    ResetMana();
}

void StatsComponent::ReviveFromRPC() {
    // Must come first for the same reason as in ResetResources. The empty list of hits means that
    // a revival fires no procs.
    hasDied = false;
    SetHitPointsFromRPC(MaxHitPoints.Value(), &GetSceneObject(), {});
    SetManaRPC(MaxMana.Value());
}

void StatsComponent::ResetTracking() {
    DamageDealt = 0;
    DamageReceived = 0;
}

void StatsComponent::HealthResourceChanged(float newHitPoints, CappedResource::Changes changes) {
    if (!IsOwner()) {
        // Peers that don't own the character only update the health bar here; their hit points
        // arrive through SetHitPointsRPC.
        ShowLocalHealthBar = newHitPoints < MaxHitPoints.Value();
        return;
    }
    // Null if the source was destroyed, such as the caster of a burn. The victim dies anyway.
    SceneObject* source = std::ranges::min_element(changes, {}, &ResourceChange::amount)->owner.Get();

    DamageEvents hits;
    for (const ResourceChange& change : changes) {
        // Healing carries no metadata, so it changes the hit points without being reported as a
        // hit.
        if (change.metadata) hits.Add(*change.metadata);
    }
    // A source without a ReplicationView can't be identified to the other peers, so they are given
    // the character itself. The local call below still gets the real source.
    const bool canNameSource = !source || source->Get<ReplicationView>();
    const ViewId sourceId = Replication::GetViewId(canNameSource ? source : &GetSceneObject());
    SetHitPointsFromRPC(newHitPoints, source, hits);
    CallOthers(*this, "SetHitPointsRPC", newHitPoints, sourceId, hits);
}

void StatsComponent::SetHitPointsRPC(float hitPoints, ViewId damageSourceViewId, const DamageEvents& damageEvents) {
    SetHitPointsFromRPC(hitPoints, Replication::GetObjectFromViewId(damageSourceViewId), damageEvents);
}

void StatsComponent::SetHitPointsFromRPC(float hitPoints, SceneObject* damageSource, const DamageEvents& damageEvents) {
    // After a death, late values are dropped, so they can neither revive the character nor kill it
    // twice.
    if (hasDied || !isInitialized) return;
    // With a MinHealth of 1, a value of -20 becomes 1. Each peer applies this limit itself,
    // because the message carries the unlimited number.
    hitPoints = std::max(hitPoints, MinHealth.Value());
    if (!TakeOver(health, hitPoints)) return;

    // Healing gives no positive loss, so it raises no damage event and keeps the latest damage
    // source.
    if (const float loss = health.PreviousValue() - health.Value(); loss > 0) {
        latestDamageSource = damageSource;
        EventManager::Raise(OnDamageEvent{.damageAmount = loss, .attacker = damageSource, .target = &GetSceneObject()});
    }

    bool crit = false;
    for (const DamageComputation& hit : damageEvents) {
        auto* attackerStats = hit.Attacker() ? hit.Attacker()->Get<StatsComponent>() : nullptr;
        // Skips hits whose attacker is gone or has no initialized stats; they fire no procs and
        // don't count as a crit either.
        if (!attackerStats || !attackerStats->isInitialized) continue;
        crit = crit || hit.DidCrit();
        ReportHit(hit, *attackerStats);
    }

    EventManager::Raise(CappedResourceUpdateEvent{.target = &GetSceneObject(), .resource = &health});
    onHitPointsChange(hitPoints, crit);
    // A proc may have killed the character meanwhile.
    if (!IsAlive() && !hasDied) Die(damageSource, crit);
}

// The attacker must not be null, which the caller has checked. Each proc names the character whose
// manager fires it as the source: the attacker for Crit, DealDamage and AttackHit, the victim for
// Deflect and TakeDamage. AttackHit is limited to auto attacks, while DealDamage fires for every
// reported hit.
void StatsComponent::ReportHit(const DamageComputation& hit, StatsComponent& attackerStats) {
    SceneObject* attacker = hit.Attacker();
    SceneObject* victim = &GetSceneObject();
    const float amount = hit.FinalAmount();
    ProcManager& attackerProcs = attackerStats.procManager;

    if (hit.DidCrit()) attackerProcs.FireEvent(eProcType::Crit, attacker, victim, amount);
    if (hit.DidDeflect()) procManager.FireEvent(eProcType::Deflect, victim, attacker, amount);
    attackerProcs.FireEvent(eProcType::DealDamage, attacker, victim, amount);
    procManager.FireEvent(eProcType::TakeDamage, victim, attacker, amount);
    if (hit.SourceChainType() == eEffectChainType::AutoAttack)
        attackerProcs.FireEvent(eProcType::AttackHit, attacker, victim, amount);

    DungeonStatsCollector::Instance().AddDamage(amount, attacker, victim);
    DamageReceived += amount;
    attackerStats.DamageDealt += amount;
    onTakeDamage(hit);
    onAttackedBy(attacker);
}

void StatsComponent::Die(SceneObject* killer, bool byCrit) {
    // Set before the effects are cleared and the event is fired, so that hit points changed by
    // either can't cause a second death.
    hasDied = true;
    effectReceiver.Clear();
    if (byCrit) {
        SceneObject* pop = ObjectManager::GetNext("Bundles/VFX/FX_Crit_Pop", GetSceneObject().GetPosition());
        if (pop) ObjectManager::DestroyManagedObject(pop, kCritPopSeconds);
    }
    FireOnDeathEvent(killer, false);
}

void StatsComponent::ForceKill() {
    // The check of hasDied keeps a repeated call from firing the death event again.
    if (!IsOwner() || hasDied) return;
    ForceKillRPC();
    CallOthers(*this, "ForceKillRPC");
}

void StatsComponent::ForceKillRPC() {
    // Damage that still waits mustn't kill the character a second time.
    hasDied = true;
    health.ForceSetValue(0);
    effectReceiver.Clear();
    // A forced death names no killer and passes true, where Die passes false.
    FireOnDeathEvent(nullptr, true);
}

// Returns whether the value was finite, not whether it changed anything, so the callers also
// announce an equal value.
bool StatsComponent::TakeOver(CappedResource& resource, float value) {
    if (!std::isfinite(value)) return false;
    // The owner has applied the change already; forcing it again would lose the previous value.
    if (!IsOwner() || resource.Value() != value) resource.ForceSetValue(value);
    return true;
}

void StatsComponent::ManaResourceChanged(float value, CappedResource::Changes) {
    if (!IsOwner()) return;
    // On the owner the resource already holds this value, so TakeOver leaves it alone and the call
    // serves to raise onManaChange.
    SetManaRPC(value);
    CallOthers(*this, "SetManaRPC", value);
}

void StatsComponent::EnergyResourceChanged(float value, CappedResource::Changes) {
    if (!IsOwner()) return;
    SetEnergyRPC(value);
    CallOthers(*this, "SetEnergyRPC", value);
}

void StatsComponent::TempHealthResourceChanged(float value, CappedResource::Changes) {
    // Temporary health has no local notification, so the owner only sends the value.
    if (IsOwner()) CallOthers(*this, "SetTempHealthRPC", value);
}

void StatsComponent::SetManaRPC(float value) {
    if (TakeOver(mana, value)) onManaChange(value);
}

void StatsComponent::SetEnergyRPC(float value) {
    if (TakeOver(energy, value)) onEnergyChange(value);
}

void StatsComponent::SetTempHealthRPC(float value) {
    // The owner's own value stands; only the other peers take over what was sent.
    if (!IsOwner()) TakeOver(tempHealth, value);
}

void StatsComponent::OnEquipmentChanged(const EquipmentChangedEvent&) {
    // Announces the unchanged hit points again, without a crit, so that listeners can refresh
    // after an equipment change.
    onHitPointsChange(health.Value(), false);
}

}  // namespace game
