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

/// The popup for another player who was tapped on the main land.
class PlayerIntactUI : public Component {
    DESCRIBE(PlayerIntactUI, Component)
public:
    Ref<SceneObject> m_Container;
    Ref<DynamicUISprite> m_Icon;
    Ref<TextWidget> m_PlayerName;
    Ref<TextWidget> m_Level;
    Ref<Toggle> m_Like;
    Ref<Toggle> m_UnLike;
    Ref<Toggle> m_Provoke;

    /// Null, with a warning, while the main land has none.
    static PlayerIntactUI* Instance();
    /// Shows that player; 0 hides the popup.
    void SetUid(int64_t uid);

    // What the scene knows of a player; empty or 0 if the player isn't in it.
    static std::string GetIconByUid(int64_t uid, const std::string& type);
    static std::string GetNameByUid(int64_t uid);
    static std::string GetGangNameByUid(int64_t uid);
    static int32_t GetLevelByUid(int64_t uid);
    static int32_t GetFightByUid(int64_t uid);
    static int32_t GetAidByUid(int64_t uid);
    static bool GetIsRedName(int64_t uid);

    // Each tells the player why the answer is false.
    /// True if the local player may challenge that one to a duel now.
    static bool CheckChallenge(int64_t uid);
    /// True if the challenge now waits for the other player's answer.
    static bool CheckChallengeReply(const QZ::Lumox::Response& response);

    void OnIconClick();
    void OnLikeClick() { Rate(true); }
    void OnUnLikeClick() { Rate(false); }
    void OnProvokeClick();
    void OnChallengeClick();
    void OnCloseClick() { SetUid(0); }

    void OnCreated() override;

private:
    void UpdateView();
    void BeginClick();
    void Rate(bool isLiked);

    int64_t m_Uid = 0;
    /// A like, an unlike or a provocation is on its way.
    bool Requesting = false;
};

}  // namespace game
