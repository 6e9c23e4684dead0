/*
 * Holds what the nation screens share: the rules button, the steps on closing, and the flags of a
 * territory's owner.
 */
#include "features/nation/screens/NationScreen.h"

#include "engine/base/Describe.h"
#include "engine/ui/widgets/Sprite.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(NationScreen, OnRuleBtnClick)

void NationScreen::OnRuleBtnClick() {
    OpenView("RuleUIView", Localizer::GetString("ID_ARENA_RULES"));
}

Task NationScreen::OnRemoveFromStack() {
    // Comes before the wait, so that no data update reaches a screen that is closing. DestroySelf
    // comes last, since the coroutine needs the object until then.
    listeners.Clear();
    co_await Super::OnRemoveFromStack();
    DestroySelf();
}

void ShowOwnerFlags(SceneObject& territory, const std::string& owner) {
    for (Sprite* flag : territory.GetAllBelow<Sprite>(Search::All)) {
        if (flag->GetName() == "RoofFlag") flag->SetSpriteName(NationUtil::NationRoofFlag(owner));
        if (flag->GetName() == "RoofFlagSmall") flag->SetSpriteName(NationUtil::NationRoofFlagSmall(owner));
        if (flag->GetName() == "LingFlag") flag->SetSpriteName(NationUtil::NationGemFlag(owner));
    }
}

}  // namespace game
