#include "combat/CombatDriver.h"

#include "combat/events/EffectEvents.h"
#include "combat/fighter/Combatant.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "shell/boot/GameStateManager.h"

namespace game {

DESCRIBE_MEMBERS(CombatDriver)

static Global<Ref<CombatDriver>> current;

CombatDriver* CombatDriver::Current() {
    return current->Get();
}

void CombatDriver::MakeCurrent() {
    *current = this;
}

bool CombatDriver::IsInCombatView() const {
    return GameStateManager::IsInCombatView();
}

std::vector<CombatDamageSyncData> CombatDriver::GetDamageDataList(int, const CombatantIndex&, const CombatantIndex&,
                                                                  int32_t) {
    return {};
}

bool CombatDriver::StartEffect(const CombatDamageSyncData& damage) {
    Combatant* target = GetCombatant(damage.TargetIndex);
    if (!target) {
        QZ::Debug::LogError("StartEffect: target not found, waiting for create {0}", damage.TargetIndex.ToString());
        return false;
    }
    const auto reaction = std::make_shared<ReactionEffectEvent>();
    reaction->Sender = damage.SourceIndex;
    reaction->Target = damage.TargetIndex;
    reaction->Damage = reaction->Show = damage.Damage;
    reaction->IsCritical = damage.IsCrit;
    target->StartEffect(reaction);
    return true;
}

Task CombatDriver::AddCombatantAsync(CombatantData data, CombatantAttributes) {
    QZ::Debug::LogError("{0} can't add fighters to a running battle; {1} is left out", GetName(),
                        data.Index.ToString());
    co_return;
}

void CombatDriver::PlaySkillCinematic(const std::string&, const std::string&, const Delegate<void()>& onClose) {
    onClose();
}

Combatant* FindCombatant(const std::optional<CombatantIndex>& index) {
    return index && *current ? (*current)->GetCombatant(*index) : nullptr;
}

std::vector<Combatant*> FindCombatants(const std::vector<CombatantIndex>& indices) {
    std::vector<Combatant*> fighters;
    for (const CombatantIndex& index : indices) {
        if (Combatant* fighter = FindCombatant(index)) fighters.push_back(fighter);
    }
    return fighters;
}

std::vector<Combatant*> GetAllCombatants() {
    return *current ? (*current)->GetCombatants() : std::vector<Combatant*>();
}

}  // namespace game
