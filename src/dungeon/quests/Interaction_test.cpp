/*
 * Tests dialogues first on their own and then as part of quests. InteractionTest provides two
 * monsters and a script of three lines in which the first monster speaks twice. QuestWorld adds a
 * current character and a quest, and plays the parts of the game by raising the events for talking
 * and killing. Its tests change the objective's asset after Begin and call StartNewCharacter again
 * where the quest has to be set up anew from it.
 */
#include "dungeon/quests/Interaction.h"

#include "characters/stats/NPCStatsComponent.h"
#include "characters/testing/WorldTest.h"
#include "dungeon/cinematics/Dialogue.h"
#include "dungeon/quests/QuestLog.h"
#include "dungeon/quests/QuestManager.h"
#include "dungeon/records/CharacterManager.h"
#include "dungeon/records/DungeonModel.h"
#include "practice/GameServer.h"

namespace game {
namespace {

using testing::ElementsAre;

/// The local player before two monsters.
class InteractionTest : public WorldTest {
protected:
    static DialoguePoint Line(const EnemyController& speaker, const char* text) {
        DialoguePoint point;
        point.call = text;
        point.caller = speaker.Character()->Model();
        return point;
    }
    /// Collects the lines that are shown, and "end" behind the last one.
    Interaction::DialogueAdvanceDelegate Listen() {
        return [this](const DialoguePoint* point) { lines.push_back(point ? point->call : "end"); };
    }

    EnemyController& imp = SpawnNpc("M001-Variant", {0, 0, 9});
    EnemyController& ogre = SpawnNpc("M002-Variant", {3, 0, 9});
    // Must stay below the two monsters: members are initialized in the order of their declaration,
    // and the lines read the monsters' models.
    DialogueScript script{.dialoguePoints = {Line(imp, "Halt!"), Line(ogre, "Who is it?"), Line(imp, "Food.")}};
    Interaction interaction;
    std::vector<std::string> lines;
};

TEST_F(InteractionTest, GoesOnByTapsOrByTime) {
    // The interaction gets a copy, so changes to the script below need another PreStart to take
    // effect.
    interaction.PreStart(std::make_shared<DialogueScript>(script));
    interaction.Start(Listen());
    // Ten seconds pass, but a dialogue that goes on by taps ignores them in Update.
    RunFrames(100, 0.1f);
    interaction.Update();
    EXPECT_THAT(lines, ElementsAre("Halt!"));
    // The first two calls show the remaining lines, and the third goes past the last one and
    // reports the end.
    for (int i = 0; i < 3; ++i) interaction.AdvanceInteraction();
    EXPECT_THAT(lines, ElementsAre("Halt!", "Who is it?", "Food.", "end"));
    EXPECT_FALSE(interaction.GetCurrentDialoguePoint());

    lines.clear();
    script.progressionMethod = DialogueProgression::time;
    script.progressionTime = 2;
    interaction.PreStart(std::make_shared<DialogueScript>(script));
    interaction.Start(Listen());
    // The 25 frames last about 2.5 seconds. That exceeds the limit of 2 once, and the third line
    // would need more than 4.
    for (int frame = 0; frame < 25; ++frame) RunFrame(0.1f), interaction.Update();
    EXPECT_THAT(lines, ElementsAre("Halt!", "Who is it?"));
}

TEST_F(InteractionTest, KnowsItsSpeakersAndTakesThemOver) {
    // The imp has two lines but is listed once, at the place of its first.
    EXPECT_THAT(Interaction::GetAllInteractionParticipants(script.dialoguePoints),
                ElementsAre(&imp.GetSceneObject(), &ogre.GetSceneObject()));
    EXPECT_FALSE(Interaction::UsesParticipant(script.dialoguePoints, &hero));

    auto& stats = *imp.GetSceneObject().Get<NPCStatsComponent>();
    interaction.SwitchCharacterTeam(&stats);
    EXPECT_EQ(stats.Team(), eTeamId::Interactable);
    interaction.SwitchCharactersBackToPreviousTeam();
    EXPECT_EQ(stats.Team(), eTeamId::Enemy);
}

class QuestWorld : public InteractionTest {
protected:
    QuestWorld() {
        AddAssetFolder("src/dungeon/testdata");
        CharacterManager::Instance().SetCurrentCharacter(std::make_shared<CharacterRecord>());
    }
    /// Begins the first quest at the objective that is done by killing three of the first monster.
    void Begin() {
        // The objective's monster and the position in the quest are set before StartNewCharacter,
        // so that the quest starts with them.
        quests.Awake();
        auto& objective = *LoadAsset<QuestObjectiveModel>("Bundles/DataModels/QuestObjectives/KillImps");
        // Kills are compared by model, so the asset must name the model of the monster that this
        // test has spawned.
        objective.NPCToKillModel = imp.Character()->Model();
        QuestLog::GetCurrentQuestLog()->currentObjective = 1;
        quests.StartNewCharacter();
    }

    void TalkTo(const EnemyController& npc) {
        OnInteractEvent event;
        event.player = &hero;
        event.interactable = &npc.GetSceneObject();
        EventManager::Raise(event);
    }
    /// What the character says when the player talks to it.
    DialogueModel* SpeechOf(const EnemyController& npc) {
        DialogueModel& speech = DialogueModel::Create();
        // Each speech holds its own copy of the script, so setting the trigger here doesn't affect
        // another monster's speech.
        speech.dialogueData = script;
        speech.dialogueData.trigger = npc.Character()->Model();
        speech.dialogueData.isDuringGameplay = true;
        return &speech;
    }

    practice::GameServer game;
    QuestManager& quests = QuestManager::Instance();
};

TEST_F(QuestWorld, TheRightKillsCompleteAnObjective) {
    Begin();
    EXPECT_EQ(quests.GetCurrentObjectiveLocation(), &imp.GetSceneObject());
    const auto kill = [&](EnemyController& victim) {
        // Only the event is raised, so one monster can be counted as killed several times.
        EventManager::Raise(OnDeathEvent(&hero, &victim.GetSceneObject()));
    };
    QuestObjectiveModel& objective = *quests.GetCurrentObjective();
    objective.dungeon = LoadAsset<DungeonModel>("Bundles/DataModels/Dungeons/Cellar");
    objective.onlyCompleteObjectiveInDungeon = true;
    // Five kills would be more than enough, but none may count while the objective demands a
    // dungeon and the player is in none.
    for (int i = 0; i < 5; ++i) kill(imp);  // in no dungeon at all
    objective.onlyCompleteObjectiveInDungeon = false;
    // Two of these four are imps, so the count stands at two of three and the text is unchanged.
    // The next imp completes the objective.
    kill(ogre), kill(imp), kill(ogre), kill(imp);
    EXPECT_EQ(quests.GetCurrentObjectiveText(), "Kill three imps");
    kill(imp);
    EXPECT_EQ(quests.GetCurrentObjectiveText(), "Put on a piece of equipment");
}

TEST_F(QuestWorld, DialoguesCompleteAnObjectiveAtTheirEnd) {
    Begin();
    QuestObjectiveModel& objective = *quests.GetCurrentObjective();
    objective.completionType = "interactWith";
    objective.numHitsRequiredforCompletion = 2;
    objective.dialogue = SpeechOf(imp);
    // Starts again so that the changed completion type, count and dialogue are used.
    quests.StartNewCharacter();

    TalkTo(ogre);
    EXPECT_FALSE(Dialogue::GetActiveDialogue());
    TalkTo(imp);
    // An abandoned conversation must not count as a hit.
    quests.AbandonInteraction();
    EXPECT_FALSE(Dialogue::GetActiveDialogue());
    // Neither must a dialogue that isn't the objective's own.
    Dialogue::Play(script);
    Dialogue::Stop();
    for (int conversation = 0; conversation < 2; ++conversation) {
        // Had one of the attempts above counted, the first conversation would have been the second
        // hit, and this check would fail in the second round.
        EXPECT_EQ(quests.GetCurrentObjective(), &objective);
        TalkTo(imp);
        ASSERT_TRUE(Dialogue::GetActiveDialogue()) << conversation;
        Dialogue::Stop();
    }
    EXPECT_EQ(quests.GetCurrentObjectiveText(), "Put on a piece of equipment");
}

TEST_F(QuestWorld, EachOfTwoSpeakersMustFinish) {
    Begin();
    QuestObjectiveModel& objective = *quests.GetCurrentObjective();
    objective.completionType = "subObjectives";
    // One hit is enough for the outer objective; the two speakers are covered by its parts.
    objective.numHitsRequiredforCompletion = 1;
    objective.subObjectives = &NewAsset<QuestObjectiveSetModel>("both");
    for (const EnemyController* npc : {&imp, &ogre}) {
        auto& part = NewAsset<QuestObjectiveModel>("part");
        part.completionType = "interactWith";
        part.dialogue = SpeechOf(*npc);
        objective.subObjectives->objectives.emplace_back(&part);
    }
    int reports = 0;
    EventManager::AddListener<QuestObjectiveCompleteEvent>([&](auto&) { ++reports; });
    quests.StartNewCharacter();

    TalkTo(imp);
    // Talking to the ogre interrupts the imp's dialogue, and this end counts as finishing the
    // imp's part.
    TalkTo(ogre);
    EXPECT_EQ(reports, 1) << "the first has been interrupted, and the second still speaks";
    EXPECT_EQ(quests.GetCurrentObjective(), &objective);
    Dialogue::Stop();
    // The ogre's part is the second report, and the outer objective, now complete, is the third.
    EXPECT_EQ(reports, 3);
    EXPECT_NE(quests.GetCurrentObjective(), &objective);
}

}  // namespace
}  // namespace game
