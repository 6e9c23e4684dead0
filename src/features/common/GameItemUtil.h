#pragma once

#include "core/Names.h"
#include "engine/base/Delegate.h"
#include "engine/base/maths/Colour.h"

#include <cstdint>
#include <string>
#include <string_view>

namespace game {

/// The icon, name and quality of an item of any kind.
struct IconNameLvl {
    std::string type;
    std::string icon;
    std::string name;
    /// The quality, from "1" to "6". "0" is shown without a frame.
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

/// Counts and describes items. An item is identified by an id and a type, which is one of the TYPE constants in
/// UIGameItem. Each count searches the player's data, so don't call these every frame.
namespace GameItemUtil {

/// The number of items with this economy id in the bag, over all stacks. Worn items don't count.
int32_t GetInventoryItemNum(std::string_view ItemID);
int32_t GetInventoryItemNum(int32_t ItemID);
/// The number of items that the player owns; 0 for types that the client doesn't count, such as animals.
int32_t GetItemAlreadyHave(const std::string& id, std::string_view type);
/// False for a wing that the player already owns; messageId is then the message to show, otherwise 0.
bool GetItemIsCanBuy(const std::string& id, std::string_view type, int32_t& messageId);

/// The icon and the name are empty if the type is unknown or the item isn't in the tables.
IconNameLvl GetIconNameLvl(const std::string& id, const std::string& type);
/// For award messages: the name has colour markup, and some types have another icon or quality.
IconNameLvl GetIconNameLvlWithColor(const std::string& id, const std::string& type);
std::string GetNameWithColor(const std::string& id, const std::string& type);
/// The colour markup for a quality, with "{0}" for the text.
std::string LvlToColorStr(std::string_view lvl);
Colour LvlToColor(std::string_view lvl);

/// The hero info id of the player's own hero; empty if the server hasn't sent it.
std::string GetProfessionHeroInfoId();
/// Converts the id 1, which means the player's own hero, to that hero's info id. 0 if the text isn't a number.
int32_t ToHeroInfoId(std::string_view id);
int32_t ToHeroInfoId(int32_t id);

}  // namespace GameItemUtil

/// The ids are hero info ids.
namespace GameBuddyUtil {

/// 1 if the player owns the hero, else 0.
int32_t GetHeroAlreadyHave(std::string_view id);
int32_t GetHeroShardAlreadyHave(std::string_view id);

}  // namespace GameBuddyUtil

}  // namespace game
