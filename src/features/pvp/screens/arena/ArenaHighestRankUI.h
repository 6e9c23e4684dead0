#pragma once

#include "features/pvp/screens/PvpScreen.h"

namespace engine {
class Label;
class Sprite;
}  // namespace engine

namespace game {

/// Shows the player's new best rank and the reward for it, from the ArenaManager's HightestInfo.
class ArenaHighestRankUI : public PvpScreen {
    DESCRIBE(ArenaHighestRankUI, PvpScreen)
public:
    Ref<Label> TopRankLabel;
    Ref<Label> MyRankLabel;
    Ref<Label> HighestRecordLabel;
    Ref<Label> ChangeRankLabel;
    Ref<Label> GoldAwardLabel;
    Ref<Label> DiamondAwardLabel;
    /// The parent of the other widgets. Hidden while there is no record.
    Ref<SceneObject> RankParentNode;
    Ref<Sprite> RankIcon;

    Task OnAddToStack() override;
    Task OnRemoveFromStack() override;
    void ExcuteGuideStep() override;
};

}  // namespace game
