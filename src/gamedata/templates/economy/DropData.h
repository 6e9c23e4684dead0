#pragma once

#include <cstdint>
#include <string>

namespace game {

enum class DropType : int32_t {
    Scene,
    Store,
    Lottery,
    Activity,
    InifiniteChallenge,
    Alliance,
    AllianceCopy,
    None,
};

/// A place where players get something, such as an item.
struct DropData {
    DropType Type = DropType::None;
    /// A chapter, the type of a store, the name of an activity, the level of a tower or an alliance's scene.
    std::string Index1;
    /// The campaign in the chapter.
    std::string Index2;

    friend bool operator==(const DropData&, const DropData&) = default;
};

}  // namespace game
