/*
 * Declares the cells that show one row of a ranking each, and the scroll lists that are built from
 * them. The scroll classes only tie a cell type to DynamicGridScroll, and the cell type fixes the
 * row type. FinalRankCell stands outside this scheme as a plain component that is filled by a
 * direct call.
 */
#pragma once

#include "engine/ui/widgets/Label.h"
#include "engine/ui/widgets/Sprite.h"
#include "features/legion/war/LegionWarData.h"
#include "ui/framework/lists/DynamicGridScroll.h"

namespace game {

class ScoreBoardCell : public DynamicCellController<ScoreBoardData> {
    DESCRIBE(ScoreBoardCell, DynamicCellController<ScoreBoardData>)
public:
    Ref<Label> Rank;
    Ref<Label> Name;
    Ref<Label> Score;

    void Fill(const ScoreBoardData& row) override;
    void Clean() override;
};

class ScoreBoardDynamicScroll : public DynamicGridScroll<ScoreBoardCell> {
    DESCRIBE(ScoreBoardDynamicScroll, DynamicGridScroll<ScoreBoardCell>)
};

/// A legion in the qualifying rank.
class QualifyRankCell : public DynamicCellController<LegionRankData> {
    DESCRIBE(QualifyRankCell, DynamicCellController<LegionRankData>)
public:
    Ref<SceneObject> Filled;
    Ref<SceneObject> Empty;
    Ref<SceneObject> Enter;
    Ref<Label> Rank;
    Ref<Label> Name;
    Ref<Label> Score;
    Ref<Sprite> RankSprite;
    Ref<Sprite> Icon;

    void Fill(const LegionRankData& row) override;
    // Leaves the widgets alone, since the next Fill chooses between Filled and Empty anew.
    void Clean() override {}

private:
    void SetRank(int32_t rank);
};

class QualifyRankDynamicScroll : public DynamicGridScroll<QualifyRankCell> {
    DESCRIBE(QualifyRankDynamicScroll, DynamicGridScroll<QualifyRankCell>)
};

/// A legion in a pairing of the semi-final or the final.
class FinalRankCell : public Component {
    DESCRIBE(FinalRankCell, Component)
public:
    Ref<SceneObject> Filled;
    Ref<SceneObject> Empty;
    Ref<SceneObject> Enter;
    Ref<Label> Name;
    Ref<Sprite> Icon;
    // A copy of the last row passed to Fill, kept for an empty place too.
    LegionRankData item;

    void Fill(const LegionRankData& legion);
};

}  // namespace game
