#pragma once

#include "features/chat/screens/VoiceInput.h"

namespace engine {
class Button;
}

namespace game {

class UISymbolInput;

/// The input of the chat and friends screens: a text input with emoticons or, in voice mode, the area for recording.
class ChatInputBar : public VoiceInput {
    DESCRIBE(ChatInputBar, VoiceInput)
public:
    Ref<UISymbolInput> inputLabel;
    Ref<Button> talkButton;
    Ref<Button> keyboardBtn;
    Ref<Button> sendButton;
    Ref<Button> emoticonButton;
    /// Has a child for each emoticon, whose name is the text to send.
    Ref<SceneObject> emoticonTable;

    /// Called when the player sends a message. The screen checks and sends the input's text.
    QZ::Action<> onSend;

    /// True if the player can write to the current channel. The controls are also disabled while there is no connection
    /// to the chat server.
    void SetWritable(bool value);
    /// Puts back a text that couldn't be sent, unless the player has already entered another one.
    void ReturnText(const std::string& text);
    /// Replaces blocked words by asterisks, but not in markup.
    std::string FilterProfanity(const std::string& text) const;

    void OnSendBtnClick();
    void OnAudioBtnClick() { OpenAudioInput(true); }
    void OnKeyboardBtnClick() { OpenAudioInput(false); }
    void OnEmoticonBtnClick();
    void SelectEmoticon(SceneObject& cell);

    void OnCreated() override;
    void OnEnabled() override;
    void OnFrame() override;

private:
    void OpenAudioInput(bool isOn);
    void UpdateControls();

    bool isWritable = true;
    bool isConnected = false;
};

}  // namespace game
