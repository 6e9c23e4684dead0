#pragma once

#include "engine/stage/contacts/Collider.h"
#include "engine/ui/controls/DragItem.h"
#include "engine/ui/widgets/Label.h"
#include "features/legion/war/LegionWarData.h"
#include "ui/common/textures/ZVIconMaskHelper.h"

namespace game {

class ZVLegionWarFinalController;

/// A position on a battle field. Its parent has the tween that moves it onto the screen.
class FinalPlayerItem : public DragItem {
    DESCRIBE(FinalPlayerItem, DragItem)
public:
    Ref<SceneObject> Empty;
    Ref<SceneObject> Filled;
    Ref<SceneObject> Dead;
    /// Optional: the button to take this position.
    Ref<SceneObject> Replace;
    /// These two show a taken position openly or hidden. Both are optional.
    Ref<SceneObject> Watch;
    Ref<SceneObject> Mysterious;
    Ref<ZVIconMaskHelper> Icon;
    Ref<Label> Name;
    Ref<Label> LadderRank;
    int32_t CellPosition = 0;
    /// Shared with the manager's data node.
    std::shared_ptr<FinalPlayerData> ItemData = std::make_shared<FinalPlayerData>();
    Ref<ZVLegionWarFinalController> screen;

    void SetData(std::shared_ptr<FinalPlayerData> Data);
    void SetMysterious(bool IsMysterious);
    void SetReplaceButton(bool CanReplace);
    /// Moves the position off the screen, until StartBootFlash is called.
    void Park();
    void StartBootFlash();

    void OnReplaceClick();
    void Join();
    /// Takes the position from another player, which requires a better ladder rank.
    void ReplacePerson();

protected:
    void StartDragging() override;
    void OnDragDropStart() override;
    void OnDragDropRelease(SceneObject* surface) override;

private:
    void TakeTheField(PlayerLegionWarData& Data);
    void SetAbove(bool yes);
};

/// Finds the position on which the leader has dropped a member.
class FinalPlayerItemManager : public Component {
    DESCRIBE(FinalPlayerItemManager, Component)
public:
    std::vector<Ref<BoxCollider>> ColliderList;

    void ChangePosition(FinalPlayerItem& source);
};

}  // namespace game
