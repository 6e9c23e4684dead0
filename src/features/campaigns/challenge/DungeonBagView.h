#pragma once

#include "core/Names.h"
#include "engine/base/Delegate.h"
#include "engine/scene/Component.h"
#include "gamedata/ShowItemData.h"

#include <vector>

namespace game {

class UIShowItem;

/// Reads the rewards that the player has found in a challenge level, and passes them to SetItems.
class DungeonBagModel {
public:
    static DungeonBagModel& GetInstance();

    Delegate<void(const std::vector<ShowItemData>&)> SetItems;

    void SetBagItemData(int32_t level);
};

/// A box in the level screen that lists the rewards found so far.
class DungeonBagView : public Component {
    DESCRIBE(DungeonBagView, Component)
public:
    Ref<UIShowItem> templateItem;
    Ref<SceneObject> emptyHint;
    int _behindWidth = 222;
    int _behindHeight = 230;
    int _colNum = 5;

    void SetData(const std::vector<ShowItemData>& itemDatas);
    void OnClickBack();

    void OnCreated() override;

private:
    std::vector<Ref<UIShowItem>> listItem;
};

}  // namespace game
