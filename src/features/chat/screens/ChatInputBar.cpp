/*
 * Switches the input between typing and voice mode and enables its controls according to two
 * conditions: the screen's permission to write and the connection to the chat server.
 * UpdateControls applies both and runs when the bar is enabled, when the permission is set and
 * when OnFrame sees the connection change. Text and emoticons both leave through onSend, whose
 * receiver reads the text from inputLabel.
 */
#include "features/chat/screens/ChatInputBar.h"

#include "content/texts/ProfanityFilter.h"
#include "engine/audio/Microphone.h"
#include "engine/base/Describe.h"
#include "engine/stage/contacts/Collider.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/events/EventListener.h"
#include "platform/chat/ChatManager.h"
#include "ui/framework/richtext/UISymbolInput.h"
#include "ui/framework/richtext/UISymbolLabel.h"

namespace game {

DESCRIBE_MEMBERS(ChatInputBar, inputLabel, talkButton, keyboardBtn, sendButton, emoticonButton, emoticonTable,
                 OnSendBtnClick, OnAudioBtnClick, OnKeyboardBtnClick, OnEmoticonBtnClick)

void ChatInputBar::OnCreated() {
    Super::OnCreated();
    // The cells are connected once, so an emoticon added to the table later wouldn't react to
    // clicks.
    for (SceneObject* cell : emoticonTable->GetChildren())
        EventListener::Get(*cell).onClick.Add(this, &ChatInputBar::SelectEmoticon);
}

void ChatInputBar::OnEnabled() {
    emoticonTable->SetActive(false);
    UpdateControls();
}

void ChatInputBar::OnFrame() {
    Super::OnFrame();
    // isConnected holds the state last applied. UpdateControls stores the new one, so this runs
    // once for each change.
    if (isConnected != QZ::Lumox::ChatManager::Instance().IsConnected()) UpdateControls();
}

void ChatInputBar::SetWritable(bool value) {
    isWritable = value;
    if (!isWritable) {
        emoticonTable->SetActive(false);
        OpenAudioInput(false);
    }
    UpdateControls();
}

void ChatInputBar::UpdateControls() {
    isConnected = QZ::Lumox::ChatManager::Instance().IsConnected();
    const bool canSend = isWritable && isConnected;
    sendButton->SetClickable(canSend);
    emoticonButton->SetClickable(canSend);
    talkButton->SetClickable(canSend && !GetMicrophones().empty());
    // This depends on the permission alone: while the connection is down, the player can go on
    // typing but can't send.
    inputLabel->GetSceneObject().Get<BoxCollider>()->SetEnabled(isWritable);
    // Losing the connection ends voice mode too, and its return doesn't bring voice mode back.
    if (!canSend) OpenAudioInput(false);
}

void ChatInputBar::OpenAudioInput(bool isOn) {
    // A hidden talk area doesn't hear that the finger is lifted, so the recording would go on and be sent.
    if (!isOn) CancelRecording();
    talkButton->GetSceneObject().SetActive(!isOn);
    inputLabel->GetSceneObject().SetActive(!isOn);
    sendButton->GetSceneObject().SetActive(!isOn);
    keyboardBtn->GetSceneObject().SetActive(isOn);
    pressTalkObj->SetActive(isOn);
}

std::string ChatInputBar::FilterProfanity(const std::string& text) const {
    const auto filter = [](const std::string& part) { return QZ::ProfanityFilter::Filter(part); };
    // A symbol label is handed the filter to apply it around its markup; with another kind of
    // label the whole text is filtered.
    const auto* label = dynamic_cast<const UISymbolLabel*>(inputLabel->label.Get());
    return label ? label->ProfanityFilter(text, filter) : filter(text);
}

void ChatInputBar::ReturnText(const std::string& text) {
    if (inputLabel->GetValue().empty()) inputLabel->SetValue(text);
}

void ChatInputBar::OnSendBtnClick() {
    // The return key also calls this, even if the button is disabled.
    if (sendButton->IsClickable()) onSend();
}

void ChatInputBar::OnEmoticonBtnClick() {
    emoticonTable->SetActive(!emoticonTable->IsActive());
}

void ChatInputBar::SelectEmoticon(SceneObject& cell) {
    // The emoticon travels through the input, so the draft is set aside and put back. With "hello"
    // typed, the input holds the cell's name during the send and "hello" again afterwards, whether
    // or not the send was accepted.
    const std::string typed = inputLabel->GetValue();
    inputLabel->SetValue(cell.GetName());
    OnSendBtnClick();
    inputLabel->SetValue(typed);
    emoticonTable->SetActive(false);
}

}  // namespace game
