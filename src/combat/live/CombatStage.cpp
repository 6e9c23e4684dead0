/*
 * Brings fighters onto the stage, either all at the start or one by one into a running battle.
 * SetupTeams sorts the records and splits them into two batches; LoadCharacters builds the models
 * in a task of its own while SpawnCharacters waits for each batch and shows its effects. If a boss
 * is among them, the player's side is kept off stage until EnterAfterBoss brings it in. Later
 * fighters pass through FindPlaceToJoin, are seated and then get their attributes through Join.
 */
#include "combat/live/CombatStage.h"

#include "combat/events/CombatGameEvents.h"
#include "combat/fighter/Combatant.h"
#include "combat/fighter/Formations.h"
#include "combat/sync/CombatSyncData.h"
#include "core/runtime/Debug.h"
#include "engine/frame/Clock.h"
#include "shell/events/EventManager.h"
#include "shell/hooks/SceneHooks.h"

namespace game {

using namespace QZ;

namespace {

/// Real seconds between the two halves of the fighters, so that no frame has to build all models.
constexpr float kBatchInterval = 0.5f;
constexpr Vec3 kOffStage{1000, 0, 0};
constexpr float kEnemyHeroScale = 1.3f;

bool IsBoss(const CombatCharacterPtr& record) {
    return record->Model.find("M025") != std::string::npos;
}

bool IsOwn(const CombatCharacterPtr& record) {
    return CombatLogic::Instance().IsPlayerOrChallengerSide(record->TeamId);
}

/// Heroes that are controlled by the computer are shown larger.
bool IsEnlarged(const CombatCharacterPtr& record) {
    using enum eBattleType;
    constexpr eBattleType againstComputer[] = {
        CampaignBattle, TreasuryBattle,         ExpSpringBattle,    InfiniteChallenge, FastCampaignBattle,
        ComboTest,      AllianceCampaignBattle, MainCampaignBattle, ChallengeCampaign, FirstBattle};
    // Only opponents whose model name contains P0, such as P001, can be enlarged.
    if (IsOwn(record) || record->Model.find("P0") == std::string::npos) return false;
    return std::ranges::count(againstComputer, GetSceneHooks().getBattleType()) > 0;
}

SceneObject* FindAnchor(const CombatCharacterSyncData& record, const std::string& formation,
                        const std::string& position) {
    auto* formations = Formations::Instance();
    if (!formations) {
        Debug::LogError("The stage has no formations; {0} is left out", record.ToString());
        return nullptr;
    }
    return formations->GetPositionTransform(CombatLogic::Instance().GetSide(record.TeamId), formation, position);
}

Task WaitUntilRealTime(double time) {
    while (GetClock().RealTime() < time) co_await NextFrame();
}

}  // namespace

Task CombatStage::SetupTeams(CombatCharacterList records) {
    std::erase_if(records, [this](const CombatCharacterPtr& record) {
        if (!IsOnStage(record->Index))
            Debug::LogError("The stage has no slot for {0}; it is left out", record->ToString());
        return !IsOnStage(record->Index);
    });
    std::ranges::stable_sort(records, CombatCharacterComparer());
    // The division rounds down, so 7 records make batches of 3 and 4, and a single one leaves the
    // first batch empty. The loops over the batches skip empty ones for that reason.
    const auto middle = records.begin() + std::ssize(records) / 2;
    const Batches batches{CombatCharacterList(records.begin(), middle), CombatCharacterList(middle, records.end())};
    // Records without a slot are gone by now, so a boss among them doesn't make the others wait.
    const bool hasBossEntrance = std::ranges::any_of(records, IsBoss);

    if (hasBossEntrance) EventManager::Raise(CombatTeamsSpawnEvent{.Spawned = false});
    loading = StartTask(LoadCharacters(batches, hasBossEntrance), this);
    co_await SpawnCharacters(batches, hasBossEntrance);
    if (hasBossEntrance) co_await EnterAfterBoss();
}

Task CombatStage::LoadCharacters(Batches batches, bool hasBossEntrance) {
    double nextBatch = 0;
    for (const CombatCharacterList& batch : batches) {
        if (batch.empty()) continue;
        co_await WaitUntilRealTime(nextBatch);
        // The gap is counted from the start of this batch. If its loading takes longer than
        // kBatchInterval, the next one begins as soon as it is done.
        nextBatch = GetClock().RealTime() + kBatchInterval;
        std::vector<TaskHandle> loads;
        for (const CombatCharacterPtr& record : batch)
            loads.push_back(StartTask(LoadCharacter(record, hasBossEntrance), this));
        for (const TaskHandle& load : loads) {
            if (load.IsRunning()) co_await load;
        }
    }
}

Task CombatStage::LoadCharacter(CombatCharacterPtr record, bool hasBossEntrance) {
    if (Combatant* present = GetCombatant(record->Index)) {
        Debug::Log("SetupTeamsCoroutine: position not empty {0}", record->ToString());
        present->ResetPosition();
        co_return;
    }
    // The formation is named after the team's size, with at most kTeamLength: a team of 8 gets
    // formation 6.
    const int32_t teamSize = std::min(CombatSyncData::Instance().GetTeamCount(record->TeamId), kTeamLength);
    const std::string position = IsBoss(record) ? "Boss" : record->Position();
    co_await LoadAndSeat(Describe(record, FindAnchor(*record, ToText(teamSize), position)));
    // Loading can end without a fighter in the slot, so the slot is looked up again.
    Combatant* fighter = GetCombatant(record->Index);
    if (!fighter) co_return;

    if (record->Hp <= 0) Debug::LogWarning("Hp <= 0 while SetupCombat cbt:{0}", record->ToString());
    if (IsEnlarged(record)) fighter->GetSceneObject().SetLocalScale(Vec3(kEnemyHeroScale));
    // Own fighters wait out of sight while the boss enters; EnterAfterBoss puts them back and
    // plays their entry action. Everybody else enters right away.
    if (hasBossEntrance && IsOwn(record)) fighter->GetSceneObject().SetLocalPosition(kOffStage);
    else fighter->TryEntryAction();
}

Task CombatStage::SpawnCharacters(Batches batches, bool hasBossEntrance) {
    float interval = 0;
    for (const CombatCharacterList& batch : batches) {
        if (batch.empty()) continue;
        // Taken before the wait for the models, so loading time counts towards the interval
        // between the batches.
        const double due = GetClock().RealTime() + interval;
        std::vector<CombatantIndex> indices;
        for (const CombatCharacterPtr& record : batch) indices.push_back(record->Index);
        co_await WaitUntilReady(indices);
        co_await WaitUntilRealTime(due);
        for (const CombatCharacterPtr& record : batch) {
            Combatant* fighter = GetCombatant(record->Index);
            // A boss gets no spawn effect here, and when there is one, own fighters get theirs in
            // EnterAfterBoss.
            if (fighter && !IsBoss(record) && !(hasBossEntrance && IsOwn(record))) fighter->SpawnFX();
        }
        interval = kBatchInterval;
    }
    co_await Seconds(interval);
}

Task CombatStage::EnterAfterBoss() {
    // Raised while the player's fighters are still at kOffStage; they are moved 0.8 seconds later.
    EventManager::Raise(CombatTeamsSpawnEvent{.Spawned = true});
    co_await Seconds(0.8f);
    for (Combatant* fighter : GetCombatants()) {
        if (fighter->IsOnOpponentSide()) continue;
        fighter->ResetPosition();
        fighter->TryEntryAction();
        fighter->SpawnFX();
    }
    co_await Seconds(2.5f);
}

CombatStage::Newcomer CombatStage::Describe(const CombatCharacterPtr& record, SceneObject* anchor) {
    // The callback holds its own pointer to the record, as it may run after the caller has let go
    // of it.
    return {record->Index, record->Model, record->Equipments, anchor,
            [record](Combatant& fighter) { fighter.SetupCombat(record); }};
}

// Joining

SceneObject* CombatStage::FindPlaceToJoin(const CombatCharacterSyncData& data, std::string_view caller) const {
    const TeamData* wave = CombatLogic::Instance().CurrentTeamData(data.TeamId);
    const bool isTaken = GetCombatant(data.Index) != nullptr;
    // Here the formation comes from the layout of the current wave, not from the team's size as in
    // LoadCharacter.
    if (wave && IsOnStage(data.Index) && !isTaken) return FindAnchor(data, wave->Layout, data.Position());
    const char* reason = isTaken ? "position not empty" : "there is no position";
    Debug::LogError("{0}: {1} {2}", caller, reason, data.Index.ToString());
    return nullptr;
}

void CombatStage::AddCombatant(const CombatCharacterPtr& data, const CombatantAttributes& attributes) {
    SceneObject* anchor = FindPlaceToJoin(*data, "AddCombatant");
    if (!anchor) return;
    SeatNow(Describe(data, anchor));
    if (Combatant* fighter = GetCombatant(data->Index)) Join(*fighter, attributes);
}

TaskHandle CombatStage::AddCombatantAsync(CombatCharacterPtr data, CombatantAttributes attributes) {
    return StartTask(AddCombatantCoroutine(std::move(data), std::move(attributes)), this);
}

Task CombatStage::AddCombatantCoroutine(CombatCharacterPtr data, CombatantAttributes attributes) {
    SceneObject* anchor = FindPlaceToJoin(*data, "AddCombatantCoroutine");
    if (!anchor) co_return;
    co_await LoadAndSeat(Describe(data, anchor));
    Combatant* fighter = GetCombatant(data->Index);
    // Another fighter may have taken the slot during the loading. Only the one built from this
    // very record may get these attributes.
    if (fighter && fighter->Data == data) Join(*fighter, attributes);
}

}  // namespace game
