#include "combat/tree/TreeStage.h"

#include "characters/looks/CharacterVariant.h"
#include "characters/moves/effects/FXHelper.h"
#include "combat/events/CombatGameEvents.h"
#include "combat/fighter/Combatant.h"
#include "combat/fighter/Formations.h"
#include "combat/hud/bars/HealthBar2D.h"
#include "combat/live/CombatStage.h"
#include "core/runtime/Debug.h"
#include "engine/frame/Clock.h"
#include "render/particles/PSPoolManager.h"
#include "shell/events/EventManager.h"
#include "shell/pools/ObjectManager.h"

namespace game {

using namespace QZ;

namespace {

constexpr int kBackRow = 2;
/// Real seconds between two rows, so that no frame has to build all models.
constexpr double kLoadInterval = 0.25;
constexpr float kSpawnInterval = 0.5f;
constexpr double kLongestDressing = 10;
constexpr Vec3 kOffStage{1000, 0, 0};
constexpr const char* kEntranceEffect = "fx_TY_chuchang_feng";

bool IsDefender(const CombatantIndex& index) {
    return index.TeamIndex == CombatLogic::DefenderTeamIndex;
}

/// The camera shows the defenders first if they come in several rows.
bool HasStagedEntrance(const std::vector<TeamComparer::Entry>& list) {
    std::set<int> rows;
    for (const auto& [index, data] : list) {
        if (IsDefender(index)) rows.insert(data.Row());
    }
    return rows.size() > 1;
}

}  // namespace

bool TreeStage::IsOnStage(const CombatantIndex& index) {
    return index.TeamIndex >= 0 && index.TeamIndex < kTeamCount && index.IndexOnTeam >= 0 &&
           index.IndexOnTeam < kTeamLength;
}

Combatant* TreeStage::GetCombatant(const CombatantIndex& index) const {
    return IsOnStage(index) ? slots[index.TeamIndex][index.IndexOnTeam].fighter.Get() : nullptr;
}

std::vector<Combatant*> TreeStage::GetCombatants() const {
    std::vector<Combatant*> fighters;
    for (const auto& team : slots) {
        for (const FighterBody& body : team) {
            if (body.fighter) fighters.push_back(body.fighter.Get());
        }
    }
    return fighters;
}

int32_t TreeStage::GetTeamCount(int32_t team) const {
    int32_t count = 0;
    for (int32_t slot = 0; slot < kTeamLength; ++slot) count += GetCombatant({team, slot}) != nullptr;
    return count;
}

// Where the fighters stand

TreeStage::Entries TreeStage::GetPlacementList(std::initializer_list<int32_t> teams) {
    Entries list;
    for (const int32_t team : teams) {
        const TeamData* wave = CombatLogic::Instance().CurrentTeamData(team);
        if (!wave) Debug::LogError("Team {0} has no current wave; nobody of it enters", team);
        for (const CombatantData& data : wave ? wave->Team : std::vector<CombatantData>()) {
            const bool isDouble = std::ranges::count(list, data.Index, &Entry::first) > 0;
            if (IsOnStage(data.Index) && !isDouble) list.emplace_back(data.Index, data);
            else Debug::LogError("The stage has no slot for {0}; {1} is left out", data.Index.ToString(), data.Name);
        }
    }
    std::ranges::stable_sort(list, TeamComparer());
    return list;
}

SceneObject* TreeStage::FindAnchor(const CombatantData& data) const {
    const TeamData* wave = CombatLogic::Instance().CurrentTeamData(data.Index.TeamIndex);
    auto* formations = Formations::Instance();
    if (!wave || !formations || !IsOnStage(data.Index)) {
        Debug::LogError("There is no position {0}", data.Index.ToString());
        return nullptr;
    }
    const FormationSide side = CombatLogic::Instance().GetSide(data.Index.TeamIndex);
    return formations->GetPositionTransform(side, wave->Layout, data.Position());
}

bool TreeStage::IsHidden(const CombatantIndex& index) const {
    const Combatant* fighter = GetCombatant(index);
    return !fighter || fighter->GetSceneObject().GetLocalPosition() != Vec3(0);
}

// The entrance

void TreeStage::SetupTeams() {
    StopLoading();
    for (const auto& [index, data] :
         GetPlacementList({CombatLogic::ChallengerTeamIndex, CombatLogic::DefenderTeamIndex})) {
        if (Combatant* present = GetCombatant(index)) {
            Debug::Log("SetupTeams: position not empty {0}", index.ToString());
            present->ResetPosition();
        } else if (SceneObject* anchor = FindAnchor(data)) {
            SeatNow(data, *anchor);
        }
    }
    EventManager::Raise(CombatTeamsSpawnEvent{.Spawned = true});
}

void TreeStage::SetupTeam(int32_t team) {
    for (const auto& [index, data] : GetPlacementList({team})) {
        if (GetCombatant(index)) Debug::LogWarning("SetupTeam: position not empty {0}", index.ToString());
        else if (SceneObject* anchor = FindAnchor(data)) SeatNow(data, *anchor);
    }
}

Task TreeStage::SetupTeamCoroutine(int32_t team) {
    std::vector<TaskHandle> loads;
    for (const auto& [index, data] : GetPlacementList({team})) {
        if (GetCombatant(index)) Debug::LogWarning("SetupTeamCoroutine: position not empty {0}", index.ToString());
        else loads.push_back(StartTask(LoadAndSeat(data, FindAnchor(data), false), this));
    }
    for (const TaskHandle& load : loads) {
        if (load.IsRunning()) co_await load;
    }
}

Task TreeStage::SetupTeamsCoroutine() {
    DestroyFighters();
    const Entries list = GetPlacementList({CombatLogic::ChallengerTeamIndex, CombatLogic::DefenderTeamIndex});
    const bool isStaged = HasStagedEntrance(list);
    if (isStaged) {
        co_await NextFrame();
        EventManager::Raise(CombatTeamsSpawnEvent{.Spawned = false});
    }
    loading = StartTask(LoadCharactersCoroutine(list, isStaged), this);
    co_await SpawnCharactersCoroutine(list, isStaged);
    if (isStaged) EventManager::Raise(CombatTeamsSpawnEvent{.Spawned = true});
}

Task TreeStage::LoadCharactersCoroutine(Entries list, bool isStaged) {
    double nextBatch = 0;
    for (int row = kBackRow; row >= 0; --row) {
        while (GetClock().RealTime() < nextBatch) co_await NextFrame();
        std::vector<TaskHandle> loads;
        bool isEmpty = true;
        for (const auto& [index, data] : list) {
            // Whoever couldn't be loaded with an earlier row gets another chance.
            const bool isRetried = isStaged && !IsDefender(index) && data.Row() > row && !GetCombatant(index);
            if (data.Row() != row && !isRetried) continue;
            isEmpty = false;
            if (Combatant* present = GetCombatant(index)) {
                Debug::Log("SetupTeamsCoroutine: position not empty {0}", index.ToString());
                present->ResetPosition();
            } else {
                loads.push_back(StartTask(LoadAndSeat(data, FindAnchor(data), true), this));
            }
        }
        for (const TaskHandle& load : loads) {
            if (load.IsRunning()) co_await load;
        }
        if (!isEmpty) nextBatch = GetClock().RealTime() + kLoadInterval;
    }
}

Task TreeStage::SpawnCharactersCoroutine(Entries list, bool isStaged) {
    float interval = 0;
    for (int row = kBackRow; row >= 0; --row) {
        const double due = GetClock().RealTime() + interval;
        Entries batch;
        for (const Entry& entry : list) {
            const auto& [index, data] = entry;
            const bool isLate = isStaged && !IsDefender(index) && data.Row() > row && IsHidden(index);
            if (data.Row() == row || isLate) batch.push_back(entry);
        }
        if (batch.empty()) continue;

        co_await WaitUntilReady(batch);
        while (GetClock().RealTime() < due) co_await NextFrame();
        if (interval <= 0) co_await NextFrame();
        for (const auto& [index, data] : batch) {
            if (Combatant* fighter = GetCombatant(index)) Reveal(*fighter);
        }
        interval = kSpawnInterval;
    }
    co_await Seconds(interval);
}

Task TreeStage::WaitUntilReady(Entries batch) {
    for (const auto& [index, data] : batch) {
        while (!GetCombatant(index) && loading.IsRunning()) co_await NextFrame();
    }
    const double limit = GetClock().RealTime() + kLongestDressing;
    for (const auto& [index, data] : batch) {
        const Ref fighter = GetCombatant(index);
        while (fighter && !fighter->Ready && GetClock().RealTime() < limit) co_await NextFrame();
        if (fighter && !fighter->Ready)
            Debug::LogError("{0} isn't dressed in time, and fights as it is", index.ToString());
    }
}

void TreeStage::Reveal(Combatant& fighter) {
    fighter.ResetPosition();
    fighter.TryEntryAction();
    fighter.PlayEffect(Combatant::NamedEffect(kEntranceEffect, false), true);
}

// Models

void TreeStage::SeatNow(const CombatantData& data, SceneObject& anchor) {
    for (const std::string& model : {data.Model, std::string(CombatStage::kPlaceholderModel)}) {
        SceneObject* pooled =
            ObjectManager::GetNext(CharacterVariant::PathOf(model), anchor.GetPosition(), anchor.GetRotation());
        if (Seat(pooled, data, anchor, false)) return;
    }
}

Task TreeStage::LoadAndSeat(CombatantData data, Ref<SceneObject> anchor, bool isHidden) {
    const std::array<std::string, 2> models{data.Model, CombatStage::kPlaceholderModel};
    for (const std::string& model : models) {
        if (!anchor) co_return;
        Answer<bool> isSeated;
        // The pool lends nothing once this is gone, as it is when the task is stopped.
        const Tracked request;
        const auto seat = [&](SceneObject* pooled) {
            isSeated.Callback()(anchor && Seat(pooled, data, *anchor, isHidden));
        };
        ObjectManager::GetNextAsync(CharacterVariant::PathOf(model), anchor->GetPosition(), anchor->GetRotation(),
                                    {&request, seat});
        co_await isSeated;
        if (isSeated.Result()) co_return;
    }
}

bool TreeStage::Seat(SceneObject* pooled, const CombatantData& data, SceneObject& anchor, bool isHidden) {
    if (GetCombatant(data.Index)) {
        Debug::LogWarning("SetupTeamsCoroutine Callback: already exists {0}", data.Index.ToString());
        if (pooled) ObjectManager::DestroyManagedObject(pooled);
        return true;
    }
    const FighterBody body = FighterBody::Build(pooled, data.Equipments, anchor);
    if (!body.fighter) return false;

    const std::string path = CharacterVariant::PathOf(data.Model);
    toRemove.insert(path);
    if (data.Index.TeamIndex == CombatLogic::Instance().LocalPlayerTeamIndex) toPreserve.insert(path);
    SlotOf(data.Index) = body;
    body.fighter->SetupCombat(data);
    // The server tells them in the first turn. Until then they are unknown, which isn't the same as 0.
    body.fighter->Attributes.Clear();
    if (isHidden) body.fighter->GetSceneObject().SetLocalPosition(kOffStage);
    else body.fighter->TryEntryAction();
    return true;
}

// Joining and leaving

void TreeStage::AddCombatant(const CombatantData& data, const CombatantAttributes& attributes) {
    if (GetCombatant(data.Index)) return Debug::LogError("AddCombatant: position not empty {0}", data.Index.ToString());
    SceneObject* anchor = FindAnchor(data);
    if (!anchor) return;
    SeatNow(data, *anchor);
    Join(data, attributes);
}

Task TreeStage::AddCombatantAsync(CombatantData data, CombatantAttributes attributes) {
    if (GetCombatant(data.Index)) {
        Debug::LogError("AddCombatantCoroutine: position not empty {0}", data.Index.ToString());
        co_return;
    }
    co_await LoadAndSeat(data, FindAnchor(data), false);
    Join(data, attributes);
}

void TreeStage::Join(const CombatantData& data, const CombatantAttributes& attributes) {
    Combatant* fighter = GetCombatant(data.Index);
    if (!fighter) return;
    fighter->Attributes = attributes;
    fighter->OnReady();
    if (const Ref bar = fighter->HealthBar) {
        bar->SetMaxHp(attributes.getMaxHP());
        bar->SetHp(attributes.getHp());
        bar->SetShield(attributes.getShield());
    }
    CombatLogic& combat = CombatLogic::Instance();
    // The next wave may have been named while the model was loading.
    if (combat.CurrentTeamData(data.Index.TeamIndex))
        combat.TeamDatas[combat.CurrentTeamIndex[data.Index.TeamIndex]].Team.push_back(data);
    EventManager::Raise(CombatAddCombatantEvent{.Combatant = fighter});
}

void TreeStage::RemoveCombatant(const CombatantIndex& index) {
    const Ref fighter = GetCombatant(index);
    if (!fighter) return;
    EventManager::Raise(CombatRemoveCombatantEvent{.Combatant = fighter});
    fighter->CleanCombat();
    SlotOf(index).GiveBack();
}

void TreeStage::CleanupTeam(int32_t team) {
    for (int32_t slot = 0; slot < kTeamLength; ++slot) RemoveCombatant({team, slot});
}

void TreeStage::CleanupTeams() {
    framesToDestruction = 1;
    for (Combatant* fighter : GetCombatants()) fighter->GetFXHelper().StopAll(true);
}

void TreeStage::UpdateDestroyDudes() {
    if (framesToDestruction < 0) return;
    if (framesToDestruction-- > 0)
        return Debug::Log("CombatEventReceiver.UpdateDestroyDudes: waiting for destroy dudes");
    Debug::Log("CombatEventReceiver.UpdateDestroyDudes: destroy dudes");
    DestroyFighters();
    PSPoolManager::Instance()->Update();
    for (const std::string& path : toRemove) {
        if (!toPreserve.contains(path)) ObjectManager::RemoveResource(path, false);
    }
    toRemove.clear();
    toPreserve.clear();
}

void TreeStage::DestroyFighters() {
    StopLoading();
    framesToDestruction = -1;
    for (auto& team : slots) {
        for (FighterBody& body : team) {
            if (body.fighter) body.fighter->CleanCombat();
            body.GiveBack();
        }
    }
}

}  // namespace game
