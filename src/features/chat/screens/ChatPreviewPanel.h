#pragma once

#include "features/chat/screens/ChatRows.h"
#include "platform/chat/ChatMessage.h"

namespace engine {
class ScrollView;
class TextWidget;
class Toggle;
class Tween;
class Widget;
}  // namespace engine

namespace game {

class INodeData;
class MenuCreator;

/// A row of a preview panel.
class MainMenuChatItem : public Component {
    DESCRIBE(MainMenuChatItem, Component)
public:
    Ref<TextWidget> previewLabel;

    void Clean();
};

/// Base of the panels that show chat messages as simple text lines: the history at first, and then new messages.
class ChatPreviewPanel : public Component {
    DESCRIBE(ChatPreviewPanel, Component)
public:
    static constexpr size_t MaxHistoryCount = 30;

    Ref<SceneObject> previewTable;
    Ref<ScrollView> scrollView;
    // The following are optional.
    /// Shows its own picture while it is off, and its mark while it is on.
    Ref<Toggle> expandToggle;
    Ref<Tween> expandTweener;
    /// The background of the panel. Hidden while the panel is expanded.
    Ref<Widget> ChatBg;
    /// If set, opens the chat screen instead of GlobalMenuManager.
    Ref<MenuCreator> ChatMenuCreater;

    /// Opens the chat screen, unless the panel is expanded.
    void OnOpenChatUIClick();
    void OnOpenChatUIBtnClick();
    void OnExtendBtnClick();
    /// Called when the player has changed the language.
    void OnLocalize() { isStale = true; }

    void OnEnabled() override;
    void OnDisabled() override;
    void OnLateFrame() override;

protected:
    /// Requests the history of the panel's channels. The results must be passed to AddMessages.
    virtual void RequestHistory() {}
    virtual bool Accepts(const QZ::Lumox::ChatMessage&) const { return false; }
    /// Adds the rows with AddLine. Called at most once a frame.
    virtual void ShowMessages() {}

    void AddMessages(const QZ::Lumox::ChatMessages& batch);
    void AddLine(std::string text);

    /// The newest accepted messages, oldest first.
    QZ::Lumox::ChatMessages messages;

private:
    bool IsExpanded() const;
    void OnBlacklistChanged(const std::string& path, INodeData& blacklist);

    ChatRows<MainMenuChatItem> rows;
    bool isStale = false;
};

/// The latest messages of the world, team and alliance channels, for the main screen. The newest is at the top.
class MainMenuChat : public ChatPreviewPanel {
    DESCRIBE(MainMenuChat, ChatPreviewPanel)
protected:
    void RequestHistory() override;
    bool Accepts(const QZ::Lumox::ChatMessage& message) const override;
    void ShowMessages() override;
};

/// Notices about thefts from the player's mine. Thefts in the same minute are combined.
class SystemChat : public ChatPreviewPanel {
    DESCRIBE(SystemChat, ChatPreviewPanel)
protected:
    void RequestHistory() override;
    bool Accepts(const QZ::Lumox::ChatMessage& message) const override;
    void ShowMessages() override;
};

}  // namespace game
