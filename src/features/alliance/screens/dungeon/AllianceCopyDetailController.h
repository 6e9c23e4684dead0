#pragma once

#include "characters/views/UI3DLobby.h"
#include "features/alliance/screens/AllianceScreen.h"
#include "features/common/items/UIShowItem.h"
#include "ui/common/heroes/HeroPortraitController.h"

namespace game {

/// How a boss's model is fitted into the picture.
struct BossScaleMap {
    DESCRIBE_RECORD(BossScaleMap)
    std::string Name;
    /// The scale in x, y and z, and the height offset in w.
    Vec4 Scale{1, 1, 1, 0};
};

/// Presents the scene that is its parameter, and enters it.
class AllianceCopyDetailController : public AllianceScreen {
    DESCRIBE(AllianceCopyDetailController, AllianceScreen)
public:
    std::vector<BossScaleMap> mBossScaleAndHeigh;
    Ref<Label> NameLabel;
    Ref<Label> SceneNameLabel;
    Ref<Label> DescLabel;
    Ref<Label> FeatureLabel;
    std::vector<Ref<UIShowItem>> DropItems;
    std::vector<Ref<HeroPortraitController>> TeamHeros;
    Ref<TextureWidget> LobbyTexture;

    void OnRankClick() { OpenView("AllianceCopyRankList", mSceneData); }
    void OnFormationClick() { OpenView("SmallPartnerView"); }
    void OnEnterClick();

    bool IsFullscreen() const override { return true; }
    void SetMenuData(const Value& param) override;
    Task OnAddToStack() override;
    void OnFocus() override;

private:
    void ShowScene();
    void ShowBoss(const std::string& modelName);

    std::shared_ptr<AllianceCopyInfo> mSceneData;
    Ref<UI3DLobby> Lobby;
    /// Where the lobby's template puts a model.
    Vec3 standingPlace{0};
};

}  // namespace game
