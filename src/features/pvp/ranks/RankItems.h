#pragma once

#include "features/pvp/ranks/RankItemData.h"
#include "ui/framework/lists/DynamicGridScroll.h"

namespace engine {
class Label;
class Sprite;
}  // namespace engine

namespace game {

class RankIconOrNumber;

// The rows of the boards. A board's layout only has the labels that it shows; Fill sets all of them.

class GangRankItem : public DynamicCellController<GangRankItemData> {
    DESCRIBE(GangRankItem, DynamicCellController<GangRankItemData>)
public:
    Ref<RankIconOrNumber> m_UIRank;
    Ref<Label> m_UIAllianceName;
    Ref<Label> m_UIOwnerName;
    Ref<Label> m_UILevel;
    Ref<Label> m_UIPeopleNum;
    Ref<Label> m_UIActive;
    Ref<Label> m_Fight;

    void Fill(const GangRankItemData& row) override;
    void Clean() override {}
};

class PersonalRankItem : public DynamicCellController<PersonalRankItemData> {
    DESCRIBE(PersonalRankItem, DynamicCellController<PersonalRankItemData>)
public:
    Ref<RankIconOrNumber> m_UIRank;
    Ref<Sprite> m_UIIcon;
    Ref<Sprite> m_UIProfession;
    Ref<Label> m_UIName;
    Ref<Label> m_UILevel;
    Ref<Label> m_UIFight;
    Ref<Label> m_UIXp;
    Ref<Label> m_UIStage;
    Ref<Label> m_UIPoints;
    Ref<Label> m_UILayer;
    Ref<Label> m_UIPassTime;
    Ref<Label> m_UIDamage;
    Ref<Label> m_UIDamagePercent;
    /// If set, a tap shows the player's saved arena team instead of the current team.
    bool showsArenaTeam = false;

    void Fill(const PersonalRankItemData& row) override;
    void Clean() override { Data.reset(); }
    void OnIconClick();

private:
    std::optional<PersonalRankItemData> Data;
};

class GangRankGridScroll : public DynamicGridScroll<GangRankItem> {
    DESCRIBE(GangRankGridScroll, DynamicGridScroll<GangRankItem>)
};

class PersonalRankGridScroll : public DynamicGridScroll<PersonalRankItem> {
    DESCRIBE(PersonalRankGridScroll, DynamicGridScroll<PersonalRankItem>)
};

}  // namespace game
