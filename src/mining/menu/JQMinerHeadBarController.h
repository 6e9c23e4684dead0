#pragma once

#include "core/Names.h"
#include "engine/scene/SceneObject.h"

#include <map>

namespace game {

/// The mark over one miner of the scene.
class JQMinerHeadBarTemplate : public Component {
    DESCRIBE(JQMinerHeadBarTemplate, Component)
public:
    enum class HeadBarState { Normal, Lazy, Scare };

    Ref<SceneObject> LazyObj;
    Ref<SceneObject> ScareObj;

    /// Goes back to Normal after so many seconds.
    void SetItemState(HeadBarState state, float seconds);

    void OnFrame() override;

private:
    double endTime = 0;
};

/// Marks the miners that slack or were scared.
class JQMinerHeadBarController : public Component {
    DESCRIBE(JQMinerHeadBarController, Component)
public:
    Ref<JQMinerHeadBarTemplate> ItemObj;
    /// From the miner's feet to its mark, in design units.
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

/// Keeps a part of the HUD over a locator of the level, while the camera follows the hero.
class LocatorMarker : public Component {
    DESCRIBE(LocatorMarker, Component)
public:
    /// In a level without it the part stays where it is.
    std::string locator;

    void OnLateFrame() override;
};

}  // namespace game
