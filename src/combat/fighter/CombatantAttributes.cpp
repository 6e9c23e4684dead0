/*
 * Merges one set of attributes into another and reports what changed.
 */
#include "combat/fighter/CombatantAttributes.h"

#include "engine/base/maths/Clamp.h"

namespace game {

CombatantAttributes CombatantAttributes::Merge(const CombatantAttributes& from) {
    CombatantAttributes delta;
    for (const auto& [attr, value] : from.m_intAttrs) {
        // A first 0 for an absent attribute still passes, so that it becomes present.
        if (HasIntAttr(attr) && GetIntAttr(attr) == value) continue;
        // Needs the old value, so it precedes SetIntAttr: 100 becoming 70 gives -30.
        delta.SetIntAttr(attr, ClampToInt32(int64_t(value) - GetIntAttr(attr)));
        SetIntAttr(attr, value);
    }
    for (const auto& [attr, flag] : from.m_boolAttrs) {
        if (HasBoolAttr(attr) && GetBoolAttr(attr) == flag) continue;
        delta.SetBoolAttr(attr, flag);
        SetBoolAttr(attr, flag);
    }
    return delta;
}

}  // namespace game
