#pragma once

#include "features/friends/data/FriendData.h"

namespace engine {
class SceneObject;
}

/// Functions that the friends and chat screens share.
namespace game::FriendUtil {

// The screens from which OtherPlayerInfoView is opened. When a private chat is closed, the player returns there.
inline constexpr int32_t kFromPlayerIntact = 0;
inline constexpr int32_t kFromChat = 1;
inline constexpr int32_t kFromRankList = 2;

/// Opens OtherPlayerInfoView for a player in a list.
void OpenPlayerInfoPanel(const BaseFriendData& player);
/// Opens OtherPlayerInfoView next to the last touch. Only works in the main land, and for other players than the local
/// one.
void ShowOtherPlayerInfo(const BaseFriendData& player, int32_t from);

/// Opens the dialog for a friend application. If the player can't be added, shows the reason.
void BeginApplication(const BaseFriendData& player);
/// If the friend list is full, shows a message and returns false.
bool CheckRoomForFriend();

// These update the player's rows immediately, and revert the change if the request fails.
void Like(const FriendPtr& row);
void SendVigor(const FriendPtr& row);
void ReceiveVigor(const FriendPtr& row);

/// Shows a message in which "{0}" is replaced by a player's name.
void ShowMessageAbout(int32_t id, const std::string& name);

/// Prevents touches on the screen from rotating the camera of the battle behind it.
void ClaimTouches(SceneObject& screen);

}  // namespace game::FriendUtil
