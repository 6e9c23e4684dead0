#pragma once

#include "engine/ui/controls/ScrollView.h"

#include <vector>

namespace engine {

/// Shows a long list with few children: what leaves the view on one side of the ScrollView above comes in again on the
/// other. Children stand one item size apart, to the right or down.
class WrapContent : public Component {
    DESCRIBE(WrapContent, Component)
public:
    int itemSize = 100;
    /// The range of places that may be taken: 0 is the first child's at the start, places further down count below 0.
    /// Without a range the list has no end.
    int minIndex = 0;
    int maxIndex = 0;

    /// Called when a child gets a place: its number among the children and the place's.
    Delegate<void(SceneObject&, int, int)> onInitializeItem;

    /// Places the children in their own order, or in that of their names.
    void ResetChildPositions();
    void SortAlphabetically();
    /// Moves those that are too far away to the other side.
    void Wrap();

    void OnEnabled() override;
    void OnStarted() override { ResetChildPositions(); }
    void OnDisabled() override;

private:
    ScrollView* GetScrollView() const { return GetSceneObject().GetInParents<ScrollView>(); }
    void OnClipMove(Panel&) { Wrap(); }
    void PlaceChildren();

    /// The children, in the order of their positions at the start.
    std::vector<Ref<SceneObject>> items;
};

}  // namespace engine
