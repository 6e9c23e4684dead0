#pragma once

#include "ui/framework/stack/UIController.h"

namespace game {

class InventoryView3DCharacterSpawner;
class SkillGridSelected;
class UIBuddyShowItem;

/// "OtherPlayerInventoryView": shows another player's team. Opened with {"uid", "type", "data_type", "data"}.
class OtherPlayerInventoryController : public UIController {
    DESCRIBE(OtherPlayerInventoryController, UIController)
public:
    /// One model and one card for each position.
    std::vector<Ref<InventoryView3DCharacterSpawner>> m_Buddys;
    std::vector<Ref<UIBuddyShowItem>> m_BuddyCards;
    /// These two are shown when the data has arrived.
    Ref<SceneObject> m_BuddyController;
    Ref<SkillGridSelected> m_SkillGrid;

    /// For callers that already have the player's data.
    static void ShowCheckHudByLocalData(int64_t uid, const std::string& type, const Table& data);

    void InitUI();
    void StartInitBuddysAsync();
    /// Shows the skills of the partner at a position.
    void OnPosClick(int32_t position);

    bool IsFullscreen() const override { return true; }
    Task OnAddToStack() override;
    Task OnRemoveFromStack() override;

private:
    Task InitBuddys();
    void DistroyBuddys();

    int64_t uid = 0;
    std::string teamType;
    TaskHandle building;
};

}  // namespace game
