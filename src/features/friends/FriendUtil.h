#pragma once

#include "features/friends/data/FriendData.h"

namespace engine {
class SceneObject;
}

/// What the friend and chat screens share.
namespace game::FriendUtil {

// The screens from which a player's card is opened, and to which a private chat leads back.
inline constexpr int32_t kFromPlayerIntact = 0;
inline constexpr int32_t kFromChat = 1;
inline constexpr int32_t kFromRankList = 2;

/// Opens the card of a listed player.
void OpenPlayerInfoPanel(const BaseFriendData& player);
/// Opens it beside the last touch: only on the main land, and only for other players.
void ShowOtherPlayerInfo(const BaseFriendData& player, int32_t from);

/// Opens the application dialog, or tells the player why this one can't be added.
void BeginApplication(const BaseFriendData& player);
/// True if there is room for another friend; otherwise tells the player.
bool CheckRoomForFriend();

// These mark the player's rows at once, and take the mark back if the server refuses.
void Like(const FriendPtr& row);
void SendVigor(const FriendPtr& row);
void ReceiveVigor(const FriendPtr& row);

/// Shows a message about a player, whose name fills "{0}".
void ShowMessageAbout(int32_t id, const std::string& name);

/// Keeps touches on a screen from swinging the camera of a battle behind it.
void ClaimTouches(SceneObject& screen);

}  // namespace game::FriendUtil
