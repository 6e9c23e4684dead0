#pragma once

#include "core/Names.h"
#include "engine/base/Ref.h"
#include "engine/scene/Component.h"
#include "playerdata/widgets/DataLookup.h"

#include <string>
#include <vector>

namespace game {

class HeadBars2D;
class PlayerEquipmentDataLookup;
class PlayerFashionDataLookUp;
class PlayerWingDataLookup;

// These components update another player's model from that player's record in the scene's table "pl".

/// Walks the model to the record's "dest".
class PlayerLocationDataLookup : public DataLookup {
    DESCRIBE(PlayerLocationDataLookup, DataLookup)
public:
    // A record is ignored if both of its timestamps are older than this many seconds.
    static constexpr int32_t PosUpdateInterval = 4;
    static constexpr int32_t DestUpdateInterval = 4;

    std::string SceneType;

    void SetUserId(int64_t value);
    void OnLookupUpdate(const std::string& dataID, const Value& value) override;

private:
    int64_t userid = 0;
};

/// Shows "un" in the name bar.
class PlayerNameDataLookup : public DataLookup {
    DESCRIBE(PlayerNameDataLookup, DataLookup)
public:
    void OnLookupUpdate(const std::string& dataID, const Value& value) override;
};

/// Shows "state": fighting, a red name, escorting or robbing.
class PlayerStateDataLookup : public DataLookup {
    DESCRIBE(PlayerStateDataLookup, DataLookup)
public:
    void OnLookupUpdate(const std::string& dataID, const Value& value) override;
};

/// Binds the lookups of a player's model. They are components of its body, so call Destroy before the body returns to
/// its pool.
class PlayerDataLookupSet : public Component {
    DESCRIBE(PlayerDataLookupSet, Component)
public:
    void SetUserId(int64_t userid);
    void Destroy();

    void OnDestroyed() override { Destroy(); }

private:
    std::vector<Ref<DataLookup>> bound;
    Ref<PlayerFashionDataLookUp> fashion;
    Ref<PlayerWingDataLookup> wings;
    Ref<PlayerEquipmentDataLookup> equipment;
    Ref<HeadBars2D> headBars2D;
};

}  // namespace game
