#pragma once

#include "core/Names.h"
#include "core/runtime/Action.h"
#include "engine/scene/Component.h"

#include <vector>

namespace engine {
class TweenPosition;
}

namespace game {

/// Unfolds and folds a row of buttons, one after the other.
class ZVSliderBtnList : public Component {
    DESCRIBE(ZVSliderBtnList, Component)
public:
    /// One for each button.
    std::vector<Ref<TweenPosition>> TweenList;
    /// A button whose flag is false is skipped. All are true at creation.
    std::vector<bool> enableList;

    /// True unfolds; the callback then runs when the last button starts to move. Folding never runs it.
    void OnStateChange(bool state, const QZ::Action<>& callback = {});
    // The next step of each sequence.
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
