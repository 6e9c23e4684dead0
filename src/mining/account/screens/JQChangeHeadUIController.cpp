/*
 * Lets the player pick an avatar. A tap on an item reports its number to Mark, which stores it and
 * redraws all items. The OK button hands the matching photo id to JQHeadDataManager and closes the
 * dialog; without a selection it does nothing.
 */
#include "mining/account/screens/JQChangeHeadUIController.h"

#include "engine/base/Describe.h"
#include "features/common/PhotoDataApi.h"
#include "mining/MineUtil.h"
#include "mining/account/JQHeadDataManager.h"
#include "ui/common/util/ZVUIUtil.h"

namespace game {

DESCRIBE_MEMBERS(JQHeadIconItem, m_Border, m_Icon, m_BG, OnItemClick)
DESCRIBE_MEMBERS(JQChangeHeadUIController, m_AllItems, OnOkButtonClick)

constexpr char kPlainBorder[] = "36040f";
constexpr char kTappedBorder[] = "3ae449";
constexpr char kCurrentBorder[] = "46abff";

// Keeps the data, because OnItemClick later reads the avatar's number from it.
void JQHeadIconItem::UpdateItem(const JQHeadIconData& data) {
    m_ItemData = data;
    m_Border->SetColour(ZVUIUtil::HexToColor(data.BorderColor));
    m_Icon->SetSpriteName(data.IconName);
    m_BG->SetColour(ZVUIUtil::HexToColor(data.BGColor));
}

Task JQChangeHeadUIController::OnAddToStack() {
    for (const auto& item : m_AllItems) item->onClick = {this, &JQChangeHeadUIController::Mark};
    Mark(0);
    co_await Super::OnAddToStack();
}

// Zero clears the selection, since n starts at 1. The sprite names are compared rather than the
// ids: PhotoDataDic returns the first avatar for an unknown id, so that one is then outlined as
// the current one.
void JQChangeHeadUIController::Mark(int32_t number) {
    _ClickedIcon = number;
    const std::string current = PhotoDataApi::PhotoDataDic(MineUtil::Read<int32_t>("player.photo"));
    for (int32_t n = 1; n <= std::ssize(m_AllItems); ++n) {
        const std::string icon = PhotoDataApi::PhotoDataDic(PhotoDataApi::kPhotoBase + n);
        const char* untapped = icon == current ? kCurrentBorder : kPlainBorder;
        m_AllItems[n - 1]->UpdateItem({
            .BorderColor = n == number ? kTappedBorder : untapped,
            .IconName = icon,
            .Num = n,
            .BGColor = n == 2 || n == 8 ? "cf919c" : "0b65bc",
        });
    }
}

void JQChangeHeadUIController::OnOkButtonClick() {
    if (_ClickedIcon == 0) return;
    // Number 3, for example, becomes 86600 + 3 = 86603.
    JQHeadDataManager::Instance().changeHeadUI(PhotoDataApi::kPhotoBase + _ClickedIcon);
    Close();
}

}  // namespace game
