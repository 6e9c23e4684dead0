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

/// Shows the health of an alliance dungeon's boss. Its data path must be that of the dungeon's NPCs. If the boss is
/// already dead when the player arrives, offers to leave the dungeon. In layouts, its name is AllianceCopyBossBlood.
class AllianceCopyBossBlood : public DataLookup {
    DESCRIBE(AllianceCopyBossBlood, DataLookup)
public:
    Ref<ProgressBar> m_UIBloodBar;
    Ref<Label> m_HpLabel;
    Ref<DynamicUISprite> IconSprite;
    /// Shows the damage since the last update.
    Ref<FloatingUIManager> m_FloatingUIManager;

    void OnLookupUpdate(const std::string& dataID, const Value& value) override;
    void OnCreated() override;
    void OnEnabled() override;

private:
    void OnHideLoadingFinished(const HideLoadingFinishedEvent& event);

    /// 0 until the first update.
    int64_t m_LastHp = 0;
    bool m_IsNoHp = false;
};

}  // namespace game
