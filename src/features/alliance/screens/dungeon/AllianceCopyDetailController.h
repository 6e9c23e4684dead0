#pragma once

#include "characters/views/UI3DLobby.h"
#include "features/alliance/AllianceDungeon.h"
#include "features/alliance/AllianceScreen.h"
#include "features/common/items/UIShowItem.h"
#include "ui/common/heroes/HeroPortraitController.h"

namespace game {

/// The scale and position of a boss's model on this screen.
struct BossScaleMap {
    DESCRIBE_RECORD(BossScaleMap)
    std::string Name;
    /// The scale in x, y and z, and a vertical offset in w.
    Vec4 Scale{1, 1, 1, 0};
};

/// Shows details of a dungeon scene, from which the player can enter it. The parameter is an AllianceCopyInfo.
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
    void OnFormationClick();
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
    /// The default position of the model in the lobby's template.
    Vec3 standingPlace{0};
};

}  // namespace game
