/*
 * Shared behaviour of the PvP screens: a closed screen destroys itself, but only after the base
 * class has finished removing it from the stack.
 */
#include "features/pvp/screens/PvpScreen.h"

#include "content/texts/Localizer.h"
#include "engine/base/Describe.h"
#include "ui/common/messages/Notices.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(PvpScreen)

Task PvpScreen::OnRemoveFromStack() {
    co_await Super::OnRemoveFromStack();
    DestroySelf();
}

void PvpScreen::OpenRules(const std::string& textId) {
    OpenView("RuleUIView", Localizer::GetString(textId));
}

void PvpScreen::ShowComingSoon() {
    ShowTip("ID_PVP_COMING_SOON");
}

}  // namespace game
