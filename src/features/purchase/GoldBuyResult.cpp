/*
 * Keeps a short list of purchase results, with one row for each. AddItem copies the template,
 * fills the row through SetData, puts it in front and removes the oldest row beyond the limit.
 */
#include "features/purchase/GoldBuyResult.h"

#include "core/json/Dot.h"
#include "engine/base/Describe.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/placement/Grid.h"
#include "engine/ui/widgets/Label.h"
#include "shell/util/objects/GameUtils.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(ResultItem, m_BlueNum, m_GoldNum, m_CritNum, m_CritText, m_Crit, m_BlueKey, m_GoldKey, m_CritKey,
                 ColorLib, setId)
DESCRIBE_MEMBERS(GoldBuyResult, grid, tmplate)

void ResultItem::SetData(const Table& data) {
    m_BlueNum->SetText(Dot::String(m_BlueKey, data, ""));
    m_GoldNum->SetText(Dot::String(m_GoldKey, data, ""));
    m_CritNum->SetText(Dot::String(m_CritKey, data, ""));
    const int32_t crit = Dot::Integer(m_CritKey, data, 0);
    // A missing multiplier reads as 0 and, like 1, hides the bonus; from 2 on it is shown.
    m_Crit->SetActive(crit >= 2);
    if (crit >= 2) SetCritColor(crit);
}

void ResultItem::SetCritColor(int32_t crit) {
    const Colour* found = ColorLibEntry::Find(ColorLib, ToText(crit));
    // A multiplier without an entry in ColorLib gets a transparent colour, so its texts can't be
    // seen.
    const Colour colour = found ? *found : Colour::clear;
    m_CritNum->SetColour(colour);
    m_CritText->SetColour(colour);
}

void ResultItem::setId(int32_t) {
    SetData({{"gold", "111"}, {"blue", "111"}, {"crit", "3"}});
}

void GoldBuyResult::AddItem(const Table& data) {
    // The first row is named "100000", the next "99999".
    ResultItem& row = GameUtils::InstantiateEx(*tmplate, grid.Get(), ToText(index--));
    row.SetData(data);
    row.GetSceneObject().SetSiblingIndex(0);
    results.push_front(&row);
    // The sixth result removes the first. Its object is destroyed before pop_back drops the
    // reference to it.
    if (results.size() > MAXHISTORY) {
        Destroy(&results.back()->GetSceneObject());
        results.pop_back();
    }
    if (auto* layout = grid->Get<Grid>()) layout->Reposition();
}

void GoldBuyResult::Clear() {
    for (const auto& row : std::exchange(results, {})) Destroy(&row->GetSceneObject());
}

}  // namespace game
