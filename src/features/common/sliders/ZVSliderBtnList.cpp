/*
 * Unfolds buttons from first to last and folds them from last to first. OnStateChange resets the
 * row and sets the index; then Open or Close moves one button and subscribes itself to that
 * tween's end, so the index carries the progress between calls.
 */
#include "features/common/sliders/ZVSliderBtnList.h"

#include "engine/base/Describe.h"
#include "engine/ui/motion/TweenKinds.h"

namespace game {

DESCRIBE_MEMBERS(ZVSliderBtnList, TweenList)

void ZVSliderBtnList::ShowButton(int i, bool isShown) const {
    if (i < std::ssize(TweenList)) TweenList[i]->GetSceneObject().SetActive(isShown);
}

void ZVSliderBtnList::OnStateChange(bool state, const QZ::Action<>& callback) {
    const int count = int(TweenList.size());
    for (int i = 0; i < count; ++i) {
        if (!IsButtonEnabled(i)) continue;
        // Drops the Open or Close that the previous run subscribed, which would otherwise run
        // along with the new one.
        TweenList[i]->onFinished.Clear();
        ShowButton(i, !state);
    }
    onUnfolded = callback;
    index = state ? 0 : count - 1;
    if (state) Open();
    else Close();
}

void ZVSliderBtnList::Open() {
    const int count = int(TweenList.size());
    while (index < count && !IsButtonEnabled(index)) ++index;
    if (index < count) {
        TweenPosition& tween = *TweenList[index];
        ShowButton(index++, true);
        tween.PlayForward();
        if (index < count) return tween.onFinished.Add(this, &ZVSliderBtnList::Open);
    }
    // Empties the member before the call, so the callback runs once per unfolding. With no enabled
    // button it runs at once.
    std::exchange(onUnfolded, {})();
}

void ZVSliderBtnList::Close() {
    while (index >= 0) {
        const int button = index--;
        // Hides the button that has just moved back. On the first call this is one past the end,
        // which ShowButton ignores.
        ShowButton(button + 1, false);
        if (!IsButtonEnabled(button)) continue;
        TweenList[button]->PlayReverse();
        if (button == 0) ShowButton(button, false);
        else TweenList[button]->onFinished.Add(this, &ZVSliderBtnList::Close);
        return;
    }
}

}  // namespace game
