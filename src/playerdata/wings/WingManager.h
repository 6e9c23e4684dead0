#pragma once

#include "gamedata/templates/heroes/CombatAttributes.h"
#include "gamedata/templates/tables/TemplateId.h"
#include "playerdata/wings/WingList.h"
#include "service/Manager.h"
#include "service/PaidAPI.h"

namespace game {

class WingAPI : public QZ::Lumox::PaidAPI {
public:
    void Equip(int32_t id, const DataHandler& handler) { PostOnce("/wing/equip", {{"id", id}}, handler); }
    void Uninstall(int32_t id, const DataHandler& handler) { PostOnce("/wing/uninstall", {{"id", id}}, handler); }
    void Train(int32_t id, const DataHandler& handler) { PostOnce("/wing/train", {{"id", id}}, handler); }
};

/// Manages the player's wings. Requests refer to a wing by its model id.
class WingManager : public QZ::Lumox::SubSystem {
    MANAGER(WingManager, QZ::Lumox::SubSystem)
public:
    static constexpr char WingListDataId[] = "wingData.list";

    std::shared_ptr<WingList> List;
    WingAPI Api;

    void Equip(int32_t id, const QZ::Action<bool>& callback);
    void Uninstall(int32_t id, const QZ::Action<bool>& callback);
    /// Calls back with the multiplier of the training's effect; 0 if the request failed or the reply has none.
    void Train(int32_t id, const QZ::Action<int32_t>& callback);

    // If the hub has no WingManager, these return the values for a player without wings.
    static CombatAttributes GetAllAttrValue();
    static int32_t GetWingNum(const TemplateId& modelId);

    void Initialize(const QZ::Lumox::Config& config) override;
    void OnLoggedIn() override;
};

}  // namespace game
