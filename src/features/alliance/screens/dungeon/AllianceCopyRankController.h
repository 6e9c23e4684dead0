/*
 * Declares the ranking screen, its list and the cells for ranking rows and gift members. Both cell
 * types get shared pointers to their data, which a scroll list hands to Fill; Clean empties a cell
 * again. The ranking screen requests its data in OnAddToStack and starts listening for it in
 * OnFocus, so an override must keep both steps.
 */
#pragma once

#include "features/alliance/AllianceDungeon.h"
#include "features/alliance/AllianceScreen.h"
#include "features/common/ranks/RankIconOrNumber.h"
#include "render/atlas/DynamicUISprite.h"
#include "ui/framework/lists/DynamicGridScroll.h"

namespace game {

using CopyRankPtr = std::shared_ptr<AllianceCopyRankItemData>;

// A row for a hero or for a character: a template id of at least 1 selects the hero's icon and
// profession, otherwise the character's head sprite is used.
class AllianceCopyRankItem : public DynamicCellController<CopyRankPtr> {
    DESCRIBE(AllianceCopyRankItem, DynamicCellController<CopyRankPtr>)
public:
    Ref<RankIconOrNumber> m_UIRank;
    Ref<DynamicUISprite> m_UIIcon;
    Ref<DynamicUISprite> m_UIProfession;
    Ref<Label> m_UIName;
    Ref<Label> m_UIDamage;
    Ref<Label> m_UIDamagePercent;

    void Fill(const CopyRankPtr& row) override;
    // Clears just the texts. The rank and both sprites change with the next Fill, which sets all
    // six widgets.
    void Clean() override { ClearTexts({m_UIName, m_UIDamage, m_UIDamagePercent}); }
};

class AllianceCopyRankScroll : public DynamicGridScroll<AllianceCopyRankItem> {
    DESCRIBE(AllianceCopyRankScroll, DynamicGridScroll<AllianceCopyRankItem>)
};

/// The damage ranking of a dungeon scene. The parameter is an AllianceCopyInfo.
class AllianceCopyRankController : public AllianceScreen {
    DESCRIBE(AllianceCopyRankController, AllianceScreen)
public:
    Ref<Label> SceneTitleLabel;
    Ref<Label> MyRankLabel;
    Ref<AllianceCopyRankScroll> Scroll;

    Task OnAddToStack() override;
    void OnFocus() override;

private:
    // Runs when the ranking's data changes and replaces the whole list.
    void ShowRanking();
};

using CopyGiftPtr = std::shared_ptr<AllianceCopyGiftMember>;

/// A member of the dungeon's gift list.
class AllianceCopyGiftAllocationMemberCellController : public DynamicCellController<CopyGiftPtr> {
    DESCRIBE(AllianceCopyGiftAllocationMemberCellController, DynamicCellController<CopyGiftPtr>)
public:
    Ref<Label> RankLabel;
    Ref<Label> MemberLabel;
    Ref<Label> DamagePercentLabel;
    Ref<Label> DamageTotalLabel;
    // For administrators, on members who have a gift. AllocationGo is its counterpart on members
    // without one.
    Ref<SceneObject> CancelAllocationGo;
    Ref<SceneObject> AllocationGo;
    /// Shows members without administrative rights who gets a gift.
    Ref<SceneObject> AddOneGo;

    void Fill(const CopyGiftPtr& member) override;
    void Clean() override;
};

class AllianceCopyGiftAllocationDynamicScoll
    : public DynamicGridScroll<AllianceCopyGiftAllocationMemberCellController> {
    DESCRIBE(AllianceCopyGiftAllocationDynamicScoll, DynamicGridScroll<AllianceCopyGiftAllocationMemberCellController>)
};

}  // namespace game
