#pragma once

#include "engine/ui/Sprite.h"
#include "features/legion/war/screens/LegionWarScreen.h"

namespace game {

class AwardScreenLegionItem : public Component {
    DESCRIBE(AwardScreenLegionItem, Component)
public:
    Ref<Sprite> Icon;
    Ref<Label> Name;

    void SetItemData(const LegionRankData& legion);
};

/// "ZVLegionWarAwardScreenView": the legions of the qualifying rank, and what a stage pays.
class ZVLegionWarAwardController : public LegionWarScreen {
    DESCRIBE(ZVLegionWarAwardController, LegionWarScreen)
public:
    std::vector<Ref<UIShowItem>> WinAwards;
    std::vector<Ref<UIShowItem>> JoinAwrds;
    Ref<Label> WinAwardsLabel;
    Ref<Label> JoinAwardsLabel;
    Ref<Label> TitleLabel;
    Ref<Label> HeroLabel;
    /// The first is the template of the others.
    std::vector<Ref<AwardScreenLegionItem>> LegionItems;
    WarType Type = WarType::Qualify;
    /// The names of the members who did best. No reply has them yet.
    std::string HeroList;

    /// Goes back to the scene that the player came from.
    static void LeaveResultScreen();

    Task OnAddToStack() override;

private:
    void ShowWinLegions();
    void ShowAward();
};

}  // namespace game
