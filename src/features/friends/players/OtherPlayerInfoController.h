#pragma once

#include "core/Names.h"
#include "core/runtime/Action.h"
#include "engine/base/Ref.h"
#include "scenes/SceneManager.h"
#include "service/Response.h"
#include "ui/framework/stack/UIController.h"

#include <string>

namespace engine {
class TextWidget;
class Widget;
}  // namespace engine

namespace game {

ENUM(OtherPlayerInfoViewType, FROM_PLAYER_INTACT = 0, FROM_CHAT, FROM_RANKLIST)

struct JQOtherPlyerData {
    int64_t Uid = 0;
    std::string Name;
    int32_t Fight = 0;
    bool Isfriend = false;
    OtherPlayerInfoViewType FromType = OtherPlayerInfoViewType::FROM_PLAYER_INTACT;
};

/// "OtherPlayerInfoView": a small card about another player, next to the tapped position. The parameter is a table with
/// "uid", "name", "fight", "isfriend", "from" and "screenPos", a Vec2 in pixels.
class OtherPlayerInfoController : public UIController {
    DESCRIBE(OtherPlayerInfoController, UIController)
public:
    /// Shown below the tapped position if that is in the upper half of the screen, otherwise above.
    Ref<Widget> card;
    Ref<TextWidget> TitleLabel;
    Ref<TextWidget> SuanliLabel;
    Ref<SceneObject> AddFriendBtn;
    Ref<SceneObject> DelectFriendBtn;

    /// Invites a player to a duel. If that isn't possible, shows the reason.
    static void PK(int64_t uid, const QZ::Action<QZ::Lumox::Response&>& OnInvitePK);

    void OnChatClick();
    void OnAddFriendClick();
    void OnBlacklistClick();
    void OnRemoveBlacklistClick();
    void OnDeleteBtnClick();

    bool ShowUIBlocker() const override { return true; }
    void SetMenuData(const Value& menuData) override;
    Task OnRemoveFromStack() override;
    void ExcuteGuideStep() override;

private:
    void SetAnchor(const Vec2& screenPos);

    JQOtherPlyerData m_data;
};

}  // namespace game
