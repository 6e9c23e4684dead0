#pragma once

#include "features/common/items/UIShowItem.h"

namespace engine {
class Label;
class ScrollView;
}  // namespace engine

namespace game {

/// The reward for one sign-in, with marks for its state.
class SignInCell : public Component {
    DESCRIBE(SignInCell, Component)
public:
    Ref<UIShowItem> Item;
    Ref<SceneObject> Received;
    Ref<SceneObject> ReSignIn;
    /// Highlights the next cell that can be claimed.
    Ref<SceneObject> LightFx;

    void OnClick() override;
};

/// The monthly sign-in. Cells are claimed in order, independent of the date.
class SignInController : public Component {
    DESCRIBE(SignInController, Component)
public:
    Ref<Label> m_HaveNumLabel;
    Ref<Label> m_ResidueNumLabel;
    Ref<SignInCell> m_ItemTemplate;
    Ref<SceneObject> m_Grid;
    Ref<ScrollView> m_ScrollView;

    void Show();
    void OnBtnClick(SignInCell& cell);

    void OnEnabled() override { Show(); }

private:
    void CreateCells();
    void ShowStamps();

    std::vector<Ref<SignInCell>> cells;
};

}  // namespace game
