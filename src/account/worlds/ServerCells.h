#pragma once

#include "account/worlds/ServerData.h"
#include "ui/framework/lists/DynamicTableScroll.h"

namespace engine {
class Label;
}

namespace game {

/// Shows the text for a world's state, in the colour for that state.
void ShowWorldState(Label& label, QZ::Lumox::GameWorld::eState state);
/// Selects only this world, and closes the server list.
void PickWorld(int32_t worldId);

class RegionCellController : public DynamicCellController<RegionCollection> {
    DESCRIBE(RegionCellController, DynamicCellController<RegionCollection>)
public:
    Ref<Label> m_WName;
    /// Shown instead of the other label if the region is selected.
    Ref<Label> m_PressWName;

    void Fill(const RegionCollection& item) override;
    void Clean() override {}
    void HighLight(bool state);
    void Select();
};

class RegionDymamicScroll : public DynamicGridScroll<RegionCellController> {
    DESCRIBE(RegionDymamicScroll, DynamicGridScroll<RegionCellController>)
};

class UIServerCellController : public DynamicCellController<ServerData> {
    DESCRIBE(UIServerCellController, DynamicCellController<ServerData>)
public:
    Ref<Label> m_WName_N;
    Ref<Label> m_WID_N;
    Ref<Label> m_State_N;
    Ref<Label> m_Level;

    void Fill(const ServerData& item) override;
    void Clean() override { GetSceneObject().SetActive(false); }
    void OnClick() override { PickWorld(worldId); }

private:
    int32_t worldId = 0;
};

class UIServerRowController : public DynamicRowController<UIServerCellController> {
    DESCRIBE(UIServerRowController, DynamicRowController<UIServerCellController>)
};

class UIServerDynamicScroll : public DynamicTableScroll<UIServerRowController> {
    DESCRIBE(UIServerDynamicScroll, DynamicTableScroll<UIServerRowController>)
};

}  // namespace game
