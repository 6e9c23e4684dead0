/*
 * Keeps whether a list cell is selected and repaints btnObject to match: SetSelectState stores the
 * state, ForceUpdate picks OnSelect or OnUnSelect, and both end in Restyle unless a derived cell
 * overrides them.
 */
#include "ui/common/controls/SelectBtn.h"

#include "engine/base/Describe.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/widgets/Sprite.h"

namespace game {

DESCRIBE_MEMBERS(SelectBtn, eSelectState, btnObject, strSelectSpriteName, strUnSelectSpriteName, selectColor,
                 unSelectColor)

void SelectBtn::SetSelectState(SELECT_STATE state) {
    eSelectState = state;
    ForceUpdate();
}

void SelectBtn::ForceUpdate() {
    // An inactive cell stores the state but keeps its old look until a later call finds it active.
    if (!GetSceneObject().IsActiveInTree()) return;
    if (IsSelect()) OnSelect();
    else OnUnSelect();
}

void SelectBtn::Restyle(const std::string& spriteName, const Colour& colour) const {
    if (!btnObject) return;
    if (auto* sprite = btnObject->Get<Sprite>()) {
        sprite->SetSpriteName(spriteName);
        sprite->SetColour(colour);
    }
    if (auto* button = btnObject->Get<Button>()) {
        button->SetNormalSprite(spriteName);
        button->SetDefaultColour(colour);
    }
}

}  // namespace game
