#pragma once

#include "core/Names.h"
#include "features/campaigns/tower/InfiniteConfigInfo.h"
#include "ui/framework/stack/UIController.h"

#include <string>
#include <vector>

namespace engine {
class Button;
class Label;
class TextureWidget;
}  // namespace engine

namespace game {

class DynamicUISprite;
class INodeData;
class InfiniteSceneScroll;
class UI3DLobby;
class UIShowItem;

/// "UltimateChallengeUI": the layers of the tower, the opponents of the selected layer, and buttons to fight, sweep and
/// reset.
class InfiniteChallengeController : public UIController {
    DESCRIBE(InfiniteChallengeController, UIController)
public:
    Ref<Button> ChallengeBtn;
    Ref<Button> FlyupBtn;
    Ref<Button> ResetBtn;
    Ref<Button> AddAwardBtn;
    Ref<Label> ChallengeLevelLabel;
    Ref<Label> HighestRecordLabel;
    Ref<Label> ResetNumLabel;
    Ref<Label> RecommendPowerLabel;
    Ref<Label> GoldAwardLabel;
    /// The parent of each icon is its frame.
    std::vector<Ref<DynamicUISprite>> EnemyIcons;
    std::vector<Ref<UIShowItem>> DropItems;
    Ref<InfiniteSceneScroll> SceneScroll;
    /// Added to the scroll position, so that the current layer isn't at the very edge.
    float LayerScrollOffsetSize = 0.03f;
    Ref<TextureWidget> lobbyTexture;

    void OnChallengeClick();
    void OnFlyupClick();
    void OnResetBtnClick();
    void OnCheckAllAwardBtnClick();
    void OnRuleBtnClick();
    void OnRankBtnClick();
    /// Shows a preview of the layer. The buttons are only enabled for the current layer.
    void OnSelectLayerClick(int32_t layer);

    bool ShowUIBlocker() const override { return true; }
    Task OnAddToStack() override;
    Task OnRemoveFromStack() override;
    void OnCancelButtonClick() override;
    void OnCreated() override;

private:
    void OnInfoListener(const std::string& path, INodeData& data);
    void ShowCurrentLayer();
    void ShowLayer(int32_t layer);
    void DisableButtons();
    void SetLayerScroll(int32_t totalLayer, int32_t currentLayer);
    Task SetDragAmount(float dragAmount);
    void SetRightInfo(const InfiniteConfigInfo::LayerInfo& layerInfo);
    void CreateModel(const std::string& modelName);
    static int32_t GetResidueResetNum();

    bool IsHaveChallengeClick = false;
    bool IsResetBtnClick = false;
    Ref<UI3DLobby> Lobby;
};

}  // namespace game
