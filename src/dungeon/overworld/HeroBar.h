#pragma once

#include "core/Names.h"
#include "engine/scene/SceneObject.h"
#include "service/Id.h"

namespace engine {
class Label;
}

namespace game {

/// The bar for the player of the overworld who was touched last: says who it is, and offers to invite or befriend.
class HeroBar : public Component {
    DESCRIBE(HeroBar, Component)
public:
    static constexpr const char* TemplatePath = "UI/GlobalUI_Elements/UI_HeroBar_Container";

    Ref<Label> playerName;

    void Show(QZ::Lumox::Id player, const std::string& name);
    void OnInviteClick();
    void OnAddFriendClick();

private:
    QZ::Lumox::Id player;
};

}  // namespace game
