#pragma once

#include "playerdata/widgets/DataLookup.h"

namespace engine {
class Label;
class ProgressBar;
}  // namespace engine

namespace game {

class DynamicUISprite;
class FloatingUIManager;
struct HideLoadingFinishedEvent;

/// The health of an alliance dungeon's boss, bound to the table of the dungeon's NPCs. When a player arrives after the
/// boss has fallen, it offers the way out. Layouts use it by its name.
class AllianceCopyBossBlood : public DataLookup {
    DESCRIBE(AllianceCopyBossBlood, DataLookup)
public:
    Ref<ProgressBar> m_UIBloodBar;
    Ref<Label> m_HpLabel;
    Ref<DynamicUISprite> IconSprite;
    /// Floats the damage since the last update.
    Ref<FloatingUIManager> m_FloatingUIManager;

    void OnLookupUpdate(const std::string& dataID, const Value& value) override;
    void OnCreated() override;
    void OnEnabled() override;

private:
    void OnHideLoadingFinished(const HideLoadingFinishedEvent& event);

    /// 0 before the first update.
    int64_t m_LastHp = 0;
    bool m_IsNoHp = false;
};

}  // namespace game
