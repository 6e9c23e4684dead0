#pragma once

#include "engine/base/Value.h"
#include "engine/scene/Component.h"
#include "playerdata/widgets/ColorLibEntry.h"

#include <deque>

namespace engine {
class Label;
}

namespace game {

/// The result of one purchase of gold: the price in diamonds, the amount of gold, and the multiplier if there was a
/// bonus.
class ResultItem : public Component {
    DESCRIBE(ResultItem, Component)
public:
    Ref<Label> m_BlueNum;
    Ref<Label> m_GoldNum;
    Ref<Label> m_CritNum;
    Ref<Label> m_CritText;
    Ref<SceneObject> m_Crit;
    /// The names of the three values in a result.
    std::string m_BlueKey;
    std::string m_GoldKey;
    std::string m_CritKey;
    /// The colours of the multipliers.
    std::vector<ColorLibEntry> ColorLib;

    void SetData(const Table& data);
    void SetCritColor(int32_t crit);
    /// For testing templates: shows sample values.
    void setId(int32_t Id);
};

/// The last purchases, newest first.
class GoldBuyResult : public Component {
    DESCRIBE(GoldBuyResult, Component)
public:
    static constexpr size_t MAXHISTORY = 5;

    Ref<SceneObject> grid;
    Ref<ResultItem> tmplate;

    void AddItem(const Table& data);
    void Clear();
    const std::deque<Ref<ResultItem>>& Results() const { return results; }

private:
    /// The name of the next row. Decreases, so that new rows come first in a grid that is sorted by name.
    int32_t index = 100000;
    std::deque<Ref<ResultItem>> results;
};

}  // namespace game
