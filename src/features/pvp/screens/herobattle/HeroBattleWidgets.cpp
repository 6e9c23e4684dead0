/*
 * Fills the small widgets that the hero battle screens share. Each SetData copies values from the
 * battle data into labels and sprites, and HeroMarks turns a hero's type, grade and quality into
 * sprite names and colours. Lists of varying length are first brought to size with ShowCopies and
 * then filled by index. The widgets keep little state; a tap on a free hero is passed on as an
 * event with the stored model name.
 */
#include "features/pvp/screens/herobattle/HeroBattleWidgets.h"

#include "content/texts/Localizer.h"
#include "engine/base/Describe.h"
#include "engine/scene/SetShown.h"
#include "engine/ui/controls/ProgressBar.h"
#include "engine/ui/widgets/Label.h"
#include "engine/ui/widgets/Sprite.h"
#include "features/common/items/UIShowItem.h"
#include "features/pvp/herobattle/ZVHeroBattleEvent.h"
#include "ui/common/progress/GetShare.h"
#include "ui/common/textures/ZVIconMaskHelper.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(HBUseHeroItem, choiceGO, noChoiceGO, fyLabel, typeSpt, ssrSpt, qualitySpt, iconHelp)
DESCRIBE_MEMBERS(HBForbidHeroItem, typeSpt, iconHelp)
DESCRIBE_MEMBERS(HBLimitFreeItem, typeSpt, dynamicSpt, OnLimitFreeClick)
DESCRIBE_MEMBERS(HBAwardItem, listShowItem, recordLabel)
DESCRIBE_MEMBERS(HeroBattleStanding, victoryProgress, victoryLabel, starLabel, listTimesIconSpt, listCloseSpt)
DESCRIBE_MEMBERS(HeroBattlePanel, OnBackClick)
DESCRIBE_MEMBERS(ZVHeroBattleInfoView)
DESCRIBE_MEMBERS(ZVHeroBattleAwardView, listAwardItem)
DESCRIBE_MEMBERS(ZVHeroBattleSuitInfoView, follow, contentLabel, suitSpt)

std::string HeroMarks::GetTypeSptName(eRoleAttr type) {
    switch (type) {
        case eRoleAttr::Feng: return "Ty_Partner_Star_Feng";
        case eRoleAttr::Shui: return "Ty_Partner_Star_Shui";
        case eRoleAttr::Huo: return "Ty_Partner_Star_Huo";
        default: return "";
    }
}

void HeroMarks::SetType(Sprite& sprite, eRoleAttr type) {
    sprite.SetSpriteName(GetTypeSptName(type));
}

void HeroMarks::SetSSR(Sprite& sprite, int32_t grade) {
    // Indexed by grade. Grades 0 and 1 share the N mark, and 4 is SSR. A grade outside 0 to 4
    // leaves the sprite as it was.
    static constexpr const char* kNames[] = {"Ty_Strive_Icon_N", "Ty_Strive_Icon_N", "Ty_Strive_Icon_R",
                                             "Ty_Strive_Icon_SR", "Ty_Strive_Icon_SSR"};
    if (grade >= 0 && grade < std::ssize(kNames)) sprite.SetSpriteName(kNames[grade]);
}

void HeroMarks::SetQuality(Sprite& ring, int32_t quality) {
    // Indexed by quality from 0 to 5. Any other value leaves the ring's colour unchanged.
    static constexpr const char* kColours[] = {"0xffffffff", "0x84d05cff", "0x7fdeffff",
                                               "0xc74cf4ff", "0xffdd20ff", "0xa3213cff"};
    if (quality >= 0 && quality < std::ssize(kColours))
        ring.SetColour(ZVUIUtil::GetColorByHexadecimal(kColours[quality]));
}

void HBUseHeroItem::SetData(const HeroCell& cell) {
    // A null cell is a pick not yet made. The two objects are switched before the early return, so
    // that an empty slot shows its own look.
    choiceGO->SetActive(cell != nullptr);
    noChoiceGO->SetActive(!cell);
    if (!cell) return;
    iconHelp->SetTextureName(cell->iconName);
    fyLabel->SetText(cell->choiceSpend);
    HeroMarks::SetType(*typeSpt, cell->type);
    HeroMarks::SetQuality(*qualitySpt, cell->quality);
    HeroMarks::SetSSR(*ssrSpt, cell->ssrType);
}

void HBForbidHeroItem::SetData(const HeroCell& cell) {
    SetShown(typeSpt, cell != nullptr);
    if (!cell) return;
    HeroMarks::SetType(*typeSpt, cell->type);
    SetShown(iconHelp, true);
    iconHelp->SetTextureName(cell->iconName);
}

void HBLimitFreeItem::SetData(const HeroCell& cell) {
    if (!cell) return;
    // Kept for OnLimitFreeClick, which sends this name with the event.
    modelName = cell->modelName;
    dynamicSpt->SetSpriteName(cell->iconName);
    HeroMarks::SetType(*typeSpt, cell->type);
}

void HBLimitFreeItem::OnLimitFreeClick() {
    ZVHeroBattleEvent::Get().ClickLimitFree(modelName);
}

void HeroBattleStanding::SetData(const HeroBattleMatchData& data) {
    victoryProgress->SetValue(GetShare(data.victoryNum, data.victoryMax));
    victoryLabel->SetText(Format("{0}/{1}", data.victoryNum, data.victoryMax));
    starLabel->SetText(data.victoryNum);
    ShowFirst(listCloseSpt, data.defeatNum);
    // Every icon is coloured each time, so marks from an earlier run don't stay. With 1 defeat and
    // three icons, the first gets the disabled colour and the other two the normal one.
    for (int i = 0; i < std::ssize(listTimesIconSpt); ++i)
        listTimesIconSpt[i]->SetColour(i < data.defeatNum ? ZVUIUtil::DisenableColor : ZVUIUtil::NormalColor);
}

void ZVHeroBattleAwardView::SetData(const std::vector<HeroBattleLevelReward>& rewards) {
    // Makes sure that there is an entry for each reward before the loop indexes them. The list
    // must already hold one entry to copy.
    ShowCopies(listAwardItem, rewards.size());
    for (size_t i = 0; i < rewards.size(); ++i) {
        // The reward's id serves as the number of wins in the text.
        listAwardItem[i]->recordLabel->SetText(Localizer::Format("ID_HEROBATTLE_WINS", rewards[i].id));
        UIShowItem::Fill(listAwardItem[i]->listShowItem, rewards[i].listShowItemData);
    }
}

void ZVHeroBattleSuitInfoView::SetData(const std::string& spriteName, const std::string& text) {
    suitSpt->SetSpriteName(spriteName);
    contentLabel->SetText(text);
}

}  // namespace game
