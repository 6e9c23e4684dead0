/*
 * Brings the fighters of the current waves onto their formation positions and takes them away
 * again. GetPlacementList picks and sorts the fighters, Describe prepares each for its slot, and
 * the loading and seating fill the slots. In the row-by-row entrance, one task loads fighters off
 * stage while another waits for them and reveals them; they meet only through the slots. On the
 * way, Describe collects model paths, which UpdateDestroyDudes uses for unloading after
 * CleanupTeams has started its countdown.
 */
#include "combat/tree/TreeStage.h"

#include "characters/looks/CharacterVariant.h"
#include "characters/moves/effects/FXHelper.h"
#include "combat/CombatLogic.h"
#include "combat/events/CombatGameEvents.h"
#include "combat/fighter/Combatant.h"
#include "combat/fighter/Formations.h"
#include "core/runtime/Debug.h"
#include "engine/frame/Clock.h"
#include "render/particles/PSPoolManager.h"
#include "shell/events/EventManager.h"
#include "shell/pools/ObjectManager.h"

namespace game {

using namespace QZ;

namespace {

// Rows are counted down from here to 0, so the highest row number enters first.
constexpr int kBackRow = 2;
/// Real seconds between two rows, so that no frame has to build all models.
constexpr float kRowInterval = 0.5f;
// A local position. IsHidden relies on it differing from zero.
constexpr Vec3 kOffStage{1000, 0, 0};
constexpr const char* kEntranceEffect = "fx_TY_chuchang_feng";

bool IsDefender(const CombatantIndex& index) {
    return index.TeamIndex == CombatLogic::DefenderTeamIndex;
}

/// The camera shows the defenders first if they come in several rows.
bool HasStagedEntrance(const std::vector<TeamComparer::Entry>& list) {
    // A set, so that several defenders in the same row count once. Two defenders in row 2 give no
    // staged entrance; one in row 2 and one in row 0 do.
    std::set<int> rows;
    for (const auto& [index, data] : list) {
        if (IsDefender(index)) rows.insert(data.Row());
    }
    return rows.size() > 1;
}

}  // namespace

// Where the fighters stand

TreeStage::Entries TreeStage::GetPlacementList(std::initializer_list<int32_t> teams) const {
    Entries list;
    for (const int32_t team : teams) {
        const TeamData* wave = CombatLogic::Instance().CurrentTeamData(team);
        if (!wave) Debug::LogError("Team {0} has no current wave; nobody of it enters", team);
        for (const CombatantData& data : wave ? wave->Team : std::vector<CombatantData>()) {
            // The first fighter with an index keeps the slot; a second one is logged and left out.
            const bool isDouble = std::ranges::count(list, data.Index, &Entry::first) > 0;
            if (IsOnStage(data.Index) && !isDouble) list.emplace_back(data.Index, data);
            else Debug::LogError("The stage has no slot for {0}; {1} is left out", data.Index.ToString(), data.Name);
        }
    }
    // Stable, so fighters that compare as equal stay in the order of the teams passed in and of
    // their wave.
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

// An empty slot counts as hidden too, so a fighter who is still missing stays due for a later row.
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
            // A fighter who is already there is kept and put back in position, while SetupTeam
            // only logs a warning.
            present->ResetPosition();
        } else {
            SeatNow(Describe(data, false));
        }
    }
    EventManager::Raise(CombatTeamsSpawnEvent{.Spawned = true});
}

void TreeStage::SetupTeam(int32_t team) {
    for (const auto& [index, data] : GetPlacementList({team})) {
        if (GetCombatant(index)) Debug::LogWarning("SetupTeam: position not empty {0}", index.ToString());
        else SeatNow(Describe(data, false));
    }
}

Task TreeStage::SetupTeamCoroutine(int32_t team) {
    std::vector<TaskHandle> loads;
    for (const auto& [index, data] : GetPlacementList({team})) {
        if (GetCombatant(index)) Debug::LogWarning("SetupTeamCoroutine: position not empty {0}", index.ToString());
        else loads.push_back(StartTask(LoadAndSeat(Describe(data, false)), this));
    }
    for (const TaskHandle& load : loads) {
        // The loads run side by side, so one may have ended while an earlier one was awaited.
        if (load.IsRunning()) co_await load;
    }
}

Task TreeStage::SetupTeamsCoroutine() {
    Clear();
    // The last battle's fighters were removed already.
    framesToDestruction = -1;
    const Entries list = GetPlacementList({CombatLogic::ChallengerTeamIndex, CombatLogic::DefenderTeamIndex});
    const bool isStaged = HasStagedEntrance(list);
    if (isStaged) {
        co_await NextFrame();
        EventManager::Raise(CombatTeamsSpawnEvent{.Spawned = false});
    }
    // Runs beside the spawning below, which waits for the slots that this task fills.
    loading = StartTask(LoadCharactersCoroutine(list, isStaged), this);
    co_await SpawnCharactersCoroutine(list, isStaged);
    if (isStaged) EventManager::Raise(CombatTeamsSpawnEvent{.Spawned = true});
}

/// Loads all rows in the background, also the first one, so that no frame has to wait for a model.
Task TreeStage::LoadCharactersCoroutine(Entries list, bool isStaged) {
    double nextBatch = 0;
    for (int row = kBackRow; row >= 0; --row) {
        while (GetClock().RealTime() < nextBatch) co_await NextFrame();
        const double start = GetClock().RealTime();
        std::vector<TaskHandle> loads;
        bool isEmpty = true;
        for (const auto& [index, data] : list) {
            // Retries fighters that couldn't be loaded with an earlier row.
            const bool isRetried = isStaged && !IsDefender(index) && data.Row() > row && !GetCombatant(index);
            if (data.Row() != row && !isRetried) continue;
            isEmpty = false;
            if (Combatant* present = GetCombatant(index)) {
                Debug::Log("SetupTeamsCoroutine: position not empty {0}", index.ToString());
                present->ResetPosition();
            } else {
                loads.push_back(StartTask(LoadAndSeat(Describe(data, true)), this));
            }
        }
        for (const TaskHandle& load : loads) {
            if (load.IsRunning()) co_await load;
        }
        // A row without fighters adds no delay.
        if (!isEmpty) nextBatch = start + kRowInterval;
    }
}

Task TreeStage::SpawnCharactersCoroutine(Entries list, bool isStaged) {
    float interval = 0;
    for (int row = kBackRow; row >= 0; --row) {
        // Measured before the wait for the models, so loading time counts towards the interval.
        // The first row to enter has an interval of 0.
        const double due = GetClock().RealTime() + interval;
        Entries batch;
        for (const Entry& entry : list) {
            const auto& [index, data] = entry;
            // In a staged entrance, a challenger of an earlier row who is still hidden is taken
            // along. One from row 2 who wasn't ready then gets another chance with row 1, and
            // again with row 0.
            const bool isLate = isStaged && !IsDefender(index) && data.Row() > row && IsHidden(index);
            if (data.Row() == row || isLate) batch.push_back(entry);
        }
        if (batch.empty()) continue;

        std::vector<CombatantIndex> indices;
        for (const auto& [index, data] : batch) indices.push_back(index);
        co_await WaitUntilReady(indices);
        while (GetClock().RealTime() < due) co_await NextFrame();
        if (interval <= 0) co_await NextFrame();
        for (const auto& [index, data] : batch) {
            // The slot can still be empty if the fighter couldn't be loaded.
            if (Combatant* fighter = GetCombatant(index)) Reveal(*fighter);
        }
        interval = kRowInterval;
    }
    // Gives the last row its interval as well before the task ends; if nobody entered, this is 0.
    co_await Seconds(interval);
}

void TreeStage::Reveal(Combatant& fighter) {
    // Comes first, as the fighter may still stand at kOffStage, and the entry action and effect
    // belong on the stage.
    fighter.ResetPosition();
    fighter.TryEntryAction();
    fighter.PlayEffect(Combatant::NamedEffect(kEntranceEffect, false), true);
}

TreeStage::Newcomer TreeStage::Describe(const CombatantData& data, bool entersLater) {
    // The data is captured by value, because this can run after a load, when the caller's
    // reference may be gone.
    const auto setUp = [this, data, entersLater](Combatant& fighter) {
        const std::string path = CharacterVariant::PathOf(data.Model);
        toRemove.insert(path);
        // Paths in both sets stay loaded, so a model that the enemy shares with the player's team
        // is kept.
        if (data.Index.TeamIndex == CombatLogic::Instance().LocalPlayerTeamIndex) toPreserve.insert(path);
        fighter.SetupCombat(data);
        // The server sends the attributes in the first turn. Until then they are unknown, which isn't the same as 0.
        fighter.Attributes.Clear();
        if (entersLater) fighter.GetSceneObject().SetLocalPosition(kOffStage);
        else fighter.TryEntryAction();
    };
    return {data.Index, data.Model, data.Equipments, FindAnchor(data), {this, setUp}};
}

// Joining and leaving

void TreeStage::AddCombatant(const CombatantData& data, const CombatantAttributes& attributes) {
    if (GetCombatant(data.Index)) return Debug::LogError("AddCombatant: position not empty {0}", data.Index.ToString());
    SeatNow(Describe(data, false));
    JoinWave(data, attributes);
}

// The arguments are taken by value, since they are needed again after the load has suspended this
// task.
Task TreeStage::AddCombatantAsync(CombatantData data, CombatantAttributes attributes) {
    if (GetCombatant(data.Index)) {
        Debug::LogError("AddCombatantCoroutine: position not empty {0}", data.Index.ToString());
        co_return;
    }
    co_await LoadAndSeat(Describe(data, false));
    JoinWave(data, attributes);
}

void TreeStage::JoinWave(const CombatantData& data, const CombatantAttributes& attributes) {
    Combatant* fighter = GetCombatant(data.Index);
    // The slot is still empty if loading failed; the wave must not list a fighter who isn't there.
    if (!fighter) return;
    CombatLogic& combat = CombatLogic::Instance();
    // The next wave may have been named while the model was loading.
    if (combat.CurrentTeamData(data.Index.TeamIndex))
        combat.TeamDatas[combat.CurrentTeamIndex[data.Index.TeamIndex]].Team.push_back(data);
    Join(*fighter, attributes);
}

void TreeStage::CleanupTeams() {
    // Effects stop now, but the fighters stay until the countdown in UpdateDestroyDudes has run
    // out.
    framesToDestruction = 1;
    for (Combatant* fighter : GetCombatants()) fighter->GetFXHelper().StopAll(true);
}

void TreeStage::UpdateDestroyDudes() {
    if (framesToDestruction < 0) return;
    // Starting from 1, the first call lowers it to 0 and returns. The second lowers it to -1 and
    // goes on to the removal, and later calls end at the check above.
    if (framesToDestruction-- > 0)
        return Debug::Log("CombatEventReceiver.UpdateDestroyDudes: waiting for destroy dudes");
    Debug::Log("CombatEventReceiver.UpdateDestroyDudes: destroy dudes");
    // The fighters go before their models are unloaded below.
    Clear();
    PSPoolManager::Instance()->Update();
    for (const std::string& path : toRemove) {
        if (!toPreserve.contains(path)) ObjectManager::RemoveResource(path, false);
    }
    toRemove.clear();
    toPreserve.clear();
}

}  // namespace game
