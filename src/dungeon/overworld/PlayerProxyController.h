#pragma once

#include "characters/control/Controller.h"
#include "shell/events/CharacterEvents.h"

namespace game {

class EquipmentSwapSystem;
class OverworldPlayerInfo;

/// The figure of another player in the overworld (template "PlayerOverworldProxy").
class PlayerProxyController : public Controller {
    DESCRIBE(PlayerProxyController, Controller)
public:
    /// Null before Init.
    const OverworldPlayerInfo* PlayerInfo() const { return playerInfo.Get(); }

    /// Builds the character, in place of the one before it. A player of an unknown class gets none.
    void Init(const OverworldPlayerInfo& info);

    // By the ids of their models; 0 takes a piece off.

    void SetEquipment(int32_t id, eEquipmentSlot slot);
    void SetHair(int32_t id);
    void SetSkinDye(int32_t id);
    void SetHairDye(int32_t id);
    void SetArmorDye(int32_t id);
    void SetName(const std::string& name);

private:
    void BuildCharacter(const OverworldPlayerInfo& info);
    void ShowName(const std::string& name);

    Ref<const OverworldPlayerInfo> playerInfo;
    Ref<EquipmentSwapSystem> _equipmentSwapSystem;
    Ref<SceneObject> _playerText;
};

}  // namespace game
