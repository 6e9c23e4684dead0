/*
 * Declares the screen that lists the worlds by region beside the recent and recommended ones,
 * together with the mapping from a world's state to a text and a colour that the cells use.
 */
#pragma once

#include "account/worlds/ServerCells.h"
#include "shell/util/objects/ResourcesReference.h"
#include "ui/framework/stack/UIController.h"

namespace engine {
class TextureWidget;
}

namespace game {

/// The view "ServerSelect": lets the player select a world.
class ServerListController : public UIController {
    DESCRIBE(ServerListController, UIController)
public:
    using eState = QZ::Lumox::GameWorld::eState;

    static constexpr Colour GreenColor{25 / 255.f, 193 / 255.f, 99 / 255.f};
    static constexpr Colour RedColor{1, 60 / 255.f, 62 / 255.f};

    static std::string MapWorldState(eState state);
    static Colour MapWorldColor(eState state);
    static std::string MapWorldFlag(eState state);

    Ref<RegionDymamicScroll> m_UIRegionList;
    Ref<UIServerDynamicScroll> m_UIServerList;
    Ref<UIServerDynamicScroll> m_UIRecommendServerList;
    // Cells that belong to the view itself; those without a recent world are hidden.
    std::vector<Ref<UIServerCellController>> LastlyLoginServerArray;
    Ref<Label> m_LatestLoginTitle;
    Ref<SceneObject> m_Container;
    Ref<TextureWidget> m_BG;
    ResourcesReference m_BGResource;
    /// The number of world ids in a region.
    int32_t m_ServersPerFrame = 10;

    // Called by a region's cell, whose DataIndex must be an index into m_RegionsData.
    void OnSelectRegionClick(const RegionCellController& region);

    bool ShowUIBlocker() const override { return true; }
    bool Visibility() const override { return m_Container->IsActive(); }
    void Show(bool isShowing) override { m_Container->SetActive(isShowing); }
    Task OnAddToStack() override;
    Task OnRemoveFromStack() override;

private:
    void InitData();
    void ShowData();
    void ShowRecommendList();
    void SelectRegion(size_t index);

    // Rebuilt whenever the screen is opened. The recent and the recommended worlds come first, and
    // at most one region is selected.
    std::vector<RegionCollection> m_RegionsData;
};

}  // namespace game
