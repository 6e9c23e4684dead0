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

    /// Creates the character, and replaces the previous one. A player of an unknown class has none.
    void Init(const OverworldPlayerInfo& info);

    // The ids are those of models; 0 removes a piece.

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
