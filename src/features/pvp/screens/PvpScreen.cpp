#include "features/pvp/screens/PvpScreen.h"

#include "content/texts/Localizer.h"
#include "engine/base/Describe.h"
#include "ui/common/messages/MessageTemplateManager.h"
#include "ui/framework/menus/GlobalMenuManager.h"
#include "ui/framework/stack/InputBlockerManager.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(PvpScreen)

Task PvpScreen::OnRemoveFromStack() {
    co_await Super::OnRemoveFromStack();
    DestroySelf();
}

void PvpScreen::OpenView(const std::string& viewName, const Value& param) {
    GlobalMenuManager::Instance()->Open(viewName, param);
}

void PvpScreen::OpenRules(const std::string& textId) {
    OpenView("RuleUIView", Localizer::GetString(textId));
}

void PvpScreen::ShowComingSoon() {
    MessageTemplateManager::ShowMessage(eMessageUIType::FloatingText, "ID_PVP_COMING_SOON");
}

void PvpScreen::BlockInputBriefly() {
    InputBlockerManager::Instance().Block(InputBlockReason::CORVANE_BLOCK_UI_INTERACTION, 0.5f);
}

}  // namespace game
