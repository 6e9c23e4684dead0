/*
 * Turns game events into progress of the active quest. Listeners for global events and for the
 * local player's inventory translate what happened into a QuestProgress or an eCompletionType, and
 * the two Monitor methods hand it to the first thread in _quests. Dialogues take the same path:
 * when one ends, QuestInteractionMonitor calls EndInteraction, which reports the current objective
 * as complete. Awake has to run before events can arrive, and the inventory listeners are added at
 * each level start.
 */
#include "dungeon/quests/QuestManager.h"

#include "characters/abilities/AbilitySlot.h"
#include "characters/control/PlayerController.h"
#include "characters/control/PlayerManager.h"
#include "content/texts/Localizer.h"
#include "dungeon/cinematics/Dialogue.h"
#include "dungeon/inventory/InventoryComponent.h"
#include "engine/base/Global.h"
#include "shell/events/CharacterEvents.h"
#include "shell/events/EventManager.h"

namespace game {

void QuestInteractionMonitor::Start(const DialogueModel& dialogue) {
    // Play comes first because the test below asks whether it left a dialogue running. If not, the
    // end is reported at once, so the objective doesn't wait for a callback that would never come.
    Dialogue::Play(dialogue.dialogueData);
    // A dialogue without lines has already ended.
    if (Dialogue::GetActiveDialogue()) Dialogue::AddEndCallback({this, &QuestInteractionMonitor::DialogueEnd});
    else DialogueEnd();
}

void QuestInteractionMonitor::Abandon() {
    // The callback is removed before the dialogue is dropped, so that stopping it can't count as
    // completing the objective.
    Dialogue::RemoveEndCallback({this, &QuestInteractionMonitor::DialogueEnd});
    Dialogue::Abandon();
}

void QuestInteractionMonitor::DialogueEnd() {
    // The next objective may begin with a dialogue, for which the callback is added again.
    Dialogue::RemoveEndCallback({this, &QuestInteractionMonitor::DialogueEnd});
    // This can move the quest on and call Start again before it returns, so nothing here may rely
    // on the old dialogue afterwards.
    QuestManager::Instance().EndInteraction();
}

QuestManager& QuestManager::Instance() {
    static Global<QuestManager> manager(Lifetime::Account);
    return *manager;
}

void QuestManager::Awake() {
    EventManager::AddListener(this, &QuestManager::OnCharacterRecordReload);
    EventManager::AddListener(this, &QuestManager::OnQuestVolumeEnteredEvent);
    EventManager::AddListener(this, &QuestManager::OnQuestPlayerAbilityCastEvent);
    EventManager::AddListener(this, &QuestManager::OnLevelStart);
    EventManager::AddListener(this, &QuestManager::OnInteractEvent);
    EventManager::AddListener(this, &QuestManager::OnDeathEvent);
    // The listeners are already in place here, so events sent while the first quest starts are
    // received.
    StartNewCharacter();
}

// Mirrors Awake: a listener added there needs its counterpart here.
void QuestManager::Destroy() {
    EventManager::RemoveListener(this, &QuestManager::OnCharacterRecordReload);
    EventManager::RemoveListener(this, &QuestManager::OnQuestVolumeEnteredEvent);
    EventManager::RemoveListener(this, &QuestManager::OnQuestPlayerAbilityCastEvent);
    EventManager::RemoveListener(this, &QuestManager::OnLevelStart);
    EventManager::RemoveListener(this, &QuestManager::OnInteractEvent);
    EventManager::RemoveListener(this, &QuestManager::OnDeathEvent);
}

void QuestManager::Update() {
    // The loop runs over a copy because a thread's update may start another thread or a new
    // character, which changes _quests and would invalidate the iteration. The copied pointers
    // also keep each thread alive until its update returns. A thread added meanwhile gets its
    // first update in the next frame.
    const auto threads = _quests;
    for (const auto& thread : threads) thread->Update();
    Dialogue::Update();
}

void QuestManager::StartNewCharacter() {
    // Dropping the old threads first leaves the new one as the only thread, so no progress of the
    // previous character carries over.
    _quests.clear();
    StartNewQuestThread("");
}

void QuestManager::StartNewQuestThread(const std::string& questGuid) {
    const auto thread = std::make_shared<QuestMonitor>();
    // The thread is inserted before it starts, so code that runs during Start and asks for the
    // current quest or objective already gets this thread. The front place makes it the active
    // one, and older threads move back by one.
    _quests.insert(_quests.begin(), thread);
    thread->Start(questGuid);
}

std::shared_ptr<QuestMonitor> QuestManager::GetActiveQuestThread() const {
    return _quests.empty() ? nullptr : _quests.front();
}

QuestObjectiveMonitor* QuestManager::CurrentObjectiveMonitor() const {
    // The result is a plain pointer into the active thread, so fetch it anew instead of keeping it
    // across events or frames. It can be null even when there is a thread.
    return _quests.empty() ? nullptr : _quests.front()->CurrentObjectiveMonitor();
}

SceneObject* QuestManager::GetCurrentObjectiveLocation() const {
    const QuestObjectiveMonitor* monitor = CurrentObjectiveMonitor();
    return monitor ? monitor->GetLocation() : nullptr;
}

DungeonModel* QuestManager::GetCurrentObjectiveDungeon() const {
    const QuestObjectiveMonitor* monitor = CurrentObjectiveMonitor();
    return monitor ? monitor->GetDungeon() : nullptr;
}

bool QuestManager::IsCurrentObjectiveDungeonLoadedAutomatically() const {
    const QuestObjectiveMonitor* monitor = CurrentObjectiveMonitor();
    return monitor && monitor->IsDungeonLoadedAutomatically();
}

QuestObjectiveModel* QuestManager::GetCurrentObjective() const {
    const QuestObjectiveMonitor* monitor = CurrentObjectiveMonitor();
    return monitor ? monitor->Objective() : nullptr;
}

std::string QuestManager::GetCurrentObjectiveText() const {
    // Without a thread, as before Awake, the text says that the objectives are complete.
    if (_quests.empty()) return QZ::Localizer::GetString("ID_DUNGEON_OBJECTIVES_COMPLETE");
    return _quests.front()->GetCurrentObjectiveText();
}

QuestModel* QuestManager::GetCurrentQuest() const {
    return _quests.empty() ? nullptr : _quests.front()->GetCurrentQuest();
}

void QuestManager::MonitorActiveQuestsObjectives(const QuestProgress& progress) {
    // Holding the shared pointer keeps the thread alive during the call, even if the progress ends
    // the quest and _quests is changed. Threads behind the first one get no progress.
    if (const auto thread = GetActiveQuestThread()) thread->MonitorQuestObjectives(progress);
}

void QuestManager::MonitorSimpleActiveQuestsObjectives(eCompletionType simpleEvent) {
    if (const auto thread = GetActiveQuestThread()) thread->MonitorSimpleQuestObjectives(simpleEvent);
}

void QuestManager::AbandonInteraction() {
    interactionMonitor.Abandon();
    // All threads are told, not just the active one. The loop uses _quests itself, so
    // AbandonInteraction of a thread must not add or remove threads.
    for (const auto& thread : _quests) thread->AbandonInteraction();
}

void QuestManager::RegisterForPlayerCharacterCallbacks() {
    const PlayerController* player = PlayerManager::LocalPlayerController();
    // A level may start without a local player or an inventory; then no listeners are added until
    // the next call.
    auto* inventory = player ? player->GetSceneObject().Get<InventoryComponent>() : nullptr;
    if (!inventory) return;
    // This method is called for each level, but each listener must only be added once.
    const auto listenOnce = [this](auto& event, auto method) {
        event.Remove(this, method);
        event.Add(this, method);
    };
    listenOnce(inventory->onEquipmentChange, &QuestManager::OnEquipmentChange);
    listenOnce(inventory->SpiritActivatedEvent, &QuestManager::OnSpiritActivated);
    // Powering up and evolving a spirit share one handler, so either one counts as spiritFuse.
    listenOnce(inventory->SpiritPowerUpEvent, &QuestManager::OnSpiritFuse);
    listenOnce(inventory->SpiritEvolveEvent, &QuestManager::OnSpiritFuse);
    listenOnce(inventory->LootedItemEvent, &QuestManager::OnLootItem);
    listenOnce(inventory->SpiritLootedEvent, &QuestManager::OnLootSpirit);
}

void QuestManager::OnInteractEvent(const game::OnInteractEvent& event) {
    // Interactions of other players don't advance the quest.
    if (PlayerManager::IsLocalPlayer(event.player.Get()))
        MonitorActiveQuestsObjectives({.interactedWith = event.interactable.Get()});
}

void QuestManager::OnDeathEvent(const game::OnDeathEvent& event) {
    // Unlike interactions, deaths are passed on whoever caused them; only the target is reported.
    OnDeath(event.target.Get());
}

void QuestManager::OnQuestVolumeEnteredEvent(const QuestVolumeEnteredEvent& event) {
    // The progress points to this local value, so the quest code may only use it during the call
    // and has to copy what it wants to keep.
    const auto values = QuestEventValues::From(event);
    MonitorActiveQuestsObjectives({.event = &values});
}

void QuestManager::OnQuestPlayerAbilityCastEvent(const QuestPlayerAbilityCastEvent& event) {
    const auto values = QuestEventValues::From(event);
    MonitorActiveQuestsObjectives({.event = &values});
}

void QuestManager::OnCharacterRecordReload(const CharacterRecordReloadEvent&) {
    StartNewCharacter();
}

void QuestManager::OnLevelStart(const LevelStartEvent&) {
    displayMarkerMonitor.OnLevelStart();
    RegisterForPlayerCharacterCallbacks();
    // The threads come last, when the marker monitor and the inventory listeners have been dealt
    // with. They are copied for the same reason as in Update.
    const auto threads = _quests;
    for (const auto& thread : threads) thread->OnLevelStart();
}

void QuestManager::OnEquipmentChange(Equipment*, eEquipmentSlot) {
    MonitorSimpleActiveQuestsObjectives(eCompletionType::equip);
}

void QuestManager::OnSpiritActivated(const std::shared_ptr<SpiritInstance>&, eSlotNumber slot) {
    // A spirit in the Ultimate slot is reported as ultimateSpiritEquip only, not as spiritEquip as
    // well.
    MonitorSimpleActiveQuestsObjectives(slot == eSlotNumber::Ultimate ? eCompletionType::ultimateSpiritEquip
                                                                      : eCompletionType::spiritEquip);
}

void QuestManager::OnSpiritFuse(const std::shared_ptr<SpiritInstance>&) {
    MonitorSimpleActiveQuestsObjectives(eCompletionType::spiritFuse);
}

void QuestManager::OnLootItem(const std::shared_ptr<ItemInstance>&) {
    MonitorSimpleActiveQuestsObjectives(eCompletionType::lootItem);
}

void QuestManager::OnLootSpirit(const std::shared_ptr<SpiritInstance>&) {
    MonitorSimpleActiveQuestsObjectives(eCompletionType::lootSpirit);
}

}  // namespace game
