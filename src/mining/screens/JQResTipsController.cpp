/*
 * Fills the tip box with the text for one value of the main menu and places it below that value.
 * Computing power gets a breakdown with current numbers, the other types a fixed text chosen by
 * their number or name in the text id.
 */
#include "mining/screens/JQResTipsController.h"

#include "content/texts/Localizer.h"
#include "engine/base/Describe.h"
#include "engine/layout/LayoutBox.h"
#include "engine/ui/motion/Tween.h"
#include "mining/coins/JQUGoldLogic.h"
#include "mining/coins/JQUGoldModel.h"
#include "mining/invitations/JQspreadDataManage.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(JQResTipsController, DescLabel, Container)

static std::string DescribePower() {
    // Comes before the model is read, so that the lines show refreshed values.
    JQUGoldLogic::Instance().RefreshGoldCell();
    const auto& model = JQUGoldModel::GetInstance();
    const auto line = [](const char* id, double power) { return Localizer::Format(id, FormatFixed(power, 0)); };
    return Localizer::Format("ID_RES_DESC_SUANLI", line("ID_Res_Suanli_Basic", model.BaseTotalSuanli),
                             line("ID_Res_Suanli_Task", JQUGoldModel::GetBoost() * model.TotalSuanli()),
                             // The lines must add up to the total, which doesn't include the bonus for kept coins.
                             line("ID_Res_Suanli_Node", 0),
                             line("ID_Res_Suanli_Spread", JQspreadDataManage::InvAddPower()));
}

void JQResTipsController::SetMenuData(const Value& param) {
    Super::SetMenuData(param);
    const auto* given = param.As<JQRestTipsData>();
    // Without a parameter of this type, the tip explains gold.
    const JQRestTipsData tip = given ? *given : JQRestTipsData();
    DescLabel->SetText(tip.Type == ResType::SUANLI ? DescribePower()
                                                   : Localizer::GetString("ID_RES_DESC_" + ToText(tip.Type)));
    // The height depends on the text, so the layout must be done before the height is read below.
    GetSceneObject().Get<LayoutBox>()->LayOut();
    Container->SetPosition(tip.pos);
    const float halfHeight = float(Container->Get<Widget>()->GetHeight()) / 2;
    // Moves the box down by half its height, so that its upper edge is at tip.pos. A height of 120
    // gives 60.
    Container->SetLocalPosition(Container->GetLocalPosition() - Vec3(0, halfHeight, 0));
    RestartTweens(*Container);
}

}  // namespace game
