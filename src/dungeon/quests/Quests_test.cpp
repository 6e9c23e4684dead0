/*
 * Runs the quests of a new character from the test data and checks the chain of objectives, the
 * return to a saved position, the comparison of event fields, the order of objectives within a
 * quest and the record of answers. Most tests call Begin and then raise events or call
 * QuestManager, so the path from an event to the next objective is run as a whole. The last test
 * covers the choice among interaction sets and needs no character.
 */
#include "characters/control/CharacterComponent.h"
#include "content/texts/Localizer.h"
#include "dungeon/quests/InteractionSet.h"
#include "dungeon/quests/QuestLog.h"
#include "dungeon/quests/QuestManager.h"
#include "dungeon/records/CharacterManager.h"
#include "engine/assets/Resources.h"
#include "engine/device/Folders.h"
#include "engine/testing/SceneTest.h"
#include "practice/GameServer.h"
#include "shell/events/EventManager.h"

namespace game {

using testing::ElementsAre, testing::HasSubstr;

// The names of the tests continue the name of this class, so that each pair reads as a sentence.
class Quests : public SceneTest {
protected:
    Quests() {
        AddAssetFolder(GetFolders().packaged);
        AddAssetFolder("src/dungeon/testdata");
        // The tests recognize objectives by the text shown to the player, so the English texts
        // have to be loaded.
        QZ::Localizer::LoadAllFromResources(QZ::Language::English, true);
    }

    /// Begins the quests of a new character.
    void Begin() {
        // The record has to be there before Awake, since QuestMonitor::Start does nothing without
        // one.
        CharacterManager::Instance().SetCurrentCharacter(std::make_shared<CharacterRecord>());
        quests.Awake();
    }
    void Enter(const char* volume) {
        QuestVolumeEnteredEvent event;
        event.volumeName = volume;
        EventManager::Raise(event);
    }
    // The names come in the order of the log, with the newest quest first.
    std::vector<std::string> QuestNames() {
        std::vector<std::string> names;
        for (const auto& entry : QuestLog::GetCurrentCharacterRecord()->QuestsRecord.allQuestsLog)
            names.push_back(entry.theQuest->questName);
        return names;
    }

    practice::GameServer game;
    QuestManager& quests = QuestManager::Instance();
};

TEST_F(Quests, AreACharacterSChainOfObjectives) {
    EXPECT_EQ(quests.GetCurrentObjectiveText(), "All Objectives Complete");
    int completed = 0;
    std::vector<std::string> texts;
    quests.onQuestComplete.Add([&] { ++completed; });
    // The callback reads the text itself, which shows that the new objective is already set when
    // it is told of the change.
    quests.onObjectiveChange.Add([&] { texts.push_back(quests.GetCurrentObjectiveText()); });
    Begin();
    // A volume other than the required one changes nothing, so the list below has no entry for it.
    Enter("Well");
    Enter("Courtyard");
    EXPECT_THAT(texts, ElementsAre("Enter the courtyard", "Kill three imps"));

    auto& imp = SceneObject::Create("Imp");
    // Without a CharacterComponent the object has no model, and the kill must not count.
    quests.OnDeath(&imp);  // no character at all
    EXPECT_FALSE(quests.GetActiveQuestThread()->CurrentObjectiveMonitor()->IsComplete());
}

TEST_F(Quests, EndWithTheLastOne) {
    Begin();
    auto& log = QuestLog::GetCurrentCharacterRecord()->QuestsRecord.allQuestsLog;
    const auto& models = QuestCatalog::Instance().GetAllModels();
    // The record was saved when the second quest had been completed.
    log = {{.theQuest = models[1], .currentObjective = 1}, {.theQuest = models[0], .currentObjective = 2}};
    int completed = 0;
    quests.onQuestComplete.Add([&] { ++completed; });
    quests.StartNewCharacter();
    // The second quest is passed over without QuestComplete, as its reward was given before the
    // save. The third one is added at the front.
    EXPECT_EQ(completed, 0);
    EXPECT_THAT(QuestNames(), ElementsAre("Below", "ArmedAndReady", "TheGate"));

    // Both sub-objectives must be fulfilled, each once.
    std::vector<const void*> finished;
    EventManager::AddListener<QuestObjectiveCompleteEvent>(
        [&](auto& event) { finished.push_back(event.questObjective); });
    quests.MonitorSimpleActiveQuestsObjectives(eCompletionType::lootItem);
    // The first sub-objective is complete by now, so this repeated event is not passed to it and
    // can't stand in for the second one.
    quests.MonitorSimpleActiveQuestsObjectives(eCompletionType::lootItem);
    EXPECT_EQ(completed, 0);
    quests.MonitorSimpleActiveQuestsObjectives(eCompletionType::lootSpirit);
    EXPECT_EQ(completed, 1);
    // One report for each of the two sub-objectives and one for their parent.
    EXPECT_EQ(finished.size(), 3u);
    EXPECT_EQ(quests.GetCurrentObjectiveText(), "All Quests Completed");
    // Starting again after the last quest finds neither an objective nor another quest, and must
    // not give the reward a second time.
    quests.StartNewCharacter();
    EXPECT_EQ(completed, 1);
}

TEST_F(Quests, GoOnFromTheSavedPosition) {
    Begin();
    // The first quest has two objectives. Position -1 stays at -1 and steps to 0, position 1 goes
    // back to 0 and returns to 1, and from 2 on the quest is complete, so the text is that of the
    // next quest.
    const std::pair<int32_t, const char*> cases[] = {{INT32_MIN, "Enter the courtyard"},
                                                     {-1, "Enter the courtyard"},
                                                     {1, "Kill three imps"},
                                                     {2, "Put on a piece of equipment"},
                                                     {INT32_MAX, "Put on a piece of equipment"}};
    for (const auto& [position, text] : cases) {
        QuestLog::GetCurrentCharacterRecord()->QuestsRecord.LoadUniqueData(
            {{"QuestLogCurrentObjectiveEntry_the-gate", position}});
        // The same record is used for all cases; just the loaded position and the restart change
        // what is current.
        quests.StartNewCharacter();
        EXPECT_EQ(quests.GetCurrentObjectiveText(), text) << position;
    }
}

TEST_F(Quests, CompareTheFieldsThatAnObjectiveCaresAbout) {
    Begin();
    QuestObjectiveModel& objective = *quests.GetCurrentObjective();
    objective.completionType = "QuestPlayerAbilityCastEvent";
    // Two of the three parameters are checked. The line is listed without careAbout, so the events
    // below count although they leave it unset.
    objective.allParamValues = {{.name = "abilityName", .stringParamValue = "Whirl", .careAbout = true},
                                {.name = "slot", .enumParamValue = 3, .careAbout = true},
                                {.name = "line", .stringParamValue = "Axes"}};
    // The completion type is read when a monitor is constructed, so the changed objective takes
    // effect with a restart.
    quests.StartNewCharacter();
    const auto cast = [](const char* ability, int slot) {
        QuestPlayerAbilityCastEvent event;
        event.abilityName = ability;
        event.slot = slot;
        EventManager::Raise(event);
    };
    // Each of these two events has one right value and one wrong one, which isn't enough. The
    // third has both right.
    cast("Whirl", 2);
    cast("Leap", 3);
    EXPECT_EQ(quests.GetCurrentObjective(), &objective);
    cast("Whirl", 3);
    EXPECT_EQ(quests.GetCurrentObjectiveText(), "Kill three imps");
}

TEST_F(Quests, OfACircleAreCutOff) {
    // The last quest takes the guid of the first, which closes the chain of requirements to a
    // circle. The catalog still has to return all three quests and report the circle once.
    LoadAsset<QuestModel>("Bundles/DataModels/Quests/Below")->questGuid = "the-gate";
    EXPECT_EQ(QuestCatalog::Instance().GetAllModels().size(), 3u);
    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("requires a quest that comes after it")));
}

/// A quest that begins and ends with a conversation.
TEST_F(Quests, CountConversationsAsObjectives) {
    auto& container = QuestInteractionContainerModel::Create();
    auto& interaction = NewAsset<QuestInteractionModel>("");
    interaction.conversations = {&NewAsset<QuestConversationModel>("")};
    container.interactions = {&interaction};
    container.NPCModel = LoadAsset<CharacterModel>("Bundles/DataModels/Characters/Warden");
    auto& start = NewAsset<QuestObjectiveModel>("start");
    start.interact = &container;
    auto& end = NewAsset<QuestObjectiveModel>("end");

    QuestModel& quest = *QuestCatalog::Instance().GetModelFromQuestName("Below");
    // Fetched while it is still at index 0. The start objective set below moves it to index 1.
    QuestObjectiveModel* findLoot = quest.GetQuestObjective(0);
    QuestObjectiveModel* findSpirit = findLoot->subObjectives->objectives[1].Get();
    quest.questStartObjective = &start;
    quest.questEndObjective = &end;
    // The start objective and findLoot are counted. The end objective has no conversation yet, so
    // it is left out and has the index -1 below.
    EXPECT_EQ(quest.CalculateNumQuestObjectives(), 2);
    // A sub-objective gives the index of its parent, which is 1 here.
    EXPECT_EQ(quest.GetQuestObjectiveIndex(findSpirit), 1);
    EXPECT_EQ(quest.GetQuestObjectiveIndex(&end), -1);
    // With a conversation, the end objective becomes part of the quest and takes the index after
    // findLoot.
    end.interact = &container;
    EXPECT_EQ(quest.GetQuestObjectiveIndex(&end), 2);
    EXPECT_EQ(quest.GetQuestObjective(2), &end);
    EXPECT_FALSE(quest.GetQuestObjective(3));
    EXPECT_THAT(quest.GetAllObjectives(true),
                ElementsAre(&start, findLoot, findLoot->subObjectives->objectives[0].Get(), findSpirit, &end));
}

TEST_F(Quests, RememberWhatThePlayerAnswered) {
    // Without a character this call must do no harm, and the XP is given as -1.
    QuestLog::InteractionQuestionAsked();  // no current character
    EXPECT_EQ(QuestLog::GetQuestXP(0), -1);
    Begin();
    const auto& log = *QuestLog::GetCurrentQuestLog();
    // An answer before the first question belongs to nothing and isn't recorded.
    QuestLog::InteractionAnswerClicked(1);
    EXPECT_TRUE(log.conversationHistory.empty());
    QuestLog::InteractionQuestionAsked();
    QuestLog::InteractionAnswerClicked(1);
    QuestLog::InteractionQuestionAsked();
    // Question 0 was answered with 1. Question 1 was asked but not answered, which is recorded as
    // -1.
    EXPECT_EQ(log.conversationHistory, (std::map<int32_t, int32_t>{{0, 1}, {1, -1}}));
    EXPECT_EQ(QuestLog::GetQuestXP(0), 50);
    EXPECT_EQ(QuestLog::GetQuestObjectiveText(0, 0), "Enter the courtyard");
    EXPECT_FALSE(QuestLog::GetQuestObjective(0, 1));
}

TEST_F(Quests, TheHeaviestArrangementOfAZoneStays) {
    const struct {
        std::vector<int32_t> weights;
        // Names of the sets that remain. Each set is named after its index in weights.
        std::vector<std::string> left;
    } cases[] = {{{2, 5, 5}, {"2"}}, {{-1, -3}, {"0", "1"}}, {{}, {}}};
    for (const auto& [weights, left] : cases) {
        auto& group = SceneObject::Create("Sets").Add<InteractionSetGroupComponent>();
        for (size_t i = 0; i < weights.size(); ++i)
            SceneObject::Create(ToText(i), &group.GetSceneObject())
                .Add<InteractionSetComponent>()
                .SetWeight(weights[i]);
        // The sets that weren't chosen must be gone from the children as soon as this returns.
        group.LoadDefaultSet();
        std::vector<std::string> names;
        for (const SceneObject* set : group.GetSceneObject().GetChildren()) names.push_back(set->GetName());
        EXPECT_EQ(names, left);
    }
}

}  // namespace game
