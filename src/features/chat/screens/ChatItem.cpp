/*
 * Shows one chat message on the left or right side of an item and handles clicks on its voice
 * bubble and its sender. SetItemData stores the message and refreshes the widgets of the side that
 * GetSide picks by sender. Clean only drops the data, so the click handlers check for it before
 * they touch a side. CheckItem is an independent check box.
 */
#include "features/chat/screens/ChatItem.h"

#include "content/texts/Localizer.h"
#include "engine/audio/AudioClip.h"
#include "engine/base/Describe.h"
#include "engine/base/text/Text.h"
#include "engine/ui/widgets/Sprite.h"
#include "features/alliance/AllianceUtil.h"
#include "features/chat/screens/VoiceInput.h"
#include "features/common/PhotoDataApi.h"
#include "features/friends/FriendManager.h"
#include "features/friends/FriendUtil.h"
#include "ui/common/heroes/HeroPortraitController.h"
#include "ui/framework/richtext/UISymbolLabel.h"

namespace game {

DESCRIBE_MEMBERS(ChatItemSide, UiContainer, heroIcon, titleLabel, vipLabel, levelLabel, ChannelSprite, textContainer,
                 textLabel, audioContainer, audioLabel, audioDurationLabel, audioUnreadSprite)
DESCRIBE_MEMBERS(ChatItem, leftSide, rightSide, OnAudioClick, ShowOtherPlayerInfo)
DESCRIBE_MEMBERS(CheckItem, checkSprite, SetItemState, ChangeItemSate)

static std::optional<Colour> ChannelSpriteColor(CHAT_CHANNEL channel) {
    using enum CHAT_CHANNEL;
    // Channels without a colour, such as private, get no badge: ShowBadge hides it when the result
    // is empty.
    switch (channel) {
        case CHAT_CHANNEL_WORLD: return Colour::FromHex("36F1B2");
        case CHAT_CHANNEL_ALLIANCE: return Colour::FromHex("F2F178");
        case CHAT_CHANNEL_SYSTEM: return Colour::FromHex("F24B48");
        case CHAT_CHANNEL_TEAM: return Colour::FromHex("48C0F1");
        default: return std::nullopt;
    }
}

void ChatItem::SetItemData(ChatUIMessage data, VoiceInput* voice) {
    // The data must be stored before FreshItem, which reads it to choose the side. The voice input
    // may be null; a click then marks the message as played without playing it.
    mItemData = std::move(data);
    player = voice;
    FreshItem();
}

bool ChatItem::IsOwn() const {
    // Needs data, so neither this nor GetSide may be called on an item that has been cleaned.
    return AllianceUtil::IsLocalPlayer(mItemData->Message->uid);
}

void ChatItem::FreshItem() {
    // Both sides are set every time, because the item may have shown another player's message
    // before. Only the visible side is filled below; the hidden one keeps its old content.
    leftSide.UiContainer->SetActive(!IsOwn());
    rightSide.UiContainer->SetActive(IsOwn());

    const ChatItemSide& side = GetSide();
    const auto& message = *mItemData->Message;
    side.heroIcon->SetHeadIcon(PhotoDataApi::PhotoDataDic(message.icon));
    side.heroIcon->SetQuality(message.quality);
    side.titleLabel->SetText(mItemData->GetLeftTitleString());
    // A lone number beside the name would say nothing.
    side.vipLabel->SetText("VIP" + mItemData->GetVipLevelString());
    // Level 0 hides the label, and level 1 is the first to show it.
    side.vipLabel->GetSceneObject().SetActive(message.vipLevel > 0);
    side.levelLabel->SetText(mItemData->GetLevel());
    ShowBadge(*side.ChannelSprite);
    ShowAudioOrText();
}

void ChatItem::ShowBadge(Sprite& badge) const {
    const auto colour = ChannelSpriteColor(mItemData->Channel);
    // Also switches the badge on again if the item's previous message had none.
    badge.GetSceneObject().SetActive(colour.has_value());
    if (!colour) return;
    badge.SetColour(*colour);
    // The text's key is built from the channel's name: a name of "world" gives
    // "ID_CHAT_CHANNEL_WORLD". A channel that gets a colour above therefore needs a text with such
    // a key.
    const std::string textId = "ID_CHAT_CHANNEL_" + ToUpper(ChatRule::CHANNEL2STR(mItemData->Channel));
    badge.GetSceneObject().GetBelow<TextWidget>(Search::All)->SetText(QZ::Localizer::GetString(textId));
}

void ChatItem::ShowAudioOrText() {
    const ChatItemSide& side = GetSide();
    const auto& message = *mItemData->Message;
    side.audioContainer->SetActive(message.isAudio);
    side.textContainer->SetActive(!message.isAudio);
    if (!message.isAudio) return side.textLabel->SetText(mItemData->GetBubbleString());
    side.audioLabel->SetText(IsOwn() ? mItemData->GetRightAudioString() : mItemData->GetLeftAudioString());
    side.audioDurationLabel->SetText(mItemData->GetAudioDurationString());
    // The mark is looked up by sender and time in the record all history stores share, not in the
    // message's isRead.
    side.audioUnreadSprite->SetActive(!ChatHistoryStore::GetAudioIsRead(message.uid, message.ts));
}

void ChatItem::OnAudioClick() {
    // Without a clip there is nothing to play, so the message stays unread.
    if (!mItemData || !mItemData->Message->audioClip) return;
    auto& message = *mItemData->Message;
    message.isRead = true;
    GetSide().audioUnreadSprite->SetActive(false);
    // Recorded in the shared marks, so that the next refresh of this message keeps the unread sign
    // hidden.
    ChatHistoryStore::ReadAudio(message.uid, message.ts);
    if (player) player->PlayAudio(*message.audioClip);
}

void ChatItem::ShowOtherPlayerInfo() {
    if (!mItemData) return;
    const auto& message = *mItemData->Message;
    // Name and rating are those the message carries. Only the friendship is looked up now, as it
    // may have changed since the message was sent.
    BaseFriendData sender;
    sender.Uid = message.uid;
    sender.Name = message.name;
    sender.Fight = message.battleRating;
    sender.IsFriend = FriendManager::Instance().MyFriends->Find(message.uid) != nullptr;
    FriendUtil::ShowOtherPlayerInfo(sender, FriendUtil::kFromChat);
}

void CheckItem::SetItemState(bool isOpen) {
    // State and sprite change together here. ChangeItemSate relies on the state to choose the
    // opposite, so setting itemState alone would leave the sprite wrong.
    itemState = isOpen ? CheckItemState::SELECT : CheckItemState::UN_SELECT;
    checkSprite->GetSceneObject().SetActive(isOpen);
}

}  // namespace game
