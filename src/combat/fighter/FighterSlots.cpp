/*
 * Keeps two teams of fighters in rows of slots whose length is set at construction, from entry to
 * exit. SeatNow and LoadAndSeat each fetch an object from the pool and pass it to Seat, which
 * builds the body, stores it and runs the newcomer's setUp. WaitUntilReady holds a task until
 * fighters are placed and dressed, and Join brings one into the running battle. On the way out a
 * fighter is cleaned before its body returns to the pool.
 */
#include "combat/fighter/FighterSlots.h"

#include "characters/looks/CharacterVariant.h"
#include "combat/events/CombatGameEvents.h"
#include "combat/fighter/Combatant.h"
#include "combat/hud/bars/HealthBar2D.h"
#include "core/runtime/Debug.h"
#include "engine/frame/Clock.h"
#include "shell/events/EventManager.h"
#include "shell/pools/ObjectManager.h"

namespace game {

using namespace QZ;

constexpr const char* kPlaceholderModel = "P001-Variant";
/// In real seconds.
constexpr double kLongestDressing = 10;

FighterSlots::FighterSlots(int32_t teamLength) {
    for (auto& team : slots) team.resize(teamLength);
}

// The team is tested first, because the last test uses it to index the slots. With a team length
// of 5, {1, 4} is on the stage, while {1, 5} and {2, 0} aren't.
bool FighterSlots::IsOnStage(const CombatantIndex& index) const {
    return index.TeamIndex >= 0 && index.TeamIndex < kTeamCount && index.IndexOnTeam >= 0 &&
           index.IndexOnTeam < std::ssize(slots[index.TeamIndex]);
}

Combatant* FighterSlots::GetCombatant(const CombatantIndex& index) const {
    return IsOnStage(index) ? slots[index.TeamIndex][index.IndexOnTeam].fighter.Get() : nullptr;
}

std::vector<Combatant*> FighterSlots::GetCombatants() const {
    std::vector<Combatant*> fighters;
    for (const auto& team : slots) {
        for (const FighterBody& body : team) {
            if (body.fighter) fighters.push_back(body.fighter.Get());
        }
    }
    return fighters;
}

int32_t FighterSlots::GetTeamLength(int32_t team) const {
    return team >= 0 && team < kTeamCount ? int32_t(slots[team].size()) : 0;
}

int32_t FighterSlots::GetTeamCount(int32_t team) const {
    int32_t count = 0;
    for (int32_t slot = 0; slot < GetTeamLength(team); ++slot) count += GetCombatant({team, slot}) != nullptr;
    return count;
}

// Entering the stage

bool FighterSlots::Seat(const Newcomer& newcomer, SceneObject* pooled) {
    // True tells the caller to stop trying, not that the newcomer was seated: with the slot taken
    // or the anchor gone, a placeholder model wouldn't help either.
    if (!newcomer.anchor || GetCombatant(newcomer.index)) {
        const char* reason = newcomer.anchor ? "already exists" : "the stage has gone for";
        Debug::LogError("SetupTeamsCoroutine Callback: {0} {1}", reason, newcomer.index.ToString());
        if (pooled) ObjectManager::DestroyManagedObject(pooled);
        return true;
    }
    const FighterBody body = FighterBody::Build(pooled, newcomer.equipments, *newcomer.anchor);
    if (!body.fighter) return false;
    // Stored before setUp runs, so that the setup can already find the fighter by its index.
    slots[newcomer.index.TeamIndex][newcomer.index.IndexOnTeam] = body;
    newcomer.setUp(*body.fighter);
    return true;
}

void FighterSlots::SeatNow(const Newcomer& newcomer) {
    // If the placeholder fails as well, the slot stays empty.
    for (const std::string& model : {newcomer.model, std::string(kPlaceholderModel)}) {
        if (!newcomer.anchor) return;
        SceneObject* pooled = ObjectManager::GetNext(CharacterVariant::PathOf(model), newcomer.anchor->GetPosition(),
                                                     newcomer.anchor->GetRotation());
        if (Seat(newcomer, pooled)) return;
    }
}

// The newcomer is taken by value, since the caller's object may be gone when the task resumes
// after a wait.
Task FighterSlots::LoadAndSeat(Newcomer newcomer) {
    const std::array<std::string, 2> models{newcomer.model, kPlaceholderModel};
    for (const std::string& model : models) {
        // Tested again for each model, as the anchor may vanish while the previous one loads.
        if (!newcomer.anchor) co_return;
        if (model.empty()) continue;
        Answer<bool> isSeated;
        // When the task is stopped, this owner is destroyed, and the pool doesn't hand out the object.
        const Tracked request;
        // Seat runs inside the callback, so the object is already in its slot or given back when
        // the task resumes.
        const auto seat = [&](SceneObject* pooled) { isSeated.Callback()(Seat(newcomer, pooled)); };
        ObjectManager::GetNextAsync(CharacterVariant::PathOf(model), newcomer.anchor->GetPosition(),
                                    newcomer.anchor->GetRotation(), {&request, seat});
        co_await isSeated;
        if (isSeated.Result()) co_return;
    }
}

Task FighterSlots::WaitUntilReady(std::vector<CombatantIndex> indices) {
    for (const CombatantIndex& index : indices) {
        while (!GetCombatant(index) && loading.IsRunning()) co_await NextFrame();
    }
    // One deadline for all the fighters, counted from the end of placing: if the first takes 7
    // seconds to dress, the others have 3 left. The placing itself has no time limit, but ends
    // when the loading task does.
    const double limit = GetClock().RealTime() + kLongestDressing;
    for (const CombatantIndex& index : indices) {
        const Ref fighter = GetCombatant(index);
        while (fighter && !fighter->Ready && GetClock().RealTime() < limit) co_await NextFrame();
        if (fighter && !fighter->Ready)
            Debug::LogError("{0} isn't dressed in time, and fights as it is", index.ToString());
    }
}

void FighterSlots::Join(Combatant& fighter, const CombatantAttributes& attributes) {
    fighter.Attributes = attributes;
    fighter.OnReady();
    if (const Ref bar = fighter.HealthBar) {
        bar->SetMaxHp(attributes.getMaxHP());
        bar->SetHp(attributes.getHp());
        bar->SetShield(attributes.getShield());
    }
    // Raised last, so that listeners meet a fighter whose attributes and health bar are filled in.
    EventManager::Raise(CombatAddCombatantEvent{.Combatant = &fighter});
}

// Leaving the stage

void FighterSlots::RemoveCombatant(const CombatantIndex& index) {
    const Ref fighter = GetCombatant(index);
    if (!fighter) return;
    // Raised while the fighter is still in its slot, so that listeners can look it up.
    EventManager::Raise(CombatRemoveCombatantEvent{.Combatant = fighter});
    fighter->CleanCombat();
    slots[index.TeamIndex][index.IndexOnTeam].GiveBack();
}

void FighterSlots::CleanupTeam(int32_t team) {
    // An unknown team ends the loop at once, and empty slots are passed over by RemoveCombatant.
    for (int32_t slot = 0; IsOnStage({team, slot}); ++slot) RemoveCombatant({team, slot});
}

void FighterSlots::Clear() {
    // No CombatRemoveCombatantEvent: the battle is over, and nobody listens any more.
    StopLoading();
    // Loading has to stop before this, or a late newcomer could be seated in a slot that was just
    // emptied.
    for (auto& team : slots) {
        for (FighterBody& body : team) {
            if (body.fighter) body.fighter->CleanCombat();
            body.GiveBack();
        }
    }
}

}  // namespace game
