/*
 * Displays one member of another player's team. Fill keeps a copy of the data and translates its
 * attribute and quality into sprite names through the lookups shared with other screens, then
 * passes the star count to SetStarNum.
 */
#include "features/battle/formation/FormationPartnerItem.h"

#include "engine/base/Describe.h"
#include "engine/scene/SetShown.h"
#include "engine/ui/placement/Grid.h"
#include "engine/ui/widgets/Label.h"
#include "features/partners/UIBuddyShowItem.h"
#include "playerdata/widgets/items/UIItemLvlDataLookup.h"
#include "render/atlas/DynamicUISprite.h"

namespace game {

DESCRIBE_MEMBERS(FormationPartnerItem, LevelLabel, LevelAttrBGSprite, AttrBGSprite, QualityBorderSprite, IconSprite,
                 StarList, StarUIGrid)

void FormationPartnerItem::Fill(const OtherPlayerPartnerData& data) {
    PartnerData = data;
    LevelLabel->SetText(data.Level);
    LevelAttrBGSprite->SetSpriteName(UIBuddyShowItem::AttrToLevelBG(data.Attr));
    AttrBGSprite->SetSpriteName(UIBuddyShowItem::AttrToLogo(data.Attr));
    // The lookup takes the level as text, so a quality level of 3 is passed as "3".
    QualityBorderSprite->SetSpriteName(UIItemLvlDataLookup::LvlToStr(ToText(data.QualityLevel)));
    IconSprite->SetSpriteName(data.Icon);
    SetStarNum(data.Star);
}

void FormationPartnerItem::SetStarNum(int32_t star) {
    ShowFirst(StarList, star);
}

}  // namespace game
