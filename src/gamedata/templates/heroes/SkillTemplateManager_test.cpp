/*
 * Delivers combat tables and checks what the manager makes of them: the lookup by id, the path and
 * name of the animation, and the places for positions outside the table. The later tests deliver
 * small tables of their own, in which absent columns show the defaults.
 */
#include "gamedata/templates/heroes/SkillTemplateManager.h"

#include "engine/testing/SceneTest.h"
#include "gamedata/testing/DeliverTables.h"

namespace game {
namespace {

using Target = MoveEditor::eSkillTargetPositionType;
using Action = MoveEditor::eSkillActionPositionType;

class Skills : public SceneTest {};

TEST_F(Skills, AreFoundByTheirIds) {
    DeliverTables();
    const auto skill = SkillTemplateManager::Instance().GetTemplate(11002);
    EXPECT_EQ(skill->Name, "Blaze");
    EXPECT_EQ(skill->Type, eSkillType::ACTIVE);
    EXPECT_EQ(skill->SelectTargetType, eSkillSelectTargetType::ENEMY_ALL);
    EXPECT_EQ(skill->FadeEnvironment, eEnvironmentHideType::BLACK);
    EXPECT_EQ(skill->TargetPosition, Target::TARGETS);
    EXPECT_EQ(skill->ActionPosition, Action::TARGET);
    // The distance is already divided by 100 here.
    EXPECT_EQ(skill->TargetDistance, 3);
    EXPECT_EQ(SkillTemplateManager::Instance().GetTemplate(42), nullptr);
}

TEST_F(Skills, HaveAMoveInALayerOfTheAnimation) {
    DeliverTables("Combat", R"({"skills": [{"id": 1, "action": "Attack"}, {"id": 2, "action": "Moves.Skill_01"},
                                           {"id": 3, "action": "Layer.Sub.State"}, {"id": 4}]})");
    // In the order of the ids 1 to 4. A path with a dot is kept as it is, and the move is its
    // second part even when a third follows. Skill 4 has no action, which leaves an empty name
    // instead of an exception.
    const std::pair<const char*, const char*> cases[] = {
        {"Moves.Attack", "Attack"}, {"Moves.Skill_01", "Skill_01"}, {"Layer.Sub.State", "Sub"}, {"Moves.", ""}};
    for (int32_t id = 1; const auto& [path, move] : cases) {
        const auto skill = SkillTemplateManager::Instance().GetTemplate(id++);
        EXPECT_EQ(skill->AnimatorStateFullPathName, path);
        EXPECT_EQ(skill->MoveName(), move);
    }
}

TEST_F(Skills, AreAimedAtTheSelectedTargetFromUnknownPositions) {
    // The values just outside the six known positions, 0 to 5, on either side.
    DeliverTables("Combat", R"({"skills": [{"id": 1, "skill_position": 6}, {"id": 2, "skill_position": -1}]})");
    for (const int32_t id : {1, 2}) {
        const auto skill = SkillTemplateManager::Instance().GetTemplate(id);
        EXPECT_EQ(skill->TargetPosition, Target::SELECT_TARGET_OR_FIRST_TARGET);
        EXPECT_EQ(skill->ActionPosition, Action::ORIGINAL);
    }
}

}  // namespace
}  // namespace game
