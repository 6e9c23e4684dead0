#pragma once

#include "core/Names.h"
#include "engine/base/Colour.h"
#include "engine/base/Delegate.h"

#include <cstdint>
#include <string>
#include <string_view>

namespace game {

/// What a widget needs to draw an item of any kind.
struct IconNameLvl {
    std::string type;
    std::string icon;
    std::string name;
    /// The quality, "1" to "6"; "0" has no frame.
    std::string lvl;

    friend bool operator==(const IconNameLvl&, const IconNameLvl&) = default;
};

/// The colours of the six qualities.
namespace GameItemColor {
inline constexpr Colour Color1{1, 1, 1};
inline constexpr Colour Color2{129 / 255.f, 247 / 255.f, 50 / 255.f};
inline constexpr Colour Color3{47 / 255.f, 143 / 255.f, 242 / 255.f};
inline constexpr Colour Color4{223 / 255.f, 73 / 255.f, 243 / 255.f};
inline constexpr Colour Color5{239 / 255.f, 209 / 255.f, 69 / 255.f};
inline constexpr Colour Color6{245 / 255.f, 56 / 255.f, 56 / 255.f};
}  // namespace GameItemColor

/// Counts and describes items, which are named by an id and one of the kinds in UIGameItem. Each count walks the
/// player's data: ask when a screen is filled, not in every frame.
namespace GameItemUtil {

/// How many of an economy item are in the bag. Stacks add up; what is worn doesn't count.
int32_t GetInventoryItemNum(std::string_view ItemID);
int32_t GetInventoryItemNum(int32_t ItemID);
/// The owned amount; 0 for kinds that the client doesn't count, such as animals.
int32_t GetItemAlreadyHave(const std::string& id, std::string_view type);
/// False for a wing that the player owns; messageId is then the message that says so, else 0.
bool GetItemIsCanBuy(const std::string& id, std::string_view type, int32_t& messageId);

/// Icon and name are empty for an unknown kind or a missing template.
IconNameLvl GetIconNameLvl(const std::string& id, const std::string& type);
/// For award messages: the name has the markup of its quality, and a few kinds have another icon or quality.
IconNameLvl GetIconNameLvlWithColor(const std::string& id, const std::string& type);
std::string GetNameWithColor(const std::string& id, const std::string& type);
/// A pattern that colours the text in its place "{0}".
std::string LvlToColorStr(std::string_view lvl);
Colour LvlToColor(std::string_view lvl);

/// The info id of the player's own hero; empty if the server hasn't sent it.
std::string GetProfessionHeroInfoId();
/// The id 1 stands for the player's own hero. 0 for what is no number.
int32_t ToHeroInfoId(std::string_view id);
int32_t ToHeroInfoId(int32_t id);

}  // namespace GameItemUtil

/// Heroes are named by their info id here.
namespace GameBuddyUtil {

/// 1 if the player owns the hero, else 0.
int32_t GetHeroAlreadyHave(std::string_view id);
int32_t GetHeroShardAlreadyHave(std::string_view id);

}  // namespace GameBuddyUtil

}  // namespace game
