/*
 * Keeps a short list of accepted messages in order of time and draws it as rows of text. History
 * replies and new messages both enter through AddMessages, which filters them, drops duplicates
 * and sorts them in. Changes to the list only set isStale, and OnLateFrame then rebuilds the rows
 * once, however many batches have arrived in that frame. The derived panels choose the channels to
 * request, the messages to accept and the way the list becomes lines.
 */
#include "features/chat/screens/ChatPreviewPanel.h"

#include "content/texts/Localizer.h"
#include "core/json/Dot.h"
#include "core/json/JSON.h"
#include "engine/base/Describe.h"
#include "engine/ui/controls/ScrollView.h"
#include "engine/ui/controls/Toggle.h"
#include "engine/ui/motion/Tween.h"
#include "engine/ui/widgets/TextWidget.h"
#include "features/chat/ChatController.h"
#include "features/chat/ChatMessageList.h"
#include "features/chat/screens/ChatHudController.h"
#include "features/common/LocalTime.h"
#include "features/friends/FriendManager.h"
#include "platform/chat/ChatManager.h"
#include "playerdata/typed/GameDataLumoxManager.h"
#include "playerdata/widgets/labels/UILabelDataLookupKM.h"
#include "service/Hub.h"
#include "ui/framework/menus/GlobalMenuManager.h"
#include "ui/framework/menus/MenuCreator.h"

namespace game {

using namespace QZ;
using enum CHAT_CHANNEL;
using Lumox::ChatMessage;

DESCRIBE_MEMBERS(MainMenuChatItem, previewLabel)
DESCRIBE_MEMBERS(ChatPreviewPanel, previewTable, scrollView, expandToggle, expandTweener, ChatBg, ChatMenuCreater,
                 OnOpenChatUIClick, OnOpenChatUIBtnClick, OnExtendBtnClick, OnLocalize)
DESCRIBE_MEMBERS(MainMenuChat)
DESCRIBE_MEMBERS(SystemChat)

/// More than the number of rows, because one row can combine several thefts.
static constexpr size_t kKeptMessages = 101;

void MainMenuChatItem::Clean() {
    previewLabel->SetText("");
}

void ChatPreviewPanel::OnEnabled() {
    messages.clear();
    // Set although the list is empty, so that the next late frame shows the placeholder line even
    // if no history arrives.
    isStale = true;
    OnExtendBtnClick();
    if (!Lumox::Hub::Instance().GetManager<FriendManager>()) return;
    RequestHistory();
    // A message that comes both with the history and through this event is shown once, because
    // AddMessages compares it with the known ones.
    Lumox::ChatManager::Instance().OnMessages.Add(this, &ChatPreviewPanel::AddMessages);
    GameDataLumoxManager::Instance().RegisterListener(FriendManager::BlacklistListId,
                                                      {this, &ChatPreviewPanel::OnBlacklistChanged});
}

void ChatPreviewPanel::OnDisabled() {
    if (!Lumox::Hub::Exists()) return;
    Lumox::ChatManager::Instance().OnMessages.Remove(this, &ChatPreviewPanel::AddMessages);
    GameDataLumoxManager::Instance().UnRegisterListener(FriendManager::BlacklistListId,
                                                        {this, &ChatPreviewPanel::OnBlacklistChanged});
}

// Filters the kept messages again under the new blacklist. Messages dropped earlier aren't stored
// here, so taking a player off the blacklist doesn't bring them back by itself.
void ChatPreviewPanel::OnBlacklistChanged(const std::string&, INodeData&) {
    messages = ChatController::FilterMsg(std::move(messages));
    isStale = true;
}

void ChatPreviewPanel::AddMessages(const Lumox::ChatMessages& batch) {
    for (const auto& message : ChatController::FilterMsg(batch)) {
        // Compares the contents and not the pointers, since the same message can arrive as two
        // objects.
        const auto isSame = [&](const auto& known) { return *known == *message; };
        if (!Accepts(*message) || std::ranges::any_of(messages, isSame)) continue;
        // Inserts after messages with an equal time, which keeps their order of arrival. With the
        // times 10, 20, 20, a new 20 goes to the end and a 15 to index 1.
        messages.insert(std::ranges::upper_bound(messages, message->ts, {}, &ChatMessage::ts), message);
        // Drops the oldest one. If the list is full and the new message is older than all the
        // others, it is the one removed again.
        if (messages.size() > kKeptMessages) messages.erase(messages.begin());
        isStale = true;
    }
}

void ChatPreviewPanel::OnLateFrame() {
    // The flag is cleared before the redraw, so a change made during the redraw would lead to
    // another one in the next frame.
    if (!std::exchange(isStale, false)) return;
    rows.RecycleAll(*previewTable);
    ShowMessages();
}

// Beyond MaxHistoryCount lines, each new line takes the row of the first one, so the last lines
// added remain. Of 35 lines, the first 5 are lost.
void ChatPreviewPanel::AddLine(std::string text) {
    rows.Use(*previewTable, MaxHistoryCount).previewLabel->SetText(std::move(text));
}

bool ChatPreviewPanel::IsExpanded() const {
    return expandToggle && expandToggle->GetValue();
}

void ChatPreviewPanel::OnOpenChatUIClick() {
    if (!IsExpanded()) OnOpenChatUIBtnClick();
}

void ChatPreviewPanel::OnOpenChatUIBtnClick() {
    if (ChatMenuCreater) ChatMenuCreater->CreateMenu();
    else if (!ChatHudController::_IsOpen()) GlobalMenuManager::Instance()->Open("ChatHudView");
}

// Brings the tween, the background and the arrow in line with the toggle, whose value it only
// reads. OnEnabled calls it too, so that the panel appears in the matching state.
void ChatPreviewPanel::OnExtendBtnClick() {
    if (expandTweener) expandTweener->Play(IsExpanded());
    if (ChatBg) ChatBg->SetEnabled(!IsExpanded());
    auto* arrow = expandToggle ? expandToggle->GetSceneObject().Get<Widget>() : nullptr;
    if (arrow) arrow->SetEnabled(!IsExpanded());
    scrollView->ResetPosition();
}

// MainMenuChat

void MainMenuChat::RequestHistory() {
    // The three replies may come in any order, as AddMessages merges them by time.
    for (const auto channel : {CHAT_CHANNEL_ALLIANCE, CHAT_CHANNEL_TEAM, CHAT_CHANNEL_WORLD})
        FriendManager::Instance().AcHistory.GetAllChatHistory(channel, {this, &MainMenuChat::AddMessages});
}

bool MainMenuChat::Accepts(const ChatMessage& message) const {
    const CHAT_CHANNEL channel = ChatRule::STR2CHANNEL(message.channelType);
    return channel != CHAT_CHANNEL_SYSTEM && channel != CHAT_CHANNEL_NONE;
}

void MainMenuChat::ShowMessages() {
    // The list must be reversed before it is cut, or the oldest messages would be shown. With 101
    // kept, this takes the indices 100 down to 71.
    for (const auto& message : messages | std::views::reverse | std::views::take(MaxHistoryCount))
        // With the sender's name, or the row of a voice message would be empty.
        AddLine(ChatUIMessage(message).GetPreviewString());
    if (messages.empty()) AddLine(Localizer::GetString("ID_Mainmenu_Chat"));
    scrollView->ResetPosition();
}

// SystemChat

/// The server sends a table, or a JSON text that contains one.
static Value GetStealData(const ChatMessage& message) {
    const Value& data = Dot::Find("stealMineData", message.json);
    if (data.As<Table>()) return data;
    // Accepts tests the result for a table, so missing data, or a text that holds only a number,
    // is rejected there.
    return data ? JSON::ParseOrNone(data.ToText(), "a system message") : Value();
}

void SystemChat::RequestHistory() {
    FriendManager::Instance().AcHistory.GetAllChatHistory(CHAT_CHANNEL_SYSTEM, {this, &SystemChat::AddMessages});
}

bool SystemChat::Accepts(const ChatMessage& message) const {
    return ChatRule::STR2CHANNEL(message.channelType) == CHAT_CHANNEL_SYSTEM && GetStealData(message).As<Table>();
}

void SystemChat::ShowMessages() {
    std::map<int64_t, std::string> entriesByMinute;
    for (const auto& message : messages) {
        const DateTime time = ToLocalTime(message->ts);
        // Taking off the seconds gives the start of the minute, so thefts at 12:34:05 and 12:34:50
        // share the key of 12:34:00.
        std::string& entry = entriesByMinute[time.ToUnixSeconds() - time.Second()];
        // The first theft of a minute writes the heading with the time, and the later ones only
        // add their lines below it.
        if (entry.empty()) entry = Format("[fff348]{0}[-]", time.Format(Localizer::GetString("ID_CHAT_NOTICE_TIME")));
        const Value theft = GetStealData(*message);
        entry +=
            "\n" + Localizer::Format("ID_CHAT_STEAL_NOTICE", SymbolText::Escape(Dot::String("stealerName", theft, "")),
                                     UILabelDataLookupKM::FormatCashString(Dot::Double("stealNum", theft, 0), 6));
    }
    // The map is sorted by its key, so the oldest minute comes first and, if there are too many,
    // loses its row first.
    for (auto& [minute, entry] : entriesByMinute) AddLine(std::move(entry));
    if (messages.empty()) AddLine(Localizer::GetString("ID_CHAT_NO_NOTICES"));
    // The newest entry is at the bottom here, unlike in MainMenuChat.
    ScrollToEnd(*scrollView);
}

}  // namespace game
