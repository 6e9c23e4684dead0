/*
 * Fills the list's rows from chat messages. Any number of additions in one frame just sets
 * mInvalid, and OnLateFrame then updates the hint and scrolls once for all of them.
 */
#include "features/chat/ChatMessageList.h"

#include "engine/base/Describe.h"
#include "engine/layout/LayoutBox.h"
#include "engine/ui/controls/ScrollView.h"
#include "features/chat/screens/VoiceInput.h"

namespace game {

DESCRIBE_MEMBERS(ChatMessageList, mainTable, emptyHint, MaxHistoryCount)

void ChatMessageList::SetMessages(const QZ::Lumox::ChatMessages& messages) {
    rows.RecycleAll(*mainTable);
    AddMessages(messages);
    mInvalid = true;
}

void ChatMessageList::AddMessages(const QZ::Lumox::ChatMessages& messages) {
    // span::last must not get a count above the span's size. With 100 messages and a maximum of
    // 30, those from index 70 on get rows.
    const size_t shownCount = std::min<size_t>(messages.size(), MaxHistoryCount);
    for (const auto& message : std::span(messages).last(shownCount)) {
        rows.Use(*mainTable, MaxHistoryCount).SetItemData(ChatUIMessage(message), voice.Get());
        mInvalid = true;
    }
}

void ChatMessageList::OnLateFrame() {
    if (!std::exchange(mInvalid, false)) return;
    emptyHint->SetActive(rows.IsEmpty());
    ScrollToEnd(*GetSceneObject().Get<ScrollView>());
}

void ScrollToEnd(ScrollView& view) {
    // Recalculate the layout now, because new messages don't have a height yet.
    LayoutBox::LayOutChanged();
    view.SetDragAmount(0, 1);
}

}  // namespace game
