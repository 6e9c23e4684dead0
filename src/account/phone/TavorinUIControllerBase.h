#pragma once

#include "core/Names.h"
#include "engine/scene/Component.h"

namespace game {

class TavorinAccountUIController;

/// Base of the account screen's panels. Only one of them is shown at a time.
class TavorinUIControllerBase : public Component {
    DESCRIBE(TavorinUIControllerBase, Component)
public:
    Ref<SceneObject> m_Container;

    virtual void Show(bool isShow);
    virtual void OnCloseBtnClick() { Show(false); }

protected:
    TavorinAccountUIController& AccountScreen() const;
    void SwitchTo(TavorinUIControllerBase& next);
};

}  // namespace game
