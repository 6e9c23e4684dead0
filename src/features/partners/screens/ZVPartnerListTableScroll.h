#pragma once

#include "features/partners/ZVPartnerData.h"
#include "ui/framework/lists/DynamicTableScroll.h"

namespace engine {
class Label;
class ProgressBar;
class Sprite;
class TextureWidget;
}  // namespace engine

namespace game {

class ZVIconMaskHelper;
class ZVPartnerStarController;
struct OnPartnerSelect;

/// A partner in the hub's list: its level and stars or, if it isn't owned, the collected shards.
class ZVPartnerListCellController : public DynamicCellController<PartnerPtr> {
    DESCRIBE(ZVPartnerListCellController, DynamicCellController<PartnerPtr>)
public:
    Ref<ZVIconMaskHelper> MaskHelper;
    Ref<TextureWidget> IconTex;
    /// The two layers of the quality frame.
    Ref<Sprite> TopSprite;
    Ref<Sprite> BottomSprite;
    /// The element's sprite, behind the level.
    Ref<Sprite> LevelSprite;
    Ref<Label> LevelLabel;
    Ref<ZVPartnerStarController> StarController;
    /// Shown if there are enough shards to summon the partner.
    Ref<Label> CallLabel;
    Ref<ProgressBar> ShardSlider;
    Ref<Label> ShardLabel;
    Ref<Sprite> SelectSprite;

    void Fill(const PartnerPtr& partner) override;
    void Clean() override;
    /// Marks the cell if its partner has this stat id.
    void ShowSelection(int32_t statId);
    void OnBtnClick();

    void OnCreated() override;

private:
    void OnSelected(const OnPartnerSelect& event);

    PartnerPtr partnerData;
};

class ZVPartnerListRowController : public DynamicRowController<ZVPartnerListCellController> {
    DESCRIBE(ZVPartnerListRowController, DynamicRowController<ZVPartnerListCellController>)
};

class ZVPartnerListTableScroll : public DynamicTableScroll<ZVPartnerListRowController> {
    DESCRIBE(ZVPartnerListTableScroll, DynamicTableScroll<ZVPartnerListRowController>)
public:
    /// Stored for cells that are filled later, so that the mark stays on the right partner when the list scrolls.
    int32_t selectedStatId = 0;

protected:
    void OnFilled(Cell& cell, const PartnerPtr&) override { cell.ShowSelection(selectedStatId); }
};

}  // namespace game
