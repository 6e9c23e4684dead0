/*
 * Reveals a text piece by piece in a coroutine. Restart stops the running reveal before it starts
 * another, so two never write to the label in turn. On a hidden object SetText only stores the
 * text, and the reveal starts when the object is enabled.
 */
#include "ui/common/labels/UILazyLabel.h"

#include "engine/base/Describe.h"
#include "engine/base/text/Utf16.h"
#include "engine/ui/text/Clusters.h"
#include "engine/ui/widgets/TextWidget.h"

namespace game {

DESCRIBE_MEMBERS(UILazyLabel, delt, step, m_Label, text)

void UILazyLabel::SetText(std::string value) {
    text = std::move(value);
    if (IsActiveAndEnabled()) Restart();
}

void UILazyLabel::Restart() {
    reveal.Stop();
    reveal = StartTask(Reveal());
}

Task UILazyLabel::Reveal() {
    co_await EndOfFrame();
    if (text.empty()) co_return;
    // A step of 0 or less would keep the loop below from ever ending.
    const size_t charactersAStep = std::max(step, 1);
    for (size_t count = charactersAStep; count < Utf16Length(text); count += charactersAStep) {
        m_Label->SetText(CutText(text, count));
        co_await Seconds(delt);
    }
    // The loop stops before the full length, so the last piece, whatever its size, is written here
    // without a further wait.
    m_Label->SetText(text);
}

}  // namespace game
