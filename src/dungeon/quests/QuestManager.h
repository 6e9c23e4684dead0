#pragma once

#include "core/runtime/Action.h"
#include "dungeon/quests/QuestDisplayMarkerMonitor.h"
#include "dungeon/quests/QuestMonitor.h"

namespace game {

class DialogueModel;
class Equipment;
class ItemInstance;
class SpiritInstance;
enum class eEquipmentSlot : int32_t;
enum class eSlotNumber : int32_t;
struct CharacterRecordReloadEvent;
struct OnDeathEvent;

/// Plays the dialogue of an objective, and reports its end to the quests.
class QuestInteractionMonitor : public Tracked {
public:
    void Start(const DialogueModel& dialogue);
    /// The dialogue has no end that would count.
    void Abandon();
    void DialogueEnd();
};

/// Runs the quests of the current character. Whoever leads through the dungeon world calls Awake once, Update in each
/// frame and Destroy at the end; before that there are no quests.
class QuestManager : public Tracked {
public:
    static QuestManager& Instance();

    QuestInteractionMonitor interactionMonitor;
    QuestDisplayMarkerMonitor displayMarkerMonitor;
    QZ::Action<> onQuestComplete;
    QZ::Action<> onQuestChange;
    QZ::Action<> onObjectiveChange;
    bool isQuestDebugging = false;

    void Awake();
    void Update();
    void Destroy();

    void StartNewCharacter();
    /// The new thread becomes the active one.
    void StartNewQuestThread(const std::string& questGuid);
    /// Null without one. It ends when another character is loaded.
    std::shared_ptr<QuestMonitor> GetActiveQuestThread() const;

    // Of the objective in progress; null without one.
    SceneObject* GetCurrentObjectiveLocation() const;
    DungeonModel* GetCurrentObjectiveDungeon() const;
    bool IsCurrentObjectiveDungeonLoadedAutomatically() const;
    QuestObjectiveModel* GetCurrentObjective() const;
    std::string GetCurrentObjectiveText() const;
    QuestModel* GetCurrentQuest() const;

    void MonitorActiveQuestsObjectives(const QuestProgress& progress);
    void MonitorSimpleActiveQuestsObjectives(eCompletionType simpleEvent);
    void StartDialogue(const DialogueModel& interactionContainer) { interactionMonitor.Start(interactionContainer); }
    void EndInteraction() { MonitorActiveQuestsObjectives({.isObjectiveComplete = true}); }
    /// For a level that is left: the dialogue in progress is dropped, and an objective that needs it waits for another.
    void AbandonInteraction();
    /// Listens to the local player's inventory.
    void RegisterForPlayerCharacterCallbacks();
    void OnDeath(SceneObject* killed) { MonitorActiveQuestsObjectives({.killed = killed}); }

private:
    /// Of the active thread, or null.
    QuestObjectiveMonitor* CurrentObjectiveMonitor() const;

    void OnInteractEvent(const game::OnInteractEvent& event);
    void OnDeathEvent(const game::OnDeathEvent& event);
    void OnQuestVolumeEnteredEvent(const QuestVolumeEnteredEvent& event);
    void OnQuestPlayerAbilityCastEvent(const QuestPlayerAbilityCastEvent& event);
    void OnCharacterRecordReload(const CharacterRecordReloadEvent& event);
    void OnLevelStart(const LevelStartEvent& event);
    void OnEquipmentChange(Equipment* equipment, eEquipmentSlot slot);
    void OnSpiritActivated(const std::shared_ptr<SpiritInstance>& spirit, eSlotNumber slot);
    void OnSpiritFuse(const std::shared_ptr<SpiritInstance>& spirit);
    void OnLootItem(const std::shared_ptr<ItemInstance>& item);
    void OnLootSpirit(const std::shared_ptr<SpiritInstance>& spirit);

    /// The active one comes first.
    std::vector<std::shared_ptr<QuestMonitor>> _quests;
};

}  // namespace game
