#pragma once

#include "core/Names.h"
#include "core/runtime/Action.h"
#include "engine/scene/Component.h"

#include <vector>

namespace engine {
class TweenPosition;
}

namespace game {

/// Expands and collapses a row of buttons, one after the other.
class ZVSliderBtnList : public Component {
    DESCRIBE(ZVSliderBtnList, Component)
public:
    /// One tween per button.
    std::vector<Ref<TweenPosition>> TweenList;
    /// Buttons whose value is false are skipped. Initially, all are true.
    std::vector<bool> enableList;

    /// If `state` is true, expands the list, and calls the callback when the last button starts to move. Otherwise,
    /// collapses the list and ignores the callback.
    void OnStateChange(bool state, const QZ::Action<>& callback = {});
    // Move the next button.
    void Open();
    void Close();

    void OnCreated() override { enableList.resize(TweenList.size(), true); }

private:
    bool IsButtonEnabled(int i) const { return i >= std::ssize(enableList) || enableList[i]; }
    void ShowButton(int i, bool isShown) const;

    int index = 0;
    QZ::Action<> onUnfolded;
};

}  // namespace game
