#pragma once

#include "core/Names.h"
#include "engine/base/maths/Bounds.h"
#include "engine/scene/Component.h"

#include <array>
#include <optional>
#include <vector>

namespace game {

/// A rectangle on the ground, below a ZoneLoader. Its axis-aligned bounding box decides whether the player is inside.
class ZoneBoundary : public Component {
    DESCRIBE(ZoneBoundary, Component)
public:
    /// Width and depth in x and y.
    Vec3 m_RectangleSize{64, 68, 0};
    Vec3 m_Center{0};
    float m_Height = 10;
    /// Ignores the object's rotation.
    bool m_LockRotation = false;

    std::array<Vec3, 4> GetCorners() const;
    bool IsInBoundary(const Vec3& position) const { return (m_Bounds ? *m_Bounds : MakeBounds()).Contains(position); }

    void OnStarted() override { m_Bounds = MakeBounds(); }

private:
    Bounds MakeBounds() const;

    std::optional<Bounds> m_Bounds;
};

/// Names the parts of a level that are shown while the player is inside its boundaries.
class ZoneLoader : public Component {
    DESCRIBE(ZoneLoader, Component)
public:
    std::vector<Ref<SceneObject>> m_Zones;

    bool IsInBoundary(const Vec3& position) const;
    /// Activates the zones and appends them to the list.
    void RegisterActiveZone(std::vector<Ref<SceneObject>>& list) const;

    void OnStarted() override;

private:
    std::vector<Ref<ZoneBoundary>> m_Bounds;
};

/// Activates the zones around the local player, using the ZoneLoaders below it. Outside of all zones, the last ones
/// stay active.
class ZoneLoaderManager : public Component {
    DESCRIBE(ZoneLoaderManager, Component)
public:
    static constexpr std::string_view ZoneLoaderRootName = "ZoneLoaders";

    void OnStarted() override;
    void OnFrame() override;

private:
    std::vector<Ref<ZoneLoader>> m_ZoneLoaders;
    std::vector<Ref<SceneObject>> m_PrevActiveZones;
    std::optional<Vec3> m_PrevPlayerPosition;
};

/// For level authors: the template that some objects were made from.
class PrefabLinkHelper : public Component {
    DESCRIBE(PrefabLinkHelper, Component)
public:
    Ref<SceneObject> m_LinkedPrefab;
    std::vector<Ref<SceneObject>> m_LinkedObjects;
};

/// Marks a place with camera parameters of its own.
class ZVCameraTrigger : public Component {
    DESCRIBE(ZVCameraTrigger, Component)
public:
    std::string triggerGameCameraParamName;

    void OnCreated() override;
};

}  // namespace game
