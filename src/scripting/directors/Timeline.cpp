/*
 * Turns values from data files into key frame bytes, keeps key frames and groups in order, looks
 * groups up and computes blend weights. FromValue chooses the stored type by the shape of the
 * value alone, without knowing the track, so a track must read back the type that this shape leads
 * to. Add keeps a track sorted, but frames filled in any other way need Sort before playing,
 * because the lookup in Tracks.cpp is a binary search.
 */
#include "scripting/directors/Timeline.h"

#include "engine/base/Describe.h"

#include <algorithm>
#include <numbers>

namespace QZ {

DESCRIBE_MEMBERS(Director::KeyFrame, frame, mode, data)
DESCRIBE_MEMBERS(Director::Track, restoreState, type, space, frames, target)
DESCRIBE_MEMBERS(Director::Group, id, name, targetName, type, tracks)
DESCRIBE_MEMBERS(Director::Timeline, Length, nextId, Groups)

}  // namespace QZ

namespace QZ::Director {

template <class T>
static std::optional<KeyFrameData> Take(const Value& value) {
    T converted{};
    // The described type does the conversion and its checks. If it refuses the value, the caller
    // gets an empty optional instead of zeros.
    if (!TypeOf<T>().set(&converted, value)) return {};
    KeyFrameData data;
    data.Set(converted);
    return data;
}

std::optional<KeyFrameData> KeyFrameData::FromValue(const Value& value) {
    if (const auto* text = value.As<std::string>()) {
        KeyFrameData data;
        data.SetBytes(*text);
        return data;
    }
    // A bool takes one byte and a number takes the four of a float, so 1 can't stand for true: its
    // float is 0x3F800000, whose first stored byte is 0, and Get<bool> would read false.
    if (value.As<bool>()) return Take<bool>(value);
    if (value.IsNumber()) return Take<float>(value);
    if (const auto* list = value.As<List>()) {
        switch (list->Size()) {
            case 2: return Take<Vec2>(value);
            case 3: return Take<Vec3>(value);
            default: return Take<Vec4>(value);
        }
    }
    const auto* table = value.As<Table>();
    // The director track reads the id back as one byte, so the id of a camera's group has to fit
    // in 0 to 255.
    if (table && table->Contains("camera")) return Take<uint8_t>((*table)["camera"]);
    return Take<QuatPos>(value);
}

void Track::Add(KeyFrame keyFrame) {
    Rmv(keyFrame.frame);
    frames.push_back(std::move(keyFrame));
    Sort();
}

void Track::Rmv(int32_t frame) {
    std::erase_if(frames, [&](const KeyFrame& keyFrame) { return keyFrame.frame == frame; });
}

void Track::Sort() {
    // Stable, so that key frames at the same position keep their order. Once the time reaches
    // them, the last of them counts, because the search in BlendableTrackInstance::Update goes
    // past them all.
    std::ranges::stable_sort(frames, {}, &KeyFrame::frame);
}

bool Timeline::AddGroup(Group group) {
    if (!HasGroupInput(group.type) && GetGroupByType(group.type)) return false;
    group.id = nextId++;
    Groups.push_back(std::move(group));
    // The order of the GroupType values matters here: a camera with id 5 comes before a director
    // with id 2. The director track collects the cameras of groups that are already playing, and
    // image effects need the director's camera as their target.
    std::ranges::sort(Groups, {}, [](const Group& added) { return std::pair(added.type, added.id); });
    return true;
}

// The pointer leads into Groups, so it is no longer valid after AddGroup has inserted or sorted.
const Group* Timeline::GetGroupByType(GroupType type) const {
    const auto found = std::ranges::find(Groups, type, &Group::type);
    return found == Groups.end() ? nullptr : &*found;
}

const Group* Timeline::GetGroupById(int32_t id) const {
    const auto found = std::ranges::find(Groups, id, &Group::id);
    return found == Groups.end() ? nullptr : &*found;
}

std::vector<std::string> Timeline::GetEvents() const {
    std::vector<std::string> names;
    const Group* group = GetGroupByType(GroupType::Event);
    if (!group) return names;
    for (const Track& track : group->tracks) {
        if (track.type != TrackType::Event) continue;
        for (const KeyFrame& keyFrame : track.frames) {
            const auto name = keyFrame.data.Get<std::string>();
            if (std::ranges::find(names, name) == names.end()) names.push_back(name);
        }
    }
    return names;
}

bool HasGroupInput(GroupType type) {
    return type == GroupType::Actor || type == GroupType::Camera || type == GroupType::ImageEffect;
}

bool HasBlendMode(TrackType type) {
    return type != TrackType::Event && type != TrackType::EnableComponent;
}

// Cut stays at 0, so the earlier value holds until the next key frame is reached. At t = 0.5,
// EaseIn gives 0.71 and EaseOut 0.29, while CubicIn gives 0.125 and CubicOut 0.875.
float Blend(BlendMode mode, float t) {
    constexpr float kPi = std::numbers::pi_v<float>;
    const auto cube = [](float x) { return x * x * x; };
    const bool isFirstHalf = t < 0.5f;
    // The names of the sine curves run the other way round than those of the cubic ones.
    switch (mode) {
        case BlendMode::Cut: return 0;
        case BlendMode::EaseIn: return std::sin(t * kPi / 2);
        case BlendMode::EaseOut: return 1 - std::cos(t * kPi / 2);
        case BlendMode::CubicIn: return cube(t);
        case BlendMode::CubicOut: return cube(t - 1) + 1;
        case BlendMode::EaseOutIn: return (1 - std::cos(kPi * t)) / 2;
        case BlendMode::EaseInOut:
            // Slow in the middle: 0.35 at t = 0.25 and 0.65 at t = 0.75. Both halves meet at 0.5,
            // so the value doesn't jump.
            return isFirstHalf ? std::sin(kPi * t) / 2 : 0.5f + (1 - std::cos((2 * t - 1) * kPi / 2)) / 2;
        case BlendMode::CubicInOut: return isFirstHalf ? 4 * cube(t) : (cube(2 * t - 2) + 2) / 2;
        // The counterpart of CubicInOut, slow in the middle instead of at the ends: t = 0.25 gives
        // 0.4375 here, but 0.0625 there.
        case BlendMode::CubicOutIn: return isFirstHalf ? (cube(2 * t - 1) + 1) / 2 : 0.5f + cube(2 * t - 1) / 2;
        default: return t;
    }
}

}  // namespace QZ::Director
