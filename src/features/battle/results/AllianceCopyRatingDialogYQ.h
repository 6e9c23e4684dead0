#pragma once

#include "features/battle/results/RatingDialog.h"
#include "gamedata/ShowItemData.h"

namespace engine {
class Sprite;
}  // namespace engine

namespace game {

class UIDynamicShowItem;

/// The result of a battle in the alliance dungeon: a banner and the dropped items.
class AllianceCopyRatingDialogYQ : public RatingDialog {
    DESCRIBE(AllianceCopyRatingDialogYQ, RatingDialog)
public:
    Ref<SceneObject> VictoryFx;
    Ref<SceneObject> DefeatFx;
    Ref<UIDynamicShowItem> DropDynamicShowItem;
    /// Drawn in grey after a defeat.
    Ref<Sprite> VictoryBG1;
    Ref<Sprite> VictoryBG2;

    void DoShow();
    /// Empty if the server hasn't sent a list.
    static std::optional<std::vector<ShowItemData>> GetDropItems();

    void OnEnabled() override { DoShow(); }

private:
    Task DoDropAnimation();
};

}  // namespace game
