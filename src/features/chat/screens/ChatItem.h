#pragma once

#include "engine/scene/Component.h"
#include "features/chat/ChatUIMessage.h"

#include <optional>

namespace engine {
class Sprite;
class TextWidget;
}  // namespace engine

namespace game {

class HeroPortraitController;
class UISymbolLabel;
class VoiceInput;

/// The widgets for one side of a ChatItem.
struct ChatItemSide {
    DESCRIBE_RECORD(ChatItemSide)
    Ref<SceneObject> UiContainer;
    Ref<HeroPortraitController> heroIcon;
    Ref<TextWidget> titleLabel;
    Ref<UISymbolLabel> vipLabel;
    Ref<TextWidget> levelLabel;
    /// Shows the channel; hidden for private messages.
    Ref<Sprite> ChannelSprite;
    Ref<SceneObject> textContainer;
    Ref<UISymbolLabel> textLabel;
    Ref<SceneObject> audioContainer;
    Ref<TextWidget> audioLabel;
    Ref<TextWidget> audioDurationLabel;
    Ref<SceneObject> audioUnreadSprite;
};

/// A chat message. The player's own messages are on the right, all others on the left.
class ChatItem : public Component {
    DESCRIBE(ChatItem, Component)
public:
    ChatItemSide leftSide;
    ChatItemSide rightSide;

    /// `voice` plays the message if it is a voice message.
    void SetItemData(ChatUIMessage data, VoiceInput* voice);
    /// Null if the item is empty.
    const QZ::Lumox::ChatMessage* GetMessage() const { return mItemData ? mItemData->Message.get() : nullptr; }
    void Clean() { mItemData.reset(); }

    void OnAudioClick();
    void ShowOtherPlayerInfo();

private:
    bool IsOwn() const;
    const ChatItemSide& GetSide() const { return IsOwn() ? rightSide : leftSide; }
    void FreshItem();
    void ShowBadge(Sprite& badge) const;
    void ShowAudioOrText();

    std::optional<ChatUIMessage> mItemData;
    Ref<VoiceInput> player;
};

/// A check box that doesn't need a Toggle.
class CheckItem : public Component {
    DESCRIBE(CheckItem, Component)
public:
    enum class CheckItemState { UN_SELECT, SELECT };

    CheckItemState itemState = CheckItemState::UN_SELECT;
    Ref<Sprite> checkSprite;

    void SetItemState(bool isOpen);
    void ChangeItemSate() { SetItemState(itemState == CheckItemState::UN_SELECT); }
};

}  // namespace game
