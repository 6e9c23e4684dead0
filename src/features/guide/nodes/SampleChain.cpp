/*
 * Keeps a small tutorial as a constant table and turns each row into a node of the
 * GuideNodeManager, in table order.
 */
#include "features/guide/nodes/SampleChain.h"

#include "features/guide/GuideNodeManager.h"
#include "gamedata/templates/progress/GuideNodeTemplateManager.h"

namespace game::SampleChain {

namespace {

// The table fills this by position, with fore before next.
struct Row {
    int32_t id, fore, next, rollBack;
    const char *condition, *need, *command, *parameter;
};

// The next ids lead from 10001 through 10002, 10003, 10004 and 10007 to 10008, whose 0 names no
// further node. No row's next names 10005 or 10006.
constexpr Row kRows[] = {
    {10001, 0, 10002, 10001, "GetLevel", "1", "", ""},
    {10002, 10001, 10003, 10001, "GetFocusView", "ZVMainMenu", "", ""},
    {10003, 10002, 10004, 10001, "", "", "OpenView", "ZVHeroBattleMatch"},
    {10004, 10001, 10007, 10001, "", "", "ViewForbidOther", "RightTopHold/InfoTips_Button"},
    {10007, 10004, 10008, 0, "GetFocusView", "ZVHeroBattleMatch", "TouchMengBan", "900,500,800,1100,7,英雄交锋说明"},
    {10008, 10007, 0, 0, "GetFocusView", "ZVHeroBattleMatch", "ViewForbidOther", "ZVHeroBattleInfoView/BackButton (1)"},
    {10005, 0, 0, 0, "GetFocusView", "ZVHeroBattleMatch", "ViewForbidOther", "RightBottomHold/Match_Button"},
    {10006, 0, 0, 0, "GetFocusView", "ZVMainMenu", "TouchMengBan", "0,0,500,200,0,测试看看蒙版"},
};

}  // namespace

void TestDo() {
    for (const Row& row : kRows) {
        // Designated initializers must follow the member order of GuideNodeTemplate, so next comes
        // before fore here.
        const GuideNodeTemplate node{.step_id = row.id,
                                     .next_id = row.next,
                                     .fore_id = row.fore,
                                     .step_type = 1,
                                     .roll_back_id = row.rollBack,
                                     .condition_cmd = row.condition,
                                     .c_need_parameter = row.need,
                                     .execute_cmd = row.command,
                                     .e_parameter = row.parameter};
        // The first refused row ends the loop, but the rows before it stay in the guide.
        if (!GuideNodeManager::GetInstance().AddNode(node))
            throw std::invalid_argument("the node guide already has a node " + ToText(row.id));
    }
}

}  // namespace game::SampleChain
