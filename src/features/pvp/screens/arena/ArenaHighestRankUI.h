#pragma once

#include "features/pvp/screens/PvpScreen.h"

namespace engine {
class Label;
class Sprite;
}  // namespace engine

namespace game {

/// The player's new best place and its reward, from the ArenaManager's HightestInfo.
class ArenaHighestRankUI : public PvpScreen {
    DESCRIBE(ArenaHighestRankUI, PvpScreen)
public:
    Ref<Label> TopRankLabel;
    Ref<Label> MyRankLabel;
    Ref<Label> HighestRecordLabel;
    Ref<Label> ChangeRankLabel;
    Ref<Label> GoldAwardLabel;
    Ref<Label> DiamondAwardLabel;
    /// Holds all the rest; hidden while there is no record.
    Ref<SceneObject> RankParentNode;
    Ref<Sprite> RankIcon;

    Task OnAddToStack() override;
    void ExcuteGuideStep() override;
};

}  // namespace game
