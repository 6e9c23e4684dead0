#pragma once

#include "core/Names.h"
#include "engine/scene/SceneObject.h"
#include "shell/audio/CorvaneAudio.h"

#include <map>
#include <optional>

namespace game {

/// The sides of a zone that have an exit, as bit flags.
ENUM(eZoneExit, North = 1, South = 2, East = 4, West = 8)

/// The number by which the server's layout of a zone refers to the object.
class IndexedZoneComponent : public Component {
    DESCRIBE(IndexedZoneComponent, Component)
public:
    int32_t Index() const { return _index; }
    void SetIndex(int32_t index) { _index = index; }

    /// The numbered objects from the root down. Throws std::invalid_argument if two have the same number.
    static std::map<int32_t, Ref<SceneObject>> FindIndexedComponents(SceneObject& root);

private:
    int32_t _index = 0;
};

/// A square part of a level. Its position is the minimum corner in x and z, and the centre in y.
class ZoneDescriptor : public Component {
    DESCRIBE(ZoneDescriptor, Component)
public:
    eZoneExit zoneExits{};
    bool useParentEnvironmentType = true;
    eEnvironmentType environmentType = eEnvironmentType::Unknown;
    /// The zone's number in the server's layout, for level scripts; the level itself doesn't use it.
    int32_t RuntimeSocketIndex = 0;

    /// The component on the zone's object of this number, or null. Objects that come later aren't found.
    template <class T>
    T* FindIndexedComponent(int32_t index) {
        SceneObject* object = FindIndexedObject(index);
        return object ? object->Get<T>() : nullptr;
    }

    struct Bounds {
        Vec3 min{0};
        Vec3 max{0};
    };
    static Bounds CalculateZoneMinAndMax(const SceneObject& zone);

private:
    SceneObject* FindIndexedObject(int32_t index);

    std::optional<std::map<int32_t, Ref<SceneObject>>> _indexedComponents;
};

}  // namespace game
