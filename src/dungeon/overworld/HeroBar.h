#pragma once

#include "core/Names.h"
#include "engine/scene/SceneObject.h"
#include "service/Id.h"

namespace engine {
class Button;
class Label;
}  // namespace engine

namespace game {

/// The bar for the player of the overworld who was touched last: says who it is, and offers to invite or befriend.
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
    /// The buttons rest while the player's answer is awaited.
    void ShowButtons();

    QZ::Lumox::Id player;
};

}  // namespace game
