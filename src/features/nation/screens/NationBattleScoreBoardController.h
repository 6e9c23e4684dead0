#pragma once

#include "core/Names.h"
#include "engine/ui/motion/TweenKinds.h"
#include "engine/ui/widgets/Label.h"
#include "engine/ui/widgets/Sprite.h"

namespace game {

struct NationScore {
    int32_t Rank = 0;
    std::string Name;
    int32_t Score = 0;
};

class NationBattleScoreBoardCell : public Component {
    DESCRIBE(NationBattleScoreBoardCell, Component)
public:
    Ref<Label> RankLabel;
    Ref<Label> NameLabel;
    Ref<Label> ScoreLabel;

    void Fill(const NationScore& scoreData);
};

/// The nations' scores, on a panel that slides over the battle map.
class NationBattleScoreBoardController : public Component {
    DESCRIBE(NationBattleScoreBoardController, Component)
public:
    Ref<Sprite> Arrow;
    /// Slides the panel in from the right. Mirrored if the panel is on the left.
    Ref<TweenPosition> MotionFrameTween;
    /// The first one is the template for the others.
    std::vector<Ref<NationBattleScoreBoardCell>> ScoreBoardCells;
    int32_t territoryIndex = 0;

    void SetDirection(bool isLeft);
    void OnPullBtnClick();
    void OnSlideFinished() { MotionFrameTween->GetSceneObject().SetActive(mOpen); }
    void UpdateList(const Value& result);

private:
    void ShowArrow();

    bool mLeftSide = false;
    bool mOpen = false;
    int64_t LastRequestTs = 0;
};

}  // namespace game
