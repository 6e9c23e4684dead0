/*
 * Shows and hides the account panels and replays their tweens on each showing.
 */
#include "account/phone/TavorinUIControllerBase.h"

#include "account/phone/TavorinAccountUIController.h"
#include "engine/base/Describe.h"
#include "engine/ui/motion/Tween.h"

namespace game {

DESCRIBE_MEMBERS(TavorinUIControllerBase, m_Container, OnCloseBtnClick)

void TavorinUIControllerBase::Show(bool isShow) {
    m_Container->SetActive(isShow);
    if (isShow) RestartTweensBelow(GetSceneObject());
}

// The panel must lie below the account screen in the scene, as the parent found is dereferenced
// directly.
TavorinAccountUIController& TavorinUIControllerBase::AccountScreen() const {
    return *GetSceneObject().GetInParents<TavorinAccountUIController>();
}

void TavorinUIControllerBase::SwitchTo(TavorinUIControllerBase& next) {
    Show(false);
    next.Show(true);
}

}  // namespace game
