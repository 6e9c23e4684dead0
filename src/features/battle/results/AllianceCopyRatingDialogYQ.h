#pragma once

#include "features/battle/results/RatingDialog.h"
#include "gamedata/ShowItemData.h"

namespace engine {
class Sprite;
}  // namespace engine

namespace game {

class UIDynamicShowItem;

/// Rates a battle in the alliance's dungeon: the banner and the drop.
class AllianceCopyRatingDialogYQ : public RatingDialog {
    DESCRIBE(AllianceCopyRatingDialogYQ, RatingDialog)
public:
    Ref<SceneObject> VictoryFx;
    Ref<SceneObject> DefeatFx;
    Ref<UIDynamicShowItem> DropDynamicShowItem;
    /// Grey after a defeat.
    Ref<Sprite> VictoryBG1;
    Ref<Sprite> VictoryBG2;

    void DoShow();
    /// Nothing when the server has sent no list.
    static std::optional<std::vector<ShowItemData>> GetDropItems();

    void OnEnabled() override { DoShow(); }

private:
    Task DoDropAnimation();
};

}  // namespace game
