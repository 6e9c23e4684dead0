#pragma once

#include "characters/views/UI3DLobby.h"
#include "engine/ui/controls/TextInput.h"
#include "engine/ui/widgets/TextureWidget.h"
#include "features/nation/screens/NationScreen.h"
#include "render/atlas/DynamicUISprite.h"

namespace game {

/// "ZVNationHudUI": the player selects a nation. Afterwards, shows the nation's king and notice.
class NationHudController : public NationScreen {
    DESCRIBE(NationHudController, NationScreen)
public:
    Ref<SceneObject> NoJoinGORoot;
    Ref<SceneObject> JoinedGORoot;
    /// The target position of the player's emblem. A sibling of the emblems.
    Ref<SceneObject> NationPosTrans;
    /// The emblems and their selection marks, in the order of NationUtil::NameArr.
    std::vector<Ref<SceneObject>> NationGOs;
    std::vector<Ref<SceneObject>> SelectFXGOs;
    /// In world units per second.
    float MoveSpeed = 1;
    Ref<Label> RandomRewardHCLabel;
    /// The parent of everything that shows the king.
    Ref<SceneObject> KingModelRootGO;
    Ref<DynamicUISprite> KingIconSprite;
    Ref<Label> KingNameLabel;
    Ref<Label> KingLevelLabel;
    Ref<Sprite> KingLevelBGSprite;
    Ref<Sprite> KingAttrBGSprite;
    Ref<Sprite> NoKingFlagSprite;
    Ref<TextureWidget> LobbyTexture;
    Ref<Label> ChangeTermCountdownLabel;
    Ref<TextInput> NoticeInput;
    /// Catches taps on the notice, which only the king can edit.
    Ref<SceneObject> InputBlock;

    void OnSelectNationClick(int32_t index);
    void OnSureBtnClick();
    void OnListenToDestinyClick();
    void OnInputBlockDownClick();
    void OnModifyNoticeClick();
    void OnRanksBtnClick() { OpenView("ZVNationRanksUI"); }
    void OnStoreBtnClick() { OpenView("ZVStoreUI", "nation"); }
    void OnTerritoryBtnClick() { OpenView("ZVNationTerritoryUI"); }

    bool IsFullscreen() const override { return true; }
    Task OnAddToStack() override;
    void OnFrame() override;

private:
    void OnNationAccountListener();
    void ShowChoice();
    void ShowNation(const std::string& nationName);
    void ShowNationUI(const NationDetail& detail);
    void WriteNotice(const std::string& notice);
    void CreateBuddyModel(const std::string& modelName);

    Ref<UI3DLobby> Lobby;
    int32_t mSelectedIndex = -1;
    bool mFirstOpen = true;
    int32_t askedTermEnd = 0;
    /// As last written into the input.
    std::string shownNotice;
};

}  // namespace game
