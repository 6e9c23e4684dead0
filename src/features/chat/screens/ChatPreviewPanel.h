#pragma once

#include "features/chat/screens/ChatRows.h"
#include "platform/chat/ChatMessage.h"

namespace engine {
class ScrollView;
class TextWidget;
class Toggle;
class Tween;
}  // namespace engine

namespace game {

class MenuCreator;

/// One line of a preview panel.
class MainMenuChatItem : public Component {
    DESCRIBE(MainMenuChatItem, Component)
public:
    Ref<TextWidget> previewLabel;

    void Clean();
};

/// Base of the panels that show chat messages as plain lines: first from the history, then as they arrive.
class ChatPreviewPanel : public Component {
    DESCRIBE(ChatPreviewPanel, Component)
public:
    static constexpr size_t MaxHistoryCount = 30;

    Ref<SceneObject> previewTable;
    Ref<ScrollView> scrollView;
    // The rest is optional.
    Ref<Toggle> expandToggle;
    Ref<Tween> expandTweener;
    /// Opens the chat screen in place of the global menu manager.
    Ref<MenuCreator> ChatMenuCreater;

    /// A tap on the lines, which an expanded panel ignores.
    void OnOpenChatUIClick();
    void OnOpenChatUIBtnClick();
    void OnExtendBtnClick();
    /// The player has chosen another language.
    void OnLocalize() { isStale = true; }

    void OnEnabled() override;
    void OnDisabled() override;
    void OnLateFrame() override;

protected:
    /// Asks the history store for the panel's channels, which answers to AddMessages.
    virtual void RequestHistory() {}
    virtual bool Accepts(const QZ::Lumox::ChatMessage&) const { return false; }
    /// Fills the rows with AddLine, at most once a frame.
    virtual void ShowMessages() {}

    void AddMessages(const QZ::Lumox::ChatMessages& batch);
    void AddLine(std::string text);

    /// The newest accepted ones, oldest first.
    QZ::Lumox::ChatMessages messages;

private:
    ChatRows<MainMenuChatItem> rows;
    bool isStale = false;
};

/// The latest lines of the world, team and alliance channels on the main screen, the newest at the top.
class MainMenuChat : public ChatPreviewPanel {
    DESCRIBE(MainMenuChat, ChatPreviewPanel)
protected:
    void RequestHistory() override;
    bool Accepts(const QZ::Lumox::ChatMessage& message) const override;
    void ShowMessages() override;
};

/// The notices of thefts from the player's mine, merged into one entry a minute.
class SystemChat : public ChatPreviewPanel {
    DESCRIBE(SystemChat, ChatPreviewPanel)
protected:
    void RequestHistory() override;
    bool Accepts(const QZ::Lumox::ChatMessage& message) const override;
    void ShowMessages() override;
};

}  // namespace game
