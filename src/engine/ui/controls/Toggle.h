#pragma once

#include "engine/base/Delegate.h"
#include "engine/scene/SceneObject.h"

namespace engine {

class Widget;

/// A check box, or in a group a radio button: of the toggles of a group, only one is on.
class Toggle : public Component {
    DESCRIBE(Toggle, Component)
public:
    /// 0 for none.
    int group = 0;
    /// A click switches the last one of a group off, too.
    bool canBeNone = false;
    /// Seen only while the toggle is on.
    Ref<Widget> activeMark;
    /// Called at once whenever the value changes.
    Handlers onChange;

    bool GetValue() const { return value; }
    /// Switching one on switches the others of its group off.
    void SetValue(bool newValue, bool notify = true);

    /// The one that is on, or null.
    static Toggle* GetActive(int group);
    /// The toggle whose handlers are running.
    static Toggle* Current();

    void OnEnabled() override;
    void OnDisabled() override;
    void OnClick() override;

private:
    bool value = false;
};

}  // namespace engine
