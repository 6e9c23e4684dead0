#pragma once

#include "features/chat/screens/VoiceInput.h"

namespace engine {
class Button;
}

namespace game {

class UISymbolInput;

/// The bottom of both chat screens: a text input with emoticons, which gives way to the talk area in voice mode.
class ChatInputBar : public VoiceInput {
    DESCRIBE(ChatInputBar, VoiceInput)
public:
    Ref<UISymbolInput> inputLabel;
    Ref<Button> talkButton;
    Ref<Button> keyboardBtn;
    Ref<Button> sendButton;
    Ref<Button> emoticonButton;
    /// Each child is an emoticon, named by the text that it sends.
    Ref<SceneObject> emoticonTable;

    /// The owner checks and sends what the input holds.
    QZ::Action<> onSend;

    /// The channel can be written to. The controls are also off while the chat server is out of reach.
    void SetWritable(bool value);
    /// Gives the player a text back that couldn't be sent, unless he writes another one already.
    void ReturnText(const std::string& text);
    /// Blocked words become asterisks; markup stays.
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
