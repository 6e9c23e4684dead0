/*
 * Fills one row of the wing list from a wing's data and blanks it again. ShowUI derives the frame
 * colour, the state label and UnGotObject from ownership and the equip state. ClearState empties
 * the labels and hides both marker objects, but leaves Data, the icon and the frame as they were.
 */
#include "features/equipment/wings/WingItem.h"

#include "content/texts/Localizer.h"
#include "engine/base/Describe.h"
#include "gamedata/templates/constants/GameColorValue.h"
#include "playerdata/wings/WingList.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(WingItem, NameLabel, LevelLabel, StateLabel, FrameSprite, Icon, SelectedObject, UnGotObject,
                 UnGotColor, OnItemClick)

void WingItem::ShowUI(const WingPtr& data) {
    Data = data;
    NameLabel->SetText(data->Name());
    // "ID_LEVEL" with a colon would read "Lv.:3".
    LevelLabel->SetText(Localizer::Format("ID_LEVEL_FORMAT", data->Level));
    Icon->SetSpriteName(data->Icon());
    UnGotObject->SetActive(!data->IsOwned());
    FrameSprite->SetColour(data->IsOwned() ? GameColorValue::Write_Color : UnGotColor);

    // Only counts for an owned wing. If it isn't worn, the empty text overwrites what a reused row
    // showed before.
    const bool isWorn = data->State == WingEquipState::HaveEquip;
    if (data->IsOwned()) {
        StateLabel->SetText(isWorn ? Localizer::GetString("ID_HAVE_EQUIP") : "");
        StateLabel->SetColour(isWorn ? GameColorValue::Green_Color : GameColorValue::Write_Color);
    } else {
        StateLabel->SetText(Localizer::GetString("ID_NOT_GOT"));
        StateLabel->SetColour(GameColorValue::Red_Color);
    }
}

void WingItem::ClearState() {
    for (const auto& label : {NameLabel, LevelLabel, StateLabel}) label->SetText("");
    SelectedObject->SetActive(false);
    UnGotObject->SetActive(false);
}

}  // namespace game
