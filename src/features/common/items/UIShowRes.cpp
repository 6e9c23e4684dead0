/*
 * Keeps a copy of the currency data and shows its amount and icon; both widgets must be set, as
 * neither is checked.
 */
#include "features/common/items/UIShowRes.h"

#include "engine/base/Describe.h"
#include "engine/ui/widgets/Label.h"
#include "engine/ui/widgets/Sprite.h"
#include "gamedata/templates/economy/BalanceResourceUtil.h"

namespace game {

DESCRIBE_MEMBERS(UIShowRes, m_ResIcon, m_ResLabel)

void UIShowRes::SetData(const ShowResData& data) {
    m_Data = data;
    m_ResLabel->SetText(data.count);
    m_ResIcon->SetSpriteName(BalanceResourceUtil::GetResIcon(data.id));
}

}  // namespace game
