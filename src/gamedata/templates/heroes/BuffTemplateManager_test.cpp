/*
 * Checks buffs on their way from the delivered tables through BuffTemplateManager: their fields,
 * the event names made from them, and what LifeTurn means.
 */
#include "gamedata/templates/heroes/BuffTemplateManager.h"

#include "engine/testing/SceneTest.h"
#include "gamedata/testing/DeliverTables.h"

namespace game {
namespace {

class Buffs : public SceneTest {};

TEST_F(Buffs, AreFoundByTheirIds) {
    DeliverTables();
    const auto buff = BuffTemplateManager::Instance().GetTemplate(3001);
    EXPECT_EQ(buff->StackNum, 3);
    EXPECT_EQ(buff->OnceFXAttachment, MoveEditor::BodyPart::Chest);
    // The id follows the effect's name, so two buffs with the same effect still have different
    // event names: fx_burn and 3001 give fx_burn3001.
    EXPECT_EQ(buff->OnceFXEventName(), "fx_burn3001");
    EXPECT_EQ(buff->LoopFXEventName(), "_ImpactLoopFlag_fx_burn_loop3001");
    EXPECT_EQ(BuffTemplateManager::Instance().GetTemplate(3002)->SpecialState, eSpecialBuffState::Frozen);
    EXPECT_EQ(BuffTemplateManager::Instance().GetTemplate(42), nullptr);
}

TEST_F(Buffs, LastForTurnsForEverOrNotAtAll) {
    // Buff 1 has no effect_turns, which counts as 0 turns, so it works at once. The -1 of buff 2
    // lasts for ever, and the 3 of buff 3 is neither.
    DeliverTables("Combat", R"({"buffs": [{"id": 1}, {"id": 2, "effect_turns": -1}, {"id": 3, "effect_turns": 3}]})");
    const auto lasts = [](int32_t id) {
        const auto buff = BuffTemplateManager::Instance().GetTemplate(id);
        return std::pair(buff->IsActiveImmediately(), buff->IsForever());
    };
    EXPECT_EQ(lasts(1), std::pair(true, false));
    EXPECT_EQ(lasts(2), std::pair(false, true));
    EXPECT_EQ(lasts(3), std::pair(false, false));
}

}  // namespace
}  // namespace game
