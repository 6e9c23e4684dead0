#pragma once

#include "core/Names.h"
#include "core/runtime/Action.h"
#include "engine/scene/Component.h"

namespace engine {
class Tween;
}  // namespace engine

namespace game {

class UIShowItem;

/// A card that lies face down and flips to show a reward. Layouts use it as RewardCard.
class RewardCardItem : public Component {
    DESCRIBE(RewardCardItem, Component)
public:
    // The tweens of the back and the front. The template binds their ends to the two handlers below.
    Ref<Tween> NormalScale;
    Ref<Tween> OpenScale;
    Ref<UIShowItem> UIItem;
    /// Tells the player's card from those that are turned over to show what he has missed.
    Ref<SceneObject> DrawnMark;
    QZ::Action<> OnAnimFinished;

    void OpenCard();
    void OpenCardWithAnim();
    void DisableClick() { mClickEnable = false; }
    /// Lays it face down for another draw.
    void Reset();

    void OnCardClick();
    void OnNormalAnimPlayed() { OpenCard(); }
    void OnOpenAnimPlayed() { OnAnimFinished(); }

private:
    bool mClickEnable = true;
};

}  // namespace game
