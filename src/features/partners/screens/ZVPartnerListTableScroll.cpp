/*
 * Fills the cells of the partner list and marks the selected one. A click only raises
 * OnPartnerSelect; the cells listen for it and compare the id with their own partner, so the mark
 * moves without refilling the list. A cell filled after the event gets its mark from the table,
 * which calls ShowSelection with the stored id.
 */
#include "features/partners/screens/ZVPartnerListTableScroll.h"

#include "engine/base/Describe.h"
#include "engine/scene/SetShown.h"
#include "engine/ui/controls/ProgressBar.h"
#include "engine/ui/widgets/Label.h"
#include "engine/ui/widgets/Sprite.h"
#include "engine/ui/widgets/TextureWidget.h"
#include "features/partners/PartnerEvents.h"
#include "features/partners/ZVPartnerConfig.h"
#include "features/partners/ZVPartnerDataManager.h"
#include "features/partners/screens/ZVPartnerStarController.h"
#include "shell/events/EventManager.h"
#include "ui/common/progress/GetShare.h"
#include "ui/common/textures/ZVIconMaskHelper.h"

namespace game {

DESCRIBE_MEMBERS(ZVPartnerListCellController, MaskHelper, IconTex, TopSprite, BottomSprite, LevelSprite, LevelLabel,
                 StarController, CallLabel, ShardSlider, ShardLabel, SelectSprite, OnBtnClick)
DESCRIBE_MEMBERS(ZVPartnerListRowController, cellCtrls)
DESCRIBE_MEMBERS(ZVPartnerListTableScroll)

/// A tint without green, which widgets draw as grey.
static constexpr Colour kNotOwnedTint{1, 0, 1, 0.5f};

void ZVPartnerListCellController::OnCreated() {
    EventManager::AddListener(this, &ZVPartnerListCellController::OnSelected);
}

// Cells are reused, so tint and visibility are set for owned and unowned partners alike; otherwise
// traces of the previous partner would remain. The cell is activated because Clean may have hidden
// it.
void ZVPartnerListCellController::Fill(const PartnerPtr& partner) {
    partnerData = partner;
    GetSceneObject().SetActive(true);
    const HeroInfoTemplate& hero = *partner->HeroInfo;
    const bool isOwned = partner->HeroId > 0;
    const Colour tint = isOwned ? Colour::white : kNotOwnedTint;
    MaskHelper->SetTextureName(hero.icon);
    IconTex->SetColour(tint);
    // The frame follows the partner's UpGradeId rather than the hero template, so it can change
    // for the same hero.
    const int32_t quality = ZVPartnerDataManager::GetPartnerQuality(partner->UpGradeId()).quality;
    for (const Ref<Sprite>& frame : {TopSprite, BottomSprite}) {
        frame->SetSpriteName(ZVPartnerConfig::OUT_LINE_SPRITE_NAME_DIC[quality]);
        frame->SetColour(tint);
    }
    LevelSprite->SetSpriteName(ZVPartnerConfig::LEVEL_SPRITE_NAME_DIC[hero.char_type]);
    LevelLabel->SetText(partner->Level());
    StarController->SetSrarList(partner->Star());

    const int32_t shards = partner->ShardNum();
    ShardSlider->SetValue(GetShare(shards, hero.summon_shard));
    // With 30 shards of 50 needed, this reads "30/50".
    ShardLabel->SetText(Format("{0}/{1}", shards, hero.summon_shard));
    SetShown(LevelSprite, isOwned);
    SetShown(StarController, isOwned);
    SetShown(ShardSlider, !isOwned);
    SetShown(CallLabel, bool(ZVPartnerDataManager::Instance().IsCanSummon(partner->StatId)));
}

void ZVPartnerListCellController::Clean() {
    // Without a partner, the hidden cell matches no later selection and a click raises nothing.
    partnerData = nullptr;
    GetSceneObject().SetActive(false);
}

void ZVPartnerListCellController::ShowSelection(int32_t statId) {
    // An empty cell is never marked, not even for id 0.
    SetShown(SelectSprite, partnerData && partnerData->StatId == statId);
}

void ZVPartnerListCellController::OnSelected(const OnPartnerSelect& event) {
    ShowSelection(event.statId);
}

void ZVPartnerListCellController::OnBtnClick() {
    if (partnerData) EventManager::Raise(OnPartnerSelect{.statId = partnerData->StatId});
}

}  // namespace game
