#pragma once

#include "core/Names.h"
#include "engine/scene/Component.h"

namespace engine {
class TextWidget;
}

namespace game {

/// On a tab's page: says whether the tab may open.
class UIConditionTabAdapt : public Component {
    DESCRIBE(UIConditionTabAdapt, Component)
public:
    virtual bool IsConditionOk() { return true; }
    /// The same, but tells the player why not.
    virtual bool ShowConditionMessage() { return true; }
};

/// Opens at the level of a row of the function table.
class UIFuncConditionTabAdapt : public UIConditionTabAdapt {
    DESCRIBE(UIFuncConditionTabAdapt, UIConditionTabAdapt)
public:
    /// 0 for no condition.
    int32_t mFuncId = 0;

    bool IsConditionOk() override;
    bool ShowConditionMessage() override;

private:
    int32_t needlevel = 0;
};

/// On a button: if its function is locked at the start, the button is grey and only says so.
class UIFuncConditionTabAdaptEx : public UIFuncConditionTabAdapt {
    DESCRIBE(UIFuncConditionTabAdaptEx, UIFuncConditionTabAdapt)
public:
    /// Optional.
    Ref<TextWidget> Text;

    void OnStarted() override;
};

/// Draws a button grey, or in its normal colours.
void TintLocked(const SceneObject& button, bool isLocked);

}  // namespace game
