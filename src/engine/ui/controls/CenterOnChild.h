#pragma once

#include "engine/ui/controls/ScrollView.h"

namespace engine {

/// Lets the ScrollView above always come to rest with one of this object's children in the middle of the view.
class CenterOnChild : public Component {
    DESCRIBE(CenterOnChild, Component)
public:
    float springStrength = 8;
    /// How far a drag must go to turn to the next child; with 0, the nearest child is chosen.
    float nextPageThreshold = 0;

    /// Called when a child is chosen, and when it has arrived.
    Delegate<void(SceneObject&)> onCenter;
    Delegate<void()> onFinished;

    /// The child in the middle or on the way there.
    SceneObject* GetCenteredObject() const { return centeredObject.Get(); }
    void CenterOn(SceneObject& child);
    /// Goes to the child that is nearest to the middle.
    void Recenter();

    void OnEnabled() override;
    void OnStarted() override;
    void OnDisabled() override;

private:
    ScrollView* GetScrollView() const { return GetSceneObject().GetInParents<ScrollView>(); }
    /// From the middle of the view to the child, along the axes on which the view can move.
    static Vec2 GetDistance(const ScrollView& view, const SceneObject& child);
    SceneObject* FindNearest(const ScrollView& view) const;
    /// The neighbour that a short drag turns to, or null.
    SceneObject* FindNextPage(const ScrollView& view) const;

    Ref<SceneObject> centeredObject;
};

}  // namespace engine
