/*
 * Lays out a scrolling list of teams: UIRecommendLogic refers to the scroll, which ties its cell
 * type to the general grid. A cell stores the data it is given and draws nothing from it.
 */
#pragma once

#include "engine/base/Value.h"
#include "ui/framework/lists/DynamicGridScroll.h"

#include <optional>

namespace engine {
class TextWidget;
}

namespace game {

// The list of recommended teams. The server defines no content for it yet, so its cells show nothing.

struct UIRecommendScrollItemData {
    int32_t id = 0;
};

class UIRecommendScrollItem : public DynamicCellController<UIRecommendScrollItemData> {
    DESCRIBE(UIRecommendScrollItem, DynamicCellController<UIRecommendScrollItemData>)
public:
    Ref<TextWidget> m_NameLabel;
    Ref<TextWidget> m_DescLabel;
    std::vector<Ref<SceneObject>> m_HeroItems;
    // Empty before the first Fill and after Clean, which tells an unused cell from one whose data
    // has the id 0.
    std::optional<UIRecommendScrollItemData> Data;

    // Keeps a copy, so the cell does not depend on how long the caller's data lives.
    void Fill(const UIRecommendScrollItemData& data) override { Data = data; }
    void Clean() override { Data.reset(); }
    void UpdateUI() {}
    // Gives an empty value whether or not the cell is filled.
    Value GenerateTeamViewData() const { return {}; }
    void OnShowTeamClick() {}
};

class UIRecommendScroll : public DynamicGridScroll<UIRecommendScrollItem> {
    DESCRIBE(UIRecommendScroll, DynamicGridScroll<UIRecommendScrollItem>)
};

class UIRecommendLogic : public Component {
    DESCRIBE(UIRecommendLogic, Component)
public:
    Ref<UIRecommendScroll> m_UIRecommendScroll;

    void UpdateUI() {}
};

}  // namespace game
