#pragma once

#include "characters/headbars/HeadBarHud.h"

#include <map>

namespace game {

/// Keeps bars of the UI over the head of its object, at most one of each kind:
///
///     bars.SetBarHudState(eHeadBarHud::TaskBarHud, Table{{"state", "running"}}, true);
class HeadBars2D : public Component {
    DESCRIBE(HeadBars2D, Component)
public:
    /// The head point in the space of the locator: the child "HealthBarTarget", the figure's head, or this object.
    Vec3 m_offset{0};
    /// In pixels.
    Vec3 m_screenOffset{0, 20, 0};

    /// Shows or updates a bar, or with `state` false returns it to its pool. Does nothing if the kind has no pool.
    void SetBarHudState(eHeadBarHud kind, const Value& data, bool state);
    void ClearBars();
    /// A bar from the kind's pool, or null.
    static HeadBarHud* GetHUDByType(eHeadBarHud kind);

    /// If false, moves the bars off the screen until they are placed again.
    void SetIsVisible(bool isVisible);
    /// The point is in UI units, relative to the screen's centre.
    static bool IsInScreen(const Vec3& point);
    /// Parks the bars far off the screen.
    void SetBarsToRemoteAndDisable();

    /// After the camera has moved.
    void OnLateFrame() override { PlaceBars(); }
    void OnDisabled() override { SetIsVisible(false); }
    void OnDestroyed() override { ClearBars(); }

private:
    SceneObject& GetLocator();
    void PlaceBars();

    Ref<SceneObject> m_locator;
    bool m_isVisible = true;
    std::map<eHeadBarHud, Ref<HeadBarHud>> m_Bars;
};

}  // namespace game
