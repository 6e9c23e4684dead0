#pragma once

#include "core/Names.h"
#include "engine/scene/SceneObject.h"
#include "service/Id.h"

namespace engine {
class Button;
class Label;
}  // namespace engine

namespace game {

/// The bar for the last touched player in the overworld, with the name and buttons for party invitations and friend
/// requests.
class HeroBar : public Component {
    DESCRIBE(HeroBar, Component)
public:
    static constexpr const char* TemplatePath = "UI/GlobalUI_Elements/UI_HeroBar_Container";

    Ref<Label> playerName;
    Ref<Button> inviteButton;
    Ref<Label> inviteLabel;
    Ref<Button> befriendButton;
    Ref<Label> befriendLabel;

    void Show(QZ::Lumox::Id player, const std::string& name);
    void OnInviteClick();
    void OnAddFriendClick();

private:
    /// Updates the buttons, which are disabled while an answer of the player is pending.
    void ShowButtons();

    QZ::Lumox::Id player;
};

}  // namespace game
