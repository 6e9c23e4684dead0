#pragma once

#include "characters/data/CharacterModel.h"
#include "service/Id.h"
#include "shell/events/CharacterEvents.h"

namespace game {

class PlayerProxyController;

/// What is known of a player in the overworld: a table as it travels, and the figure that stands for the player.
class OverworldPlayerInfo : public Tracked {
public:
    // The keys of the table, all optional

    /// True in a full set.
    static constexpr std::string_view KeyInitialData = "initialData";
    static constexpr std::string_view KeyName = "name";
    static constexpr std::string_view KeyPlayerName = "playerName";
    static constexpr std::string_view KeyClass = "class";
    static constexpr std::string_view KeyGender = "gender";
    static constexpr std::string_view KeyHairID = "hairID";
    static constexpr std::string_view KeySkinDyeID = "skinDyeID";
    static constexpr std::string_view KeyHairDyeID = "hairDyeID";
    static constexpr std::string_view KeyArmorDyeID = "armorDyeID";
    /// "chestID" and so on.
    static std::string KeyOf(eEquipmentSlot slot);
    // Beginnings of three keys each, which end in "X", "Y" and "Z"
    static constexpr std::string_view KeyPosition = "position";
    /// Where the player begins the next visit.
    static constexpr std::string_view KeySave = "save";
    static constexpr std::string_view KeyDestination = "destination";

    OverworldPlayerInfo() = default;
    OverworldPlayerInfo(QZ::Lumox::Id id, const Table& table, bool isFriend);

    QZ::Lumox::Id Id() const { return _id; }
    /// Was a friend when the player was first seen.
    bool IsFriend() const { return _isFriend; }
    const Table& Data() const { return _data; }
    /// The character's name, and the user's.
    std::string Name() const;
    std::string PlayerName() const;
    eClass Class() const;
    eGender Gender() const;
    /// When the last data came, in engine seconds.
    double LastUpdateTimestamp() const { return _lastUpdateTimestamp; }

    void Set(std::string_view key, const Value& value);
    void SetVector(std::string_view keyBeginning, const Vec3& vector);
    /// None unless the table has all three numbers.
    static std::optional<Vec3> GetVector(const Table& table, std::string_view keyBeginning);

    /// Takes over what the table has. The figure isn't changed.
    void CopyData(const Table& table);
    /// Shows what the table has on the figure, if there is one.
    void ApplyData(const Table& table);

    /// The player's figure; null while it isn't shown.
    SceneObject* ProxyObject() const { return _proxyObject.Get(); }
    PlayerProxyController* ProxyController() const;
    void CreateProxyObject();
    void DestroyProxyObject();

private:
    QZ::Lumox::Id _id;
    bool _isFriend = false;
    Table _data;
    double _lastUpdateTimestamp = 0;
    Ref<SceneObject> _proxyObject;
};

}  // namespace game
