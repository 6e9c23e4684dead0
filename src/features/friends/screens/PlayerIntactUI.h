#pragma once

#include "core/Names.h"
#include "engine/scene/Component.h"

#include <string>

namespace engine {
class TextWidget;
class Toggle;
}  // namespace engine
namespace QZ::Lumox {
class Response;
}

namespace game {

class DynamicUISprite;
class UIController;

/// The popup for another player whom the local player has tapped in the main land.
class PlayerIntactUI : public Component {
    DESCRIBE(PlayerIntactUI, Component)
public:
    /// A screen of its own, because the heroes' HUD lies over the rest of this one.
    Ref<UIController> m_Container;
    Ref<DynamicUISprite> m_Icon;
    Ref<TextWidget> m_PlayerName;
    Ref<TextWidget> m_Level;
    Ref<Toggle> m_Like;
    Ref<Toggle> m_UnLike;
    Ref<Toggle> m_Provoke;

    /// Logs a warning and returns null if the popup doesn't exist.
    static PlayerIntactUI* Instance();
    /// Shows this player's popup; 0 hides it.
    void SetUid(int64_t uid);

    // The player's data in the current scene; empty or 0 if the player isn't there.
    static std::string GetIconByUid(int64_t uid, const std::string& type);
    static std::string GetNameByUid(int64_t uid);
    static std::string GetGangNameByUid(int64_t uid);
    static int32_t GetLevelByUid(int64_t uid);
    static int32_t GetFightByUid(int64_t uid);
    static int32_t GetAidByUid(int64_t uid);
    static bool GetIsRedName(int64_t uid);

    // If the result is false, both show the reason.
    /// True if the local player can challenge this player to a duel now.
    static bool CheckChallenge(int64_t uid);
    /// True if the challenge was sent and the other player can answer it.
    static bool CheckChallengeReply(const QZ::Lumox::Response& response);

    void OnIconClick();
    void OnLikeClick() { Rate(true); }
    void OnUnLikeClick() { Rate(false); }
    void OnProvokeClick();
    void OnChallengeClick();

    void OnCreated() override;

private:
    void UpdateView();
    void BeginClick();
    void Rate(bool isLiked);

    int64_t m_Uid = 0;
    /// True while waiting for the reply to a like, an unlike or a provocation.
    bool Requesting = false;
};

}  // namespace game
