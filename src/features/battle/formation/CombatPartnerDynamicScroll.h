#pragma once

#include "features/partners/ZVPartnerData.h"
#include "ui/framework/lists/DynamicGridScroll.h"

namespace engine {
class DragScrollView;
class Label;
class Sprite;
}  // namespace engine

namespace game {

class ZVIconMaskHelper;

/// A partner who can be dragged into the formation. Every drag that starts on a cell moves the partner, so the list is
/// scrolled by dragging next to the cells.
class CombatPartnerCellController : public DynamicCellController<PartnerPtr> {
    DESCRIBE(CombatPartnerCellController, DynamicCellController<PartnerPtr>)
public:
    Ref<ZVIconMaskHelper> HeadTexture;
    Ref<Label> LevelLabel;
    Ref<Sprite> PropertyBG;
    /// If its first child is a sprite, it gets the same image.
    Ref<Sprite> QualityBorder;
    std::vector<Ref<Sprite>> StarList;
    Ref<SceneObject> SelectLightFX;
    Ref<Label> NameLabel;
    PartnerPtr ItemData;
    /// Optional.
    Ref<DragScrollView> dragScrollView;

    QZ::Action<CombatPartnerCellController&> onDragStartFunc;
    QZ::Action<> onDragFunc;
    QZ::Action<> onDragEndFunc;

    void SetItemDragStartActionNew(const QZ::Action<CombatPartnerCellController&>& callback) {
        onDragStartFunc = callback;
    }
    void SetItemDragAcionNew(const QZ::Action<>& callback) { onDragFunc = callback; }
    void SetItemDragEndActionNew(const QZ::Action<>& callback) { onDragEndFunc = callback; }

    void Fill(const PartnerPtr& partner) override;
    void Clean() override {}
    /// Shows the hero's initial number of stars.
    void SetStarNum();
    /// Highlights the cell while its partner is being dragged.
    void SetSelected(bool isSelect);

    void OnDragStart() override;
    void OnDrag(Vec2) override { onDragFunc(); }
    void OnDragEnd() override;

private:
    bool isDragingByIcon = false;
};

class CombatPartnerDynamicScroll : public DynamicGridScroll<CombatPartnerCellController> {
    DESCRIBE(CombatPartnerDynamicScroll, DynamicGridScroll<CombatPartnerCellController>)
public:
    // These callbacks are passed to each cell when it is filled.
    void SetItemDragStartAction(const QZ::Action<CombatPartnerCellController&>& callback) {
        onDragStartFunc = callback;
    }
    void SetItemDragAction(const QZ::Action<>& callback) { onDragFunc = callback; }
    void SetItemDragEndAction(const QZ::Action<>& callback) { onDragEndFunc = callback; }

protected:
    void OnFilled(CombatPartnerCellController& cell, const PartnerPtr& partner) override;

private:
    QZ::Action<CombatPartnerCellController&> onDragStartFunc;
    QZ::Action<> onDragFunc;
    QZ::Action<> onDragEndFunc;
};

}  // namespace game
