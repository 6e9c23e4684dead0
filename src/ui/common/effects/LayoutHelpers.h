#pragma once

#include "core/Names.h"
#include "engine/scene/Component.h"

#include <vector>

namespace game {

// Small components for templates. No screen has them yet.

/// Gives the panel beside it its starting render queue.
class UiPanelSet : public Component {
    DESCRIBE(UiPanelSet, Component)
public:
    int m_nRenderQ = 0;

    void OnStarted() override;
};

/// Switches other objects when its own is shown, and the other way round when it is hidden.
class LinkEnableObject : public Component {
    DESCRIBE(LinkEnableObject, Component)
public:
    std::vector<Ref<SceneObject>> ObjectToLinkList;
    /// True if they are shown while this one is.
    bool isEnableOrDisable = false;

    void OnEnabled() override { Switch(isEnableOrDisable); }
    void OnDisabled() override { Switch(!isEnableOrDisable); }

private:
    void Switch(bool isActive) const;
};

/// Moves its object, or the anchors of its widget, on screens that are much wider than 4:3.
class AspectRatioAdapter : public Component {
    DESCRIBE(AspectRatioAdapter, Component)
public:
    static constexpr float StandardRatio = 4.0f / 3;

    bool IsPositionChange = false;
    /// The adjust numbers are multiplied by how much wider than 4:3 the screen is, as a fraction.
    float AdjustNum = 1.1f;
    bool MoveRight = false;

    bool IsAnchorChange = false;
    bool LeftAnchorChange = false;
    int LeftAnchorAbsValue = 0;
    float LeftAnchorAdjustNum = 0;
    bool RightAnchorChange = false;
    int RightAnchorAbsValue = 0;
    float RightAnchorAdjustNum = 0;
    bool TopAnchorChange = false;
    int TopAnchorAbsValue = 0;
    float TopAnchorAdjustNum = 0;
    bool BottomAnchorChange = false;
    int BottomAnchorAbsValue = 0;
    float BottomAnchorAdjustNum = 0;

    static float ScreenRatio();
    static bool CheckIfOverSize() { return ScreenRatio() - StandardRatio > 0.2f; }
    void AdaptPosition();
    void AdaptAnchor();

    void OnCreated() override;
};

// These two only mark objects in templates.
class TableReposition : public Component {
    DESCRIBE(TableReposition, Component)
};

class AssetBundleHelper : public Component {
    DESCRIBE(AssetBundleHelper, Component)
public:
    bool m_blocking = false;
};

}  // namespace game
