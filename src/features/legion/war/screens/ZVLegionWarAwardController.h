#pragma once

#include "engine/ui/widgets/Sprite.h"
#include "features/legion/war/screens/LegionWarScreen.h"

namespace game {

class AwardScreenLegionItem : public Component {
    DESCRIBE(AwardScreenLegionItem, Component)
public:
    Ref<Sprite> Icon;
    Ref<Label> Name;

    void SetItemData(const LegionRankData& legion);
};

/// "ZVLegionWarAwardScreenView": the winners and the rewards of a stage. Opened with its WarType.
class ZVLegionWarAwardController : public LegionWarScreen {
    DESCRIBE(ZVLegionWarAwardController, LegionWarScreen)
public:
    std::vector<Ref<UIShowItem>> WinAwards;
    std::vector<Ref<UIShowItem>> JoinAwrds;
    Ref<Label> WinAwardsLabel;
    Ref<Label> JoinAwardsLabel;
    Ref<Label> TitleLabel;
    Ref<Label> HeroLabel;
    /// The list with the legions.
    Ref<SceneObject> LegionsGrid;
    /// The first one is the template for the others.
    std::vector<Ref<AwardScreenLegionItem>> LegionItems;
    WarType Type = WarType::Qualify;
    /// The names of the best members. Not sent by the server yet.
    std::string HeroList;

    /// For layouts: returns to the scene from which the player came.
    void LeaveResultScreen();

    void SetMenuData(const Value& param) override;
    Task OnAddToStack() override;

private:
    /// The legions that go on to the next stage: the list of the qualifying stage would name wrong winners for the
    /// others. Empty for the final, whose winner isn't in the data.
    std::vector<LegionRankData> GetWinners() const;
    void ShowWinLegions();
    void ShowAward();
};

}  // namespace game
