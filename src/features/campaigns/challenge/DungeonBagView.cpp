/*
 * Collects the rewards of a challenge level from the player data and lays them out as a grid of
 * item widgets. The model reads the data and calls its SetItems delegate; the view registers
 * SetData there when it is created, so a list that is published earlier doesn't reach it.
 */
#include "features/campaigns/challenge/DungeonBagView.h"

#include "core/json/Dot.h"
#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "engine/base/maths/Maths.h"
#include "engine/base/text/Format.h"
#include "engine/scene/SceneObject.h"
#include "features/campaigns/challenge/ChallengeDungeonMap.h"
#include "features/common/items/UIShowItem.h"
#include "gamedata/PlayerData.h"
#include "ui/common/util/ZVUIUtil.h"

#include <algorithm>
#include <string>

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(DungeonBagView, templateItem, emptyHint, _behindWidth, _behindHeight, _colNum, OnClickBack)

DungeonBagModel& DungeonBagModel::GetInstance() {
    static Global<DungeonBagModel> instance;
    return *instance;
}

void DungeonBagModel::SetBagItemData(int32_t level) {
    const std::string path = Format("{0}.{1}.campaigns", ChallengeDungeonMap::kChaptersPath, level);
    std::vector<ShowItemData> items;
    for (const auto& [id, node] : Dot::Object(path, GetPlayerData())) {
        // A campaign can hold several rewards. Each becomes an item of its own, and equal ones
        // aren't merged.
        for (const Value& reward : Dot::Array("reward", node)) items.emplace_back().SetData(reward);
    }
    SetItems(items);
}

void DungeonBagView::OnCreated() {
    DungeonBagModel::GetInstance().SetItems.Add(this, &DungeonBagView::SetData);
}

void DungeonBagView::SetData(const std::vector<ShowItemData>& itemDatas) {
    ZVUIUtil::SetNumTemplate(*templateItem, listItem, int(itemDatas.size()), 0, true);
    const Vec3 first = templateItem->GetSceneObject().GetLocalPosition();
    // The column count is a divisor below, so it must not be 0. With 5 columns and steps of 222
    // and 230, item 7 is in column 2 of row 1, at (444, -230) from the template.
    const int columns = std::max(_colNum, 1);
    for (int i = 0; i < std::ssize(itemDatas); ++i) {
        listItem[i]->GetSceneObject().SetLocalPosition(
            first + Vec3(i % columns * _behindWidth, -(i / columns) * _behindHeight, 0));
        listItem[i]->SetItemData(itemDatas[i]);
    }
    emptyHint->SetActive(itemDatas.empty());
}

void DungeonBagView::OnClickBack() {
    GetSceneObject().SetActive(false);
}

}  // namespace game
