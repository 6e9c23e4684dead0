#pragma once

#include "engine/ui/widgets/Label.h"
#include "engine/ui/widgets/Sprite.h"
#include "mining/ranks/JQRankListManager.h"
#include "mining/screens/MineScreen.h"
#include "ui/framework/lists/DynamicGridScroll.h"

namespace game {

/// A row in a leaderboard.
class JQRankItem : public DynamicCellController<JQRankData> {
    DESCRIBE(JQRankItem, DynamicCellController<JQRankData>)
public:
    Ref<Label> RankLabel;
    Ref<Label> NameLabel;
    Ref<Label> SuanliLabel;
    Ref<Label> SpreadNumLabel;
    Ref<Label> LevelLabel;
    Ref<Sprite> IconSprite;
    /// The medals of the first three places.
    std::vector<Ref<SceneObject>> RankBg;
    Ref<SceneObject> Bg;

    void Fill(const JQRankData& row) override;
    void Clean() override {}
    void ShowOtherPlayerInfo();

private:
    bool IsSuanliRank() const;

    JQRankData Data;
};

class JQRankItemDynamicScroll : public DynamicGridScroll<JQRankItem> {
    DESCRIBE(JQRankItemDynamicScroll, DynamicGridScroll<JQRankItem>)
};

/// The top 100 by computing power and by invitations ("JQRankList"), and the player's own rank.
class JQRankListController : public MineScreen {
    DESCRIBE(JQRankListController, MineScreen)
public:
    Ref<JQRankItemDynamicScroll> dynamicScroll;
    Ref<Label> MyRankLabel;
    Ref<Label> MyRankNumLabel;
    /// The highlights of the two tabs.
    Ref<SceneObject> BtnBg_suanli;
    Ref<SceneObject> BtnBg_Invite;

    bool IsSuanliRank() const { return shown == Rank::Suanli; }

    void RankListRequire_Suanli();
    void RankListRequire_InviteRank();

    Task OnAddToStack() override;

private:
    enum class Rank { None, Suanli, Invite };

    void ChooseTab(Rank rank);
    void ShowRank(Rank rank);

    /// The selected tab. Its leaderboard is shown when the reply has come.
    Rank chosen = Rank::None;
    Rank shown = Rank::None;
};

}  // namespace game
