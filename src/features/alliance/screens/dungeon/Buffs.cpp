/*
 * Displays alliance dungeon buffs, singly or as a list that follows a data path. Each update of
 * the list destroys the old rows, copies the template for every valid id, and then fits the
 * background and the view's height to the number of rows.
 */
#include "features/alliance/screens/dungeon/Buffs.h"

#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "features/alliance/data/AllianceConfig.h"
#include "shell/util/objects/GameUtils.h"
#include "ui/common/util/Copies.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(BuffItem, Icon, Desc)
DESCRIBE_MEMBERS(AllianceCopyBuffDataLookup, BG, View, Template)

static constexpr int kRowsInView = 5;

void BuffItem::Fill(int32_t buffId) {
    // Set before the lookup, so Id returns the requested id even if the buff is unknown.
    id = buffId;
    const AllianceCopyBuffConfig* buff = AllianceConfig::GetBuff(buffId);
    if (!buff) return Debug::LogError("buff = null id={0}", buffId);
    Icon->SetSpriteName(buff->Icon);
    if (Desc) Desc->SetText(buff->Desc);
}

void AllianceCopyBuffDataLookup::OnLookupUpdate(const std::string&, const Value& value) {
    DestroyAll(items);
    const auto* ids = value.As<List>();
    // A value that isn't a list yields no rows, which hides the background.
    for (size_t i = 0; ids && i < ids->Size(); ++i) {
        const int32_t id = ParseInt32((*ids)[i].ToText()).value_or(0);
        if (id < 1) {
            Debug::LogError("buff id<=0");
            continue;
        }
        BuffItem& item = GameUtils::InstantiateEx(*Template, Template->GetSceneObject().GetParent(), ToText(i));
        item.Fill(id);
        items.push_back(&item.GetSceneObject());
    }
    BG->SetActive(!items.empty());
    const int rowHeight = Template->GetSceneObject().Get<LayoutBox>()->height;
    // With rows 40 high, 3 buffs give 120, and 7 give 200.
    View->height = std::min(static_cast<int>(items.size()), kRowsInView) * rowHeight;
}

}  // namespace game
