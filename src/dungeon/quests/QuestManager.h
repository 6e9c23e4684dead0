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
    /// Stops without reporting the end of the dialogue.
    void Abandon();
    void DialogueEnd();
};

/// Runs the quests of the current character. The code that runs the dungeon world calls Awake once, Update every frame
/// and Destroy at the end; without Awake there are no quests.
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
    /// Null if there is none. It ends when another character is loaded.
    std::shared_ptr<QuestMonitor> GetActiveQuestThread() const;

    // The object of the current objective, or null.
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
    /// Call this when a level is left: drops the current dialogue. An objective that needs it waits for a new one.
    void AbandonInteraction();
    /// Adds listeners to the local player's inventory.
    void RegisterForPlayerCharacterCallbacks();
    void OnDeath(SceneObject* killed) { MonitorActiveQuestsObjectives({.killed = killed}); }

private:
    /// The current objective of the active thread, or null.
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
