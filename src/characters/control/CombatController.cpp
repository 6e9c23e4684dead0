/*
 * Plays a character's auto attacks by casting effect models from the active attack set, and
 * answers questions about range, sight and attackers. ResetAttackSequence or
 * IncrementAttackSequence chooses the attack and arms it, StartAttack casts its opening effect,
 * and TryAttack lands it once. A ranged attack is cast at the given target, whereas a melee attack
 * finds its own victims in a cone. Charged attacks take a separate path. The list of attackers is
 * filled by the targeting components of other characters.
 */
#include "characters/control/CombatController.h"

#include "characters/control/CharacterComponent.h"
#include "characters/control/CharacterTargetingComponent.h"
#include "characters/control/PlayerController.h"
#include "characters/effects/EffectModel.h"
#include "characters/interaction/DestructibleComponent.h"
#include "characters/moves/animation/AnimationController.h"
#include "characters/moves/animation/AnimationMetadata.h"
#include "characters/stats/StatsComponent.h"
#include "engine/base/Describe.h"
#include "engine/base/maths/Random.h"
#include "engine/stage/animation/AnimationClip.h"
#include "shell/util/geometry/GeometryUtils.h"

namespace game {

DESCRIBE_MEMBERS(CombatController, AllowCombo)

namespace {

float RadiusOf(const SceneObject& object) {
    const CharacterModel* model = GameUtils::GetCharacterModel(&object);
    return model ? model->rvoRadius : 0;
}

/// True if the object counts towards an attack's maxVictims.
bool CountsAsVictim(const SceneObject& object) {
    if (const auto* stats = object.Get<BaseStatsComponent>()) return stats->IsCountedAsTarget();
    LogError("Object " + object.GetName() + " was marked for attackable layer, but has no stats componenet!");
    return false;
}

// Index 1 gives Combo2 and index 2 gives Combo3; index 0 and those from 3 up count as Combo1.
eProcType ProcOfAttack(int index) {
    if (index == 1) return eProcType::Combo2;
    return index == 2 ? eProcType::Combo3 : eProcType::Combo1;
}

}  // namespace

void CombatController::Initialize(SceneObject*, CharacterModel& character, uint32_t attackLayerMask) {
    _currentAttackIndex = 0;
    _canInterruptCombo = _hasAttackHit = false;
    _animController = GetSceneObject().Get<AnimationController>();
    _attackLayerMask = attackLayerMask;
    // Must be read before the model is stored. It keeps a repeated Initialize from subscribing to
    // the spirit events twice.
    const bool isFirstTime = !_characterModel;
    _characterModel = &character;
    if (auto* inventory = GetSceneObject().Get<ISpiritHolder>(); inventory && isFirstTime) {
        inventory->onAutoAttackSpiritActivated.Add(this, &CombatController::ActivateSpirit);
        inventory->onAutoAttackSpiritDeactivated.Add(this, &CombatController::DeactivateSpirit);
    }
    SetEnabled(true);
}

// A null set leaves the character without attacks and counts as melee. The proc, if given, is cast
// once on the character itself, before AutoAttackChangedEvent is raised.
void CombatController::SetAutoAttack(AutoAttackSetModel* attackSet, EffectModel* autoAttackProc) {
    _attackSet = attackSet;
    _combatType = attackSet && attackSet->isRanged ? eCombatType::Ranged : eCombatType::Melee;
    if (attackSet && _characterModel && _characterModel->isPlayer) attackSet->Preload();
    SendEffectEvent(eEffectEvent::AutoAttackChanged);
    if (autoAttackProc) {
        SceneObject* self = &GetSceneObject();
        autoAttackProc->Preload();
        autoAttackProc->CreateAndCast(self, self, *MakeContext(self));
    }
    AutoAttackChangedEvent();
}

void CombatController::ActivateSpirit(const IAutoAttackSpirit& spirit) {
    const auto* player = GetSceneObject().Get<PlayerController>();
    if (!player) return;
    if (const auto attack = spirit.GetAutoAttack(player->ClassId())) SetAutoAttack(attack->attackSet, attack->proc);
    else _attackSet = _characterModel->autoAttack;
}

void CombatController::DeactivateSpirit() {
    if (!GetSceneObject().Get<PlayerController>()) return;
    _attackSet = _characterModel->autoAttack;
    SendEffectEvent(eEffectEvent::AutoAttackChanged);
}

ClassModel* CombatController::CharacterClass() const {
    return _characterModel ? _characterModel->characterClass.Get() : nullptr;
}

StatsComponent* CombatController::GetStatsComponent() const {
    return GetSceneObject().Get<StatsComponent>();
}

float CombatController::AttackRange() const {
    return _characterModel && _characterModel->autoAttack ? _characterModel->autoAttack->range : 0;
}

float CombatController::AttackMovementSlowFactor() const {
    return _attackSet ? _attackSet->movementSlowFactor : 0;
}

bool CombatController::CanChargeAttack() const {
    return GetCurrentAttack() && GetCurrentAttack()->canCharge;
}

// Attacks

AutoAttackModel* CombatController::GetCurrentAttack() const {
    return _attackSet ? (*_attackSet)[_currentAttackIndex] : nullptr;
}

AutoAttackModel* CombatController::ResetAttackSequence() {
    return OpenAttack(0);
}

AutoAttackModel* CombatController::IncrementAttackSequence() {
    return OpenAttack(_currentAttackIndex + 1);
}

// In a set of 3, going on from index 2 asks for 3, which is out of bounds and wraps to 0. A Random
// set ignores the requested index, so a reset draws a random attack as well. Clearing
// _hasAttackHit is what lets TryAttack land the new attack.
AutoAttackModel* CombatController::OpenAttack(int comboIndex) {
    const int count = _attackSet ? _attackSet->Count() : 0;
    if (count > 0 && _attackSet->setType == eSetType::Random) _currentAttackIndex = GetRandom().Range(0, count);
    else _currentAttackIndex = comboIndex < count ? comboIndex : 0;
    _canInterruptCombo = _hasAttackHit = false;
    return GetCurrentAttack();
}

ContextHandle CombatController::MakeContext(SceneObject* target) {
    ContextHandle context = EffectContext::Create();
    context->Initialize(&GetSceneObject(), target, *this);
    return context;
}

void CombatController::StartAttack(SceneObject* target) {
    SendEffectEvent(eEffectEvent::AutoAttackStart);
    const AutoAttackModel* attack = GetCurrentAttack();
    if (!attack || !attack->startAttackEffectModel) return;
    const ContextHandle context = MakeContext(target);
    context->Muted = _shouldMuteAutoAttackSounds > 0;
    attack->startAttackEffectModel->CreateAndCast(&GetSceneObject(), target, *context);
}

void CombatController::TryAttack(SceneObject* target) {
    const AutoAttackModel* attack = GetCurrentAttack();
    if (_hasAttackHit || !attack) return;
    if (IsRanged()) {
        // The last attack of a set lasts until its ResetCombo event, the others until
        // InterruptCombo: in a set of 3, index 2 uses the former, 0 and 1 the latter.
        const bool isLast = _currentAttackIndex == _attackSet->Count() - 1;
        const auto end = isLast ? eAnimationEvent::ResetCombo : eAnimationEvent::InterruptCombo;
        CastAttack(*attack, target, GetCurrentAttackEvent(end, AnimationLayer));
    } else {
        HitMeleeTargets(*attack);
    }
    SendEffectEvent(eEffectEvent::AutoAttackHit);
    // Set even when a melee swing found no victims, so a miss uses up the attack too.
    _hasAttackHit = true;
}

void CombatController::CastAttack(const AutoAttackModel& attack, SceneObject* target, float attackLength) {
    if (!attack.attackEffectModel) return;
    const ContextHandle context = MakeContext(target);
    context->SetValue("AttackLength", attackLength);
    context->Muted = _shouldMuteAutoAttackSounds > 0;
    attack.attackEffectModel->CreateAndCast(&GetSceneObject(), target, *context);
}

void CombatController::HitMeleeTargets(const AutoAttackModel& attack) {
    // Length and proc type are read once, so all victims of a swing get the same values, even if a
    // cast changes the attack.
    const float attackLength = GetCurrentAttackEvent(eAnimationEvent::InterruptCombo, 0);
    const eProcType proc = ProcOfAttack(_currentAttackIndex);
    for (const Ref<SceneObject>& victim : GetMeleeTargets()) {
        // An effect cast on an earlier victim may have destroyed this one, which empties its Ref.
        if (!victim) continue;
        CastAttack(attack, victim.Get(), attackLength);
        if (auto* stats = GetStatsComponent())
            stats->GetProcManager().FireEvent(proc, &GetSceneObject(), victim.Get(), 0);
    }
}

// Returns the event's time in the clip, or a fallback so that callers get a usable length: 1
// without a clip or if hitTime is -1, and the clip's length if the metadata or the event is
// missing. For a clip of length 1.2 with the event at 0.8 the result is 0.8; without that event it
// is 1.2.
float CombatController::GetCurrentAttackEvent(eAnimationEvent evt, int layer) const {
    const bool isAnimated = _animController && _animController->HasAnimator();
    const AnimationClip* clip = isAnimated ? _animController->GetPrimaryAnimationClip(layer) : nullptr;
    if (!clip) return 1;
    const auto* catalog = AnimationMetadataCatalog::Instance();
    const AnimationMetadata* metadata = catalog ? catalog->GetAnimationMetadata(clip->GetName()) : nullptr;
    if (!metadata) {
        LogWarning("Failed to find animation metadata for " + clip->GetName() + ". Did you forget to reload it?");
        return clip->length;
    }
    if (metadata->hitTime == -1) return 1;
    const float time = metadata->GetEventTime(evt);
    return time == -1 ? clip->length : time;
}

void CombatController::StartChargeAttack(SceneObject* target) {
    if (const AutoAttackModel* attack = GetCurrentAttack(); attack && attack->startChargeEffectModel)
        attack->startChargeEffectModel->CreateAndCast(&GetSceneObject(), target, *MakeContext(target));
    SendEffectEvent(eEffectEvent::ChargeAttackStart);
}

void CombatController::ChargeAttack(SceneObject* target, float timeHeld) {
    if (IsMelee()) return LogWarning("Melee charge attacks are not implemented");
    if (const AutoAttackModel* attack = GetCurrentAttack(); attack && attack->chargeEffectModel) {
        // With a maxChargeTime of 2, holding for 0.5 gives 0.25 normalised, and holding for 3 is
        // capped at 2 and gives 1. A maxChargeTime of 0 counts as fully charged, which avoids a
        // division by zero.
        const float held = std::min(timeHeld, attack->maxChargeTime);
        const ContextHandle context = MakeContext(target);
        context->SetValue("ChargeTimeNormalized", attack->maxChargeTime > 0 ? held / attack->maxChargeTime : 1);
        context->SetValue("ChargeTime", held);
        attack->chargeEffectModel->CreateAndCast(&GetSceneObject(), target, *context);
    }
    SendEffectEvent(eEffectEvent::ChargeAttackHit);
}

// Targets

bool CombatController::IsInRange(const SceneObject& target, float range) const {
    // Range is measured between the edges of both radii, on the ground plane. With radii of 0.5
    // each and a range of 2 the reach is 3, so a distance of 2.9 is in range and exactly 3 is not.
    const float reach = RadiusOf(target) + RadiusOf(GetSceneObject()) + range;
    return GameUtils::GetDistSqXZ(GetSceneObject().GetPosition(), target.GetPosition()) < reach * reach;
}

bool CombatController::HasLineOfSight(const Vec3& to, const SceneObject* ignore, bool ignoreOpponents) const {
    // Raises both ends of the ray, which could otherwise run along the floor and hit the Ground
    // layer.
    const Vec3 lift(0, 0.5f, 0);
    const uint32_t layers = GetLayerMask({"Ground", "Obstacle"}) | (ignoreOpponents ? 0 : _attackLayerMask);
    const auto hit = Cast::Between(GetSceneObject().GetPosition() + lift, to + lift, layers).FindFirst();
    // Only the first hit counts. If it is the ignored object the view is clear, so a caller can
    // pass the target itself.
    return !hit || &hit->collider->GetSceneObject() == ignore;
}

SceneObject* CombatController::GetCurrentTarget() const {
    const auto* targeting = GetSceneObject().Get<CharacterTargetingComponent>();
    return targeting ? targeting->AttackTarget() : nullptr;
}

int CombatController::EnemiesAttackingMe() const {
    return static_cast<int>(std::ranges::count_if(_attackers, BaseStatsComponent::IsLiving));
}

void CombatController::OnStartAttack(SceneObject& attacker) {
    std::erase(_attackers, nullptr);
    _attackers.emplace_back(&attacker);
}

void CombatController::OnStopAttack(SceneObject& attacker) {
    std::erase(_attackers, &attacker);
}

SceneObject* CombatController::GetAnyTargetInRange() const {
    for (const Collider* collider : FindColliders(GetSceneObject().GetPosition(), AttackRange(), _attackLayerMask)) {
        if (!collider->GetSceneObject().Get<DestructibleComponent>()) return &collider->GetSceneObject();
    }
    return nullptr;
}

std::vector<SceneObject*> CombatController::FindObjectsInCone() const {
    const SceneObject& self = GetSceneObject();
    auto colliders = FindColliders(self.GetPosition(), AttackRange() + RadiusOf(self), _attackLayerMask);
    std::ranges::stable_sort(colliders, Effect::SortTargetCollider);
    std::vector<SceneObject*> objects;
    for (const Collider* collider : colliders) {
        SceneObject& object = collider->GetSceneObject();
        const float angle = Angle(self.GetForward(), object.GetPosition() - self.GetPosition());
        // The width covers both sides: 90 degrees admits angles below 45 to the left and to the
        // right. _attackSet must not be null, which GetMeleeTargets ensures by checking the attack
        // first.
        if (angle < _attackSet->coneWidthDegrees / 2) objects.push_back(&object);
    }
    return objects;
}

std::vector<Ref<SceneObject>> CombatController::GetMeleeTargets() const {
    const AutoAttackModel* attack = GetCurrentAttack();
    if (!attack) return {};
    const StatsComponent* stats = GetStatsComponent();
    // Fractions of an extra target are dropped: a maxVictims of 2 with 1.7 extra gives room for 3.
    float room = float(attack->maxVictims) + (stats ? std::trunc(stats->ExtraAutoAttackTargets.Value()) : 0);

    auto candidates = FindObjectsInCone();
    // The current target gets the first place, so others can't use up the room before it; they
    // keep their sorted order.
    std::ranges::stable_partition(candidates, [this](auto* object) { return object == GetCurrentTarget(); });
    std::vector<Ref<SceneObject>> victims;
    for (SceneObject* candidate : candidates) {
        if (room <= 0) break;
        victims.emplace_back(candidate);
        // Objects that don't count are hit without using up room, but only while some is left.
        // With room for 1, the order uncounted, counted, uncounted hits the first two.
        if (CountsAsVictim(*candidate)) --room;
    }
    return victims;
}

}  // namespace game
