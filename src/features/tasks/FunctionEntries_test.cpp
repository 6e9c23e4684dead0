/*
 * Tests how functions open with the player's level: the lock on a button, a menu that raises its
 * entries, and the announcement of a new entry. Each test adds its components to an inactive menu,
 * sets their fields and then activates it, which lets them start with those values.
 */
#include "engine/ui/controls/Button.h"
#include "engine/ui/widgets/Label.h"
#include "engine/ui/widgets/Sprite.h"
#include "features/tasks/functions/FuncEnterManager.h"
#include "features/tasks/functions/FuncOpenConditionComponent.h"
#include "features/tasks/functions/SliderButtonList.h"
#include "platform/rewards/LevelRewardsManager.h"
#include "ui/testing/GameTest.h"

namespace game {
namespace {

using testing::ElementsAre;
using testing::StartsWith;

class FunctionEntries : public GameTest {
protected:
    FunctionEntries() : GameTest(AllManagers()) { menu.SetActive(false); }

    // The button starts inactive, so a test can tell when the entry turns it on.
    FuncEnterButtonController& AddEntry() {
        SceneObject& object = SceneObject::Create("Entry", &menu);
        auto& entry = object.Add<FuncEnterButtonController>();
        entry.m_Btn = &SceneObject::Create("Button", &object);
        entry.m_Btn->SetActive(false);
        return entry;
    }

    /// Inactive, so that tests can set fields as a template would, before the components start.
    SceneObject& menu = SceneObject::Create("Menu", ui.hudStaticContainer.Get());
};

TEST_F(FunctionEntries, AButtonIsLockedBelowTheLevelOfItsFunction) {
    constexpr int32_t kTower = 10081;
    auto& lock = menu.Add<FuncOpenConditionComponent>();
    lock.m_FuncId = kTower;
    lock.m_Sprite = &menu.Add<Sprite>();
    lock.m_OpenConditionObj = &SceneObject::Create("Lock", &menu);
    lock.m_OpenTipLabel = &lock.m_OpenConditionObj->Add<Label>();
    auto& button = menu.Add<Button>();
    menu.SetActive(true);
    RunFrames(2);
    // The button is open at first, so level 19 has to lock it in the loop before level 20 can open
    // it again.
    EXPECT_TRUE(button.IsEnabled());

    // Checks both sides of the threshold: 19 is still locked, 20 is open.
    for (const auto& [level, isOpen] : {std::pair(19, false), std::pair(20, true)}) {
        QZ::Lumox::LevelRewardsStatus status;
        status.Level = level;
        QZ::Lumox::LevelRewardsManager::Instance().OnLevelChange(status);
        EXPECT_EQ(button.IsEnabled(), isOpen) << level;
        EXPECT_EQ(lock.m_OpenConditionObj->IsActive(), !isOpen) << level;
        EXPECT_EQ(lock.m_Sprite->GetColour(), isOpen ? lock.m_NormalColor : lock.m_GrayColor) << level;
    }
    EXPECT_THAT(lock.m_OpenTipLabel->GetText(), StartsWith("20"));
}

TEST_F(FunctionEntries, AMenuRaisesOnlyWhatIsThereFromTheFirstLevelOn) {
    auto& list = menu.Add<SliderButtonList>();
    for (int i = 0; i < 4; ++i) list.m_BtnList.push_back(&AddEntry());
    // Three levels for four entries: the last entry has no level, so it stays down and the list
    // logs an error.
    list.m_LevelCondition = {1, 5, 10};
    menu.SetActive(true);
    RunFrames(2);
    std::vector<bool> raised;
    for (const auto& entry : list.m_BtnList) raised.push_back(entry->State());
    EXPECT_THAT(raised, ElementsAre(true, false, false, false));
    EXPECT_THAT(TakeErrors(), ElementsAre("SliderButtonList Level Condition is less than BtnList"));
}

TEST_F(FunctionEntries, AnAnnouncedEntryGetsItsButtonWhenTheIconLands) {
    auto& announcer = menu.Add<FuncEnterManager>();
    FuncEnterButtonController& first = AddEntry();
    // Both entries claim level 10. The second is reported as a duplicate, and the first keeps the
    // level.
    announcer.m_FuncEnterList = {{10, &first}, {10, &AddEntry()}};
    menu.SetActive(true);
    EXPECT_THAT(TakeErrors(), ElementsAre("FuncEnterManager Key Multiline for 10"));

    announcer.level = 9;
    announcer.OnBtnClick();
    // Waits as long as the successful case below, so an entry that was merely late would be
    // noticed.
    user.Wait(1);
    EXPECT_FALSE(first.State());

    announcer.level = 10;
    announcer.OnBtnClick();
    // The entry counts as raised at once, but its button stays hidden until the icon has landed,
    // within the second that follows.
    EXPECT_TRUE(first.State());
    EXPECT_FALSE(first.m_Btn->IsActive());
    user.Wait(1);
    EXPECT_TRUE(first.m_Btn->IsActive());
}

}  // namespace
}  // namespace game
