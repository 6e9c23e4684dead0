#pragma once

#include "engine/base/maths/Colour.h"
#include "scripting/directors/Poses.h"

#include <bit>
#include <cstring>
#include <optional>
#include <string>
#include <vector>

namespace QZ::Director {

/// The number of key frame positions per second.
inline constexpr int kFPS = 15;

ENUM(GroupType, None = 0, Actor, Camera, Director, Event, ImageEffect)
/// Position, Rotation, Color and Far are stored, but have no effect.
ENUM(TrackType, None = 0, Position, Rotation, Transform, FOV, Color, Event, Director, TimeScale, EnableComponent,
     Variable, OrthographicSize, CameraShake, Far)
/// How a value changes from one key frame to the next; see Blend.
ENUM(BlendMode, Cut = 0, Linear, EaseIn, EaseOut, CubicIn, CubicOut, EaseOutIn, EaseInOut, CubicInOut, CubicOutIn)

/// The value of a key frame as it is stored: the bytes of one value, little-endian. The kind of the track says which it
/// is. In a data file it is written as
///
///     60                                         a number, such as a field of view
///     true                                       whether a component is enabled
///     "Opened"                                   an event
///     [1, 0, 0, 1]                               a vector or a colour
///     {"quat": [0, 90, 0], "pos": [0, 2, -5]}    a pose
///     {"camera": 2}                              the id of a camera's group; 0 is the main camera
class KeyFrameData {
public:
    /// All zero if there are too few bytes.
    template <class T>
    T Get() const {
        const std::string zeros(sizeof(T), 0);
        T value;
        std::memcpy(static_cast<void*>(&value), bytes.size() < sizeof(T) ? zeros.data() : bytes.data(), sizeof(T));
        return value;
    }
    /// For numbers, and structs of numbers without padding.
    template <class T>
    void Set(const T& value) {
        static_assert(std::is_standard_layout_v<T> && std::endian::native == std::endian::little);
        bytes.assign(reinterpret_cast<const char*>(&value), sizeof(T));
    }

    const std::string& GetBytes() const { return bytes; }
    void SetBytes(std::string value) { bytes = std::move(value); }

    static std::optional<KeyFrameData> FromValue(const Value& value);

private:
    std::string bytes;
};

template <>
inline bool KeyFrameData::Get<bool>() const {
    return Get<uint8_t>() != 0;
}
template <>
inline std::string KeyFrameData::Get<std::string>() const {
    return bytes;
}

struct KeyFrame {
    DESCRIBE_RECORD(KeyFrame)

    int32_t frame = 0;
    BlendMode mode = BlendMode::Linear;
    KeyFrameData data;
};

/// A value that changes over time, given by key frames.
struct Track {
    DESCRIBE_RECORD(Track)

    /// Restores the original value at the end.
    bool restoreState = true;
    TrackType type = TrackType::None;
    SpaceType space = SpaceType::World;
    /// In the order of their frames.
    std::vector<KeyFrame> frames;
    /// For TrackType::Variable, the field of the component.
    std::string target;

    /// Replaces a key frame at the same position.
    void Add(KeyFrame keyFrame);
    void Rmv(int32_t frame);
    void Sort();
};

/// The tracks of one object.
struct Group {
    DESCRIBE_RECORD(Group)

    /// Director tracks refer to cameras by their group's id.
    int32_t id = -1;
    std::string name;
    /// The object in the scene, unless the sequence gives the group one. For component tracks, the component's class.
    std::string targetName;
    GroupType type = GroupType::None;
    std::vector<Track> tracks;
};

/// A cinematic: how objects move, which camera shows them, and which events happen at which time.
struct Timeline {
    DESCRIBE_RECORD(Timeline)

    /// In seconds.
    float Length = 10;
    int32_t nextId = 1;
    /// Cameras come before the director, and that before image effects.
    std::vector<Group> Groups;

    /// Inserts the group at its position and gives it an id. False if the timeline has a group of this type already and
    /// may only have one.
    bool AddGroup(Group group);
    /// Null if there is none.
    const Group* GetGroupByType(GroupType type) const;
    const Group* GetGroupById(int32_t id) const;
    /// The names of all events, each once, in the order of the tracks.
    std::vector<std::string> GetEvents() const;
};

/// True if a sequence can assign an object to groups of this type. A timeline has at most one group of each other type.
bool HasGroupInput(GroupType type);
/// False for tracks that only use the earlier of two key frames.
bool HasBlendMode(TrackType type);
/// The weight of the next key frame's value, for a time from 0 to 1 between two key frames.
float Blend(BlendMode mode, float t);

}  // namespace QZ::Director
