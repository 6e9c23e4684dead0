#pragma once

#include "engine/base/Value.h"
#include "engine/scene/Component.h"
#include "playerdata/widgets/ColorLibEntry.h"

#include <deque>

namespace engine {
class Label;
}

namespace game {

/// One purchase of gold: diamonds spent, gold gained, and the multiplier if it was a lucky one.
class ResultItem : public Component {
    DESCRIBE(ResultItem, Component)
public:
    Ref<Label> m_BlueNum;
    Ref<Label> m_GoldNum;
    Ref<Label> m_CritNum;
    Ref<Label> m_CritText;
    Ref<SceneObject> m_Crit;
    /// The keys of the three values in a result.
    std::string m_BlueKey;
    std::string m_GoldKey;
    std::string m_CritKey;
    /// By multiplier.
    std::vector<ColorLibEntry> ColorLib;

    void SetData(const Table& data);
    void SetCritColor(int32_t crit);
    /// Shows sample values, to try a template out.
    void setId(int32_t Id);
};

/// The last few purchases, the newest first.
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
    /// Names the next row. It counts down, so that a grid sorted by name puts new rows first.
    int32_t index = 100000;
    std::deque<Ref<ResultItem>> results;
};

}  // namespace game
