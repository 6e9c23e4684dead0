/*
 * Checks experience and kills against a short list of caps and a record with fixed values, from
 * the static level lookups to a kill that reaches the record.
 */
#include "characters/stats/XPComponent.h"

#include "characters/control/CurrentCharacter.h"
#include "characters/data/GlobalBalanceData.h"
#include "characters/testing/WorldTest.h"

namespace game {
namespace {

struct Record : Tracked, ICharacterRecord {
    eClass GetCharacterClass() const override { return eClass::Barbarian; }
    eGender GetGender() const override { return eGender::Male; }
    int32_t GetLevel() const override { return 2; }
    int32_t GetXP() const override { return 500; }
    int32_t GetKillCount() const override { return kills; }
    void SetKillCount(int32_t count) override { kills = count; }
    int32_t kills = 4;
};

using XPTest = WorldTest;

TEST_F(XPTest, ExperienceEndsAtTheLastCapAndKillsGoToTheRecord) {
    // A reference into the shared balance data, so clearing it later changes what the component
    // sees.
    auto& caps = GlobalBalanceData::Instance().levelXPCap = {100, 300, 600, 1000};
    for (auto [xp, level] : {std::pair{0, 0}, {100, 1}, {5000, 3}}) EXPECT_EQ(XPComponent::GetLevelFromXP(xp), level);
    EXPECT_EQ(XPComponent::GetXPCapForLevel(0), 1000);
    EXPECT_EQ(XPComponent::GetXPCapForLevel(2), 600);

    Record record;
    CurrentCharacterRecord() = &record;
    auto& experience = hero.Add<XPComponent>();
    experience.AddXP(800, true);
    // 500 + 800 stops at the cap of 1000, so 500 are earned; the total is further limited to the
    // second-last cap, 600.
    EXPECT_EQ(experience.TemporaryXP, 500);
    EXPECT_EQ(experience.GetTotalXP(), 600);
    EXPECT_EQ(record.kills, 5);

    caps.clear();
    EXPECT_EQ(experience.GetTotalXP(), 0);
}

}  // namespace
}  // namespace game
