#pragma once

#include "characters/data/CharacterModel.h"
#include "service/Id.h"
#include "shell/events/CharacterEvents.h"

#include <array>
#include <optional>

namespace game {

class PlayerProxyController;

/// What players in the overworld tell each other about themselves: tables with these keys. Any may be missing, since
/// later tables only have what has changed.
namespace OverworldAttributes {

inline constexpr std::string_view KeyInitialData = "initialData";  ///< true in a full set
inline constexpr std::string_view KeyName = "name";
inline constexpr std::string_view KeyPlayerName = "playerName";
inline constexpr std::string_view KeyClass = "class";
inline constexpr std::string_view KeyGender = "gender";

// Ids of models, 0 for none

inline constexpr std::string_view KeyHairID = "hairID";
inline constexpr std::string_view KeySkinDyeID = "skinDyeID";
inline constexpr std::string_view KeyHairDyeID = "hairDyeID";
inline constexpr std::string_view KeyArmorDyeID = "armorDyeID";
/// By eEquipmentSlot.
inline constexpr std::array<std::string_view, 6> KeysOfEquipment = {"chestID", "legID",  "gloveID",
                                                                    "helmID",  "headID", "weaponID"};

// Points, each under three keys that end in "X", "Y" and "Z"

inline constexpr std::string_view KeyPosition = "position";
inline constexpr std::string_view KeyDestination = "destination";
/// Where the player's next visit begins.
inline constexpr std::string_view KeySave = "save";

void SetPoint(Table& attributes, std::string_view key, const Vec3& point);
/// None unless all three numbers are there.
std::optional<Vec3> GetPoint(const Table& attributes, std::string_view key);

}  // namespace OverworldAttributes

/// Another player in the overworld, with the figure that stands for the player.
class OverworldPlayerInfo : public Tracked {
public:
    OverworldPlayerInfo(QZ::Lumox::Id id, const Table& attributes, bool isFriend);

    QZ::Lumox::Id Id() const { return _id; }
    /// Was a friend when the player was first seen.
    bool IsFriend() const { return _isFriend; }
    /// All that is known of the player.
    const Table& Data() const { return _data; }
    /// The character's name, and the user's.
    std::string Name() const;
    std::string PlayerName() const;
    eClass Class() const;
    eGender Gender() const;

    /// Shows what has changed on the figure, and remembers it.
    void Update(const Table& attributes);

    /// The player's figure; null while it isn't shown.
    SceneObject* ProxyObject() const { return _proxyObject.Get(); }
    PlayerProxyController* ProxyController() const;
    void CreateProxyObject();
    void DestroyProxyObject();

private:
    void ShowOnProxy(const Table& attributes);

    const QZ::Lumox::Id _id;
    const bool _isFriend;
    Table _data;
    Ref<SceneObject> _proxyObject;
};

}  // namespace game
