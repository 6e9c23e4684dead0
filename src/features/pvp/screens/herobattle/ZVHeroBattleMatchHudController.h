#pragma once

#include "features/pvp/screens/PvpScreen.h"
#include "features/pvp/screens/herobattle/HeroBattleWidgets.h"

namespace engine {
class TextureWidget;
}

namespace game {

class UI3DLobby;

/// "ZVHeroBattleMatch": the hero battle's lobby, with the player's current run, the reward for it, and the free heroes.
class ZVHeroBattleMatchHudController : public PvpScreen {
    DESCRIBE(ZVHeroBattleMatchHudController, PvpScreen)
public:
    Ref<HeroBattleStanding> standing;
    /// The reward for the current number of wins.
    std::vector<Ref<UIShowItem>> listShowItem;
    std::vector<Ref<HBLimitFreeItem>> listLimitFreeItem;
    Ref<TextureWidget> heroTexture;
    Ref<ZVHeroBattleInfoView> infoView;
    Ref<ZVHeroBattleAwardView> awardView;

    // Only one of these is shown at a time. The last one marks a reward that was already claimed.
    Ref<SceneObject> matchBtn;
    Ref<SceneObject> quitMatchBtn;
    Ref<SceneObject> getRewardBtn;
    Ref<SceneObject> rewardSpt;

    void SetData(const HeroBattleMatchData& data);

    bool IsFullscreen() const override { return true; }
    void OnCreated() override;
    Task OnAddToStack() override;
    void OnCancelButtonClick() override;

    void OnMatchClick();
    void OnQuitMatchClick();
    void OnGetRewardClick();
    void OnAwardClick() { awardView->GetSceneObject().SetActive(true); }
    void OnInfoTipsClick() { infoView->GetSceneObject().SetActive(true); }
    void OnShopClick() { OpenView("ZVStoreUI", "herobattle"); }

private:
    void ShowOnly(const Ref<SceneObject>& control);
    void OnWaiting() { ShowOnly(quitMatchBtn); }
    void OnIdle() { ShowOnly(matchBtn); }
    void OnClickLimitFree(const std::string& modelName);
    void StartChangeModel(const std::string& modelName);
    Task ChangeModel(std::string modelName);

    Ref<UI3DLobby> _uiLobby;
    TaskHandle _changeModelc;
};

}  // namespace game
