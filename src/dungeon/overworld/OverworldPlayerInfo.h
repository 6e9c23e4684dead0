#pragma once

#include "characters/data/CharacterModel.h"
#include "service/Id.h"
#include "shell/events/CharacterEvents.h"

#include <array>
#include <optional>

namespace game {

class PlayerProxyController;

/// The keys of the attributes that players in the overworld send to each other. Any may be missing, since updates only
/// have the changed ones.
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
/// Indexed by eEquipmentSlot.
inline constexpr std::array<std::string_view, 6> KeysOfEquipment = {"chestID", "legID",  "gloveID",
                                                                    "helmID",  "headID", "weaponID"};

// Points, each under three keys that end in "X", "Y" and "Z"

inline constexpr std::string_view KeyPosition = "position";
inline constexpr std::string_view KeyDestination = "destination";
/// The position at which the player's next visit begins.
inline constexpr std::string_view KeySave = "save";

void SetPoint(Table& attributes, std::string_view key, const Vec3& point);
/// Empty unless all three numbers exist.
std::optional<Vec3> GetPoint(const Table& attributes, std::string_view key);

}  // namespace OverworldAttributes

/// Another player in the overworld, with that player's figure.
class OverworldPlayerInfo : public Tracked {
public:
    OverworldPlayerInfo(QZ::Lumox::Id id, const Table& attributes, bool isFriend);

    QZ::Lumox::Id Id() const { return _id; }
    /// True if the player was a friend when first reported.
    bool IsFriend() const { return _isFriend; }
    /// All known attributes of the player.
    const Table& Data() const { return _data; }
    /// The character's name, and the user's.
    std::string Name() const;
    std::string PlayerName() const;
    eClass Class() const;
    eGender Gender() const;

    /// Stores changed attributes, and updates the figure.
    void Update(const Table& attributes);
    /// The game time, in seconds, at which the player was last heard of.
    double LastUpdateTimestamp() const { return _lastUpdateTimestamp; }
    void UpdateTimestamp();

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
    double _lastUpdateTimestamp = 0;
    Ref<SceneObject> _proxyObject;
};

}  // namespace game
