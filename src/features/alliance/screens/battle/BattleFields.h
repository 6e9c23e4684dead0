#pragma once

#include "engine/ui/controls/DragItem.h"
#include "engine/ui/widgets/Sprite.h"
#include "features/alliance/AllianceRaceBattle.h"
#include "features/alliance/AllianceScreen.h"
#include "render/atlas/DynamicUISprite.h"

namespace game {

/// A position on a battle field. While moves are allowed, the member can be dragged to another position.
class AllianceResultItem : public DragItem {
    DESCRIBE(AllianceResultItem, DragItem)
public:
    Ref<Label> NameLabel;
    Ref<Label> LevelLabel;
    Ref<Label> PowerLabel;
    Ref<DynamicUISprite> HeadImage;
    /// Highlights the local player.
    Ref<SceneObject> SelectFrame;

    /// The member is null for an empty position.
    void Fill(const std::string& fieldKey, int32_t position, const AllianceBattleMember* member);
    void SetMovable(bool value);

protected:
    void StartDragging() override;
    void OnDragDropStart() override;
    void OnDragDropRelease(SceneObject* surface) override;

private:
    void Raise(int depthSteps);

    BattlePosition place;
    bool isMovable = false;
};

/// One field with its five positions.
class AllianceResultCellController : public Component {
    DESCRIBE(AllianceResultCellController, Component)
public:
    Ref<Label> FieldNameLabel;
    Ref<Label> ScoreLabel;
    Ref<Sprite> StateImage;
    std::vector<Ref<AllianceResultItem>> ItemTList;
    /// Darkens the field when its battle has been decided.
    Ref<SceneObject> BlackMask;

    void Render(const std::string& key, const AllianceBattleMembers::AllianceField& field);
};

/// The six fields of the race battle.
class AllianceResultCellManager : public Component {
    DESCRIBE(AllianceResultCellManager, Component)
public:
    /// In the order of GameStringValue::FieldOrderNameList.
    std::vector<Ref<AllianceResultCellController>> CellControllers;

    /// Fields without data are drawn empty.
    void Render(AllianceBattleMembers& fields);
    void SetMovable(bool value);
};

}  // namespace game
