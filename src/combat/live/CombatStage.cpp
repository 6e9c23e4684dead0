#include "combat/live/CombatStage.h"

#include "characters/control/SceneHooks.h"
#include "characters/looks/CharacterVariant.h"
#include "combat/events/CombatGameEvents.h"
#include "combat/fighter/Combatant.h"
#include "combat/fighter/Formations.h"
#include "combat/hud/bars/HealthBar2D.h"
#include "combat/sync/CombatSyncData.h"
#include "core/runtime/Debug.h"
#include "engine/frame/Clock.h"
#include "shell/events/EventManager.h"
#include "shell/pools/ObjectManager.h"

namespace game {

using namespace QZ;

namespace {

/// Real seconds between the two halves of the fighters, so that no frame has to build all models.
constexpr float kBatchInterval = 0.5f;
constexpr float kLongestDressing = 10;
constexpr Vec3 kOffStage{1000, 0, 0};
constexpr float kEnemyHeroScale = 1.3f;

bool IsBoss(const CombatCharacterPtr& record) {
    return record->Model.find("M025") != std::string::npos;
}

bool IsOwn(const CombatCharacterPtr& record) {
    return CombatLogic::Instance().IsPlayerOrChallengerSide(record->TeamId);
}

/// Heroes that the computer leads look mightier than the player's.
bool IsEnlarged(const CombatCharacterPtr& record) {
    using enum eBattleType;
    constexpr eBattleType againstComputer[] = {
        CampaignBattle, TreasuryBattle,         ExpSpringBattle,    InfiniteChallenge, FastCampaignBattle,
        ComboTest,      AllianceCampaignBattle, MainCampaignBattle, ChallengeCampaign, FirstBattle};
    if (IsOwn(record) || record->Model.find("P0") == std::string::npos) return false;
    return std::ranges::count(againstComputer, GetSceneHooks().getBattleType()) > 0;
}

SceneObject* FindAnchor(const CombatCharacterSyncData& record, const std::string& formation,
                        const std::string& position) {
    auto* formations = Formations::Instance();
    if (!formations) Debug::LogError("The stage has no formations; {0} is left out", record.ToString());
    if (!formations) return nullptr;
    return formations->GetPositionTransform(CombatLogic::Instance().GetSide(record.TeamId), formation, position);
}

Task WaitUntilRealTime(double time) {
    while (GetClock().RealTime() < time) co_await NextFrame();
}

}  // namespace

bool CombatStage::IsOnStage(const CombatantIndex& index) {
    return index.TeamIndex >= 0 && index.TeamIndex < kTeamCount && index.IndexOnTeam >= 0 &&
           index.IndexOnTeam < kTeamLength;
}

Combatant* CombatStage::GetCombatant(const CombatantIndex& index) const {
    return IsOnStage(index) ? slots[index.TeamIndex][index.IndexOnTeam].body.fighter.Get() : nullptr;
}

std::vector<Combatant*> CombatStage::GetCombatants() const {
    std::vector<Combatant*> fighters;
    for (const auto& team : slots) {
        for (const Slot& slot : team) {
            if (slot.body.fighter) fighters.push_back(slot.body.fighter.Get());
        }
    }
    return fighters;
}

int32_t CombatStage::GetTeamCount(int32_t team) const {
    int32_t count = 0;
    for (int32_t slot = 0; slot < kTeamLength; ++slot) count += GetCombatant({team, slot}) != nullptr;
    return count;
}

// The entrance

Task CombatStage::SetupTeams(CombatCharacterList records) {
    std::erase_if(records, [](const CombatCharacterPtr& record) {
        if (!IsOnStage(record->Index))
            Debug::LogError("The stage has no slot for {0}; it is left out", record->ToString());
        return !IsOnStage(record->Index);
    });
    std::ranges::stable_sort(records, CombatCharacterComparer());
    const auto middle = records.begin() + std::ssize(records) / 2;
    const Batches batches{CombatCharacterList(records.begin(), middle), CombatCharacterList(middle, records.end())};
    const bool hasBossEntrance = std::ranges::any_of(records, IsBoss);

    if (hasBossEntrance) EventManager::Raise(CombatTeamsSpawnEvent{.Spawned = false});
    for (const CombatCharacterPtr& record : records) SlotOf(record->Index).isLoading = true;
    StartTask(LoadCharacters(batches, hasBossEntrance), this);
    co_await SpawnCharacters(batches, hasBossEntrance);
    if (hasBossEntrance) co_await EnterAfterBoss();
}

Task CombatStage::LoadCharacters(Batches batches, bool hasBossEntrance) {
    double nextBatch = 0;
    for (const CombatCharacterList& batch : batches) {
        if (batch.empty()) continue;
        co_await WaitUntilRealTime(nextBatch);
        nextBatch = GetClock().RealTime() + kBatchInterval;
        std::vector<TaskHandle> loads;
        for (const CombatCharacterPtr& record : batch)
            loads.push_back(StartTask(LoadCharacter(record, hasBossEntrance), this));
        for (const TaskHandle& load : loads) {
            if (load.IsRunning()) co_await load;
        }
        for (const CombatCharacterPtr& record : batch) SlotOf(record->Index).isLoading = false;
    }
}

Task CombatStage::LoadCharacter(CombatCharacterPtr record, bool hasBossEntrance) {
    if (Combatant* present = GetCombatant(record->Index)) {
        Debug::Log("SetupTeamsCoroutine: position not empty {0}", record->ToString());
        present->ResetPosition();
        co_return;
    }
    const int32_t teamSize = std::min(CombatSyncData::Instance().GetTeamCount(record->TeamId), kTeamLength);
    co_await LoadAndSeat(record, FindAnchor(*record, ToText(teamSize), IsBoss(record) ? "Boss" : record->Position()));
    Combatant* fighter = GetCombatant(record->Index);
    if (!fighter) co_return;

    if (record->Hp <= 0) Debug::LogWarning("Hp <= 0 while SetupCombat cbt:{0}", record->ToString());
    if (IsEnlarged(record)) fighter->GetSceneObject().SetLocalScale(Vec3(kEnemyHeroScale));
    if (hasBossEntrance && IsOwn(record)) fighter->GetSceneObject().SetLocalPosition(kOffStage);
    else fighter->TryEntryAction();
}

Task CombatStage::SpawnCharacters(Batches batches, bool hasBossEntrance) {
    float interval = 0;
    for (const CombatCharacterList& batch : batches) {
        if (batch.empty()) continue;
        const double due = GetClock().RealTime() + interval;
        co_await WaitUntilReady(batch);
        co_await WaitUntilRealTime(due);
        for (const CombatCharacterPtr& record : batch) {
            Combatant* fighter = GetCombatant(record->Index);
            if (fighter && !IsBoss(record) && !(hasBossEntrance && IsOwn(record))) fighter->SpawnFX();
        }
        interval = kBatchInterval;
    }
    co_await Seconds(interval);
}

Task CombatStage::WaitUntilReady(CombatCharacterList batch) {
    for (const CombatCharacterPtr& record : batch) {
        while (SlotOf(record->Index).isLoading) co_await NextFrame();
    }
    const double limit = GetClock().RealTime() + kLongestDressing;
    for (const CombatCharacterPtr& record : batch) {
        const Ref fighter = GetCombatant(record->Index);
        while (fighter && !fighter->Ready && GetClock().RealTime() < limit) co_await NextFrame();
        if (fighter && !fighter->Ready)
            Debug::LogError("{0} isn't dressed in time, and fights as it is", record->ToString());
    }
}

Task CombatStage::EnterAfterBoss() {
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

// Models

Task CombatStage::LoadAndSeat(CombatCharacterPtr record, Ref<SceneObject> anchor) {
    const std::array<std::string, 2> models{record->Model, kPlaceholderModel};
    for (const std::string& model : models) {
        if (!anchor) co_return;
        if (model.empty()) continue;
        Answer<SceneObject*> loaded;
        bool isSeated = false;
        // The pool lends nothing once this is gone, as it is when the task is stopped.
        const Tracked request;
        const auto seat = [&](SceneObject* pooled) {
            if (!anchor || GetCombatant(record->Index)) {
                Debug::LogError("SetupTeamsCoroutine Callback: already exists {0}", record->ToString());
                ObjectManager::DestroyManagedObject(pooled);
                isSeated = true;
            } else {
                isSeated = Seat(pooled, record, *anchor);
            }
            loaded.Callback()(pooled);
        };
        ObjectManager::GetNextAsync(CharacterVariant::PathOf(model), anchor->GetPosition(), anchor->GetRotation(),
                                    {&request, seat});
        co_await loaded;
        if (isSeated) co_return;
    }
}

Combatant* CombatStage::Seat(SceneObject* pooled, const CombatCharacterPtr& record, SceneObject& anchor) {
    const FighterBody body = FighterBody::Build(pooled, record->Equipments, anchor);
    if (!body.fighter) return nullptr;
    SlotOf(record->Index).body = body;
    body.fighter->SetupCombat(record);
    return body.fighter.Get();
}

// Joining and leaving

SceneObject* CombatStage::FindPlaceToJoin(const CombatCharacterSyncData& data, std::string_view caller) const {
    const TeamData* wave = CombatLogic::Instance().CurrentTeamData(data.TeamId);
    if (GetCombatant(data.Index)) Debug::LogError("{0}: position not empty {1}", caller, data.Index.ToString());
    else if (!wave || !IsOnStage(data.Index))
        Debug::LogError("{0}: there is no position {1}", caller, data.Index.ToString());
    else return FindAnchor(data, wave->Layout, data.Position());
    return nullptr;
}

void CombatStage::AddCombatant(const CombatCharacterPtr& data, const CombatantAttributes& attributes) {
    SceneObject* anchor = FindPlaceToJoin(*data, "AddCombatant");
    if (!anchor) return;
    SceneObject* pooled =
        ObjectManager::GetNext(CharacterVariant::PathOf(data->Model), anchor->GetPosition(), anchor->GetRotation());
    if (Combatant* fighter = Seat(pooled, data, *anchor)) Join(*fighter, attributes);
}

TaskHandle CombatStage::AddCombatantAsync(CombatCharacterPtr data, CombatantAttributes attributes) {
    return StartTask(AddCombatantCoroutine(std::move(data), std::move(attributes)), this);
}

Task CombatStage::AddCombatantCoroutine(CombatCharacterPtr data, CombatantAttributes attributes) {
    const Ref anchor = FindPlaceToJoin(*data, "AddCombatantCoroutine");
    if (!anchor) co_return;
    co_await LoadAndSeat(data, anchor);
    Combatant* fighter = GetCombatant(data->Index);
    if (fighter && fighter->Data == data) Join(*fighter, attributes);
}

void CombatStage::Join(Combatant& fighter, const CombatantAttributes& attributes) {
    fighter.Attributes = attributes;
    if (const Ref bar = fighter.HealthBar) {
        bar->SetHp(attributes.getHp());
        bar->SetMaxHp(attributes.getMaxHP());
        bar->SetShield(attributes.getShield());
    }
    EventManager::Raise(CombatAddCombatantEvent{.Combatant = &fighter});
}

void CombatStage::RemoveCombatant(const CombatantIndex& idx) {
    const Ref fighter = GetCombatant(idx);
    if (!fighter) return;
    EventManager::Raise(CombatRemoveCombatantEvent{.Combatant = fighter});
    fighter->CleanCombat();
    std::exchange(SlotOf(idx), {}).body.GiveBack();
}

void CombatStage::CleanupTeam(int32_t team) {
    for (int32_t slot = 0; slot < kTeamLength; ++slot) RemoveCombatant({team, slot});
}

void CombatStage::Clear() {
    StopLoading();
    for (int32_t team = 0; team < kTeamCount; ++team) CleanupTeam(team);
    slots = {};
}

}  // namespace game
