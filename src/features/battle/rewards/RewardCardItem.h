#pragma once

#include "core/Names.h"
#include "core/runtime/Action.h"
#include "engine/scene/Component.h"

namespace engine {
class Tween;
}  // namespace engine

namespace game {

class UIShowItem;

/// A card that is turned over to show a reward. In layouts, its name is RewardCard.
class RewardCardItem : public Component {
    DESCRIBE(RewardCardItem, Component)
public:
    // The tweens of the back and the front. When they end, the template must call OnNormalAnimPlayed and
    // OnOpenAnimPlayed.
    Ref<Tween> NormalScale;
    Ref<Tween> OpenScale;
    Ref<UIShowItem> UIItem;
    /// Marks the card that the player has drawn, as opposed to the cards that are turned over afterwards.
    Ref<SceneObject> DrawnMark;
    QZ::Action<> OnAnimFinished;

    void OpenCard();
    void OpenCardWithAnim();
    void DisableClick() { mClickEnable = false; }
    /// Turns the card face down again.
    void Reset();

    void OnCardClick();
    void OnNormalAnimPlayed() { OpenCard(); }
    void OnOpenAnimPlayed() { OnAnimFinished(); }

private:
    bool mClickEnable = true;
};

}  // namespace game
