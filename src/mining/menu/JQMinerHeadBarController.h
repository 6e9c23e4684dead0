#pragma once

#include "core/Names.h"
#include "engine/scene/SceneObject.h"

#include <map>

namespace game {

/// The icon over one miner in the scene.
class JQMinerHeadBarTemplate : public Component {
    DESCRIBE(JQMinerHeadBarTemplate, Component)
public:
    enum class HeadBarState { Normal, Lazy, Scare };

    Ref<SceneObject> LazyObj;
    Ref<SceneObject> ScareObj;

    /// Returns to Normal after this time.
    void SetItemState(HeadBarState state, float seconds);

    void OnFrame() override;

private:
    double endTime = 0;
};

/// Shows icons over miners that are idling or were scared.
class JQMinerHeadBarController : public Component {
    DESCRIBE(JQMinerHeadBarController, Component)
public:
    Ref<JQMinerHeadBarTemplate> ItemObj;
    /// The offset from the miner's feet to the icon, in design units.
    Vec3 offset{100, 100, 0};

    void OnCreated() override;
    void OnLateFrame() override;

private:
    struct Item {
        Ref<JQMinerHeadBarTemplate> bar;
        Vec3 worldPosition{0};
    };

    void Mark(int32_t minerId, const Vec3& position, JQMinerHeadBarTemplate::HeadBarState state, float seconds);

    std::map<int32_t, Item> ItemDic;
};

/// Moves a part of the HUD every frame, so that it stays over a locator of the level.
class LocatorMarker : public Component {
    DESCRIBE(LocatorMarker, Component)
public:
    /// If the level has no such locator, the part doesn't move.
    std::string locator;

    void OnLateFrame() override;
};

}  // namespace game
