#pragma once

#include "core/Names.h"
#include "engine/base/Ref.h"
#include "engine/scene/Component.h"
#include "playerdata/widgets/DataLookup.h"
#include "ui/framework/lists/DynamicGridScroll.h"

#include <string>

namespace engine {
class ProgressBar;
class TextWidget;
}  // namespace engine

namespace game {

class FloatingUIManager;

/// The boss's health bar, bound to "world_boss.blood". Each drop floats up from it.
class UIWorldBossBlood : public DataLookup {
    DESCRIBE(UIWorldBossBlood, DataLookup)
public:
    Ref<ProgressBar> m_UIBloodBar;
    Ref<TextWidget> m_HpLabel;
    Ref<FloatingUIManager> m_FloatingUIManager;

    void OnLookupUpdate(const std::string& dataID, const Value& value) override;
    void OnEnabled() override;

private:
    int64_t m_Max = 0;
    int64_t m_Left = 0;
    /// 0 before the first update.
    int64_t m_LastLeft = 0;
};

struct UIWorldBossRankScrollItemData {
    int32_t rank = 0;
    int32_t damage = 0;
    std::string name;
};

class UIWorldBossRankScrollItem : public DynamicCellController<UIWorldBossRankScrollItemData> {
    DESCRIBE(UIWorldBossRankScrollItem, DynamicCellController<UIWorldBossRankScrollItemData>)
public:
    Ref<TextWidget> m_RankLabel;
    Ref<TextWidget> m_NameLabel;
    Ref<TextWidget> m_DamageLabel;

    void Fill(const UIWorldBossRankScrollItemData& item) override;
    void Clean() override {}
};

class UIWorldBossRankScroll : public DynamicGridScroll<UIWorldBossRankScrollItem> {
    DESCRIBE(UIWorldBossRankScroll, DynamicGridScroll<UIWorldBossRankScrollItem>)
};

/// The ranking by damage, bound to "world_boss.rankdata". Its own labels show the player's place.
class UIWorldBossRankLogic : public DataLookup {
    DESCRIBE(UIWorldBossRankLogic, DataLookup)
public:
    Ref<TextWidget> m_RankLabel;
    Ref<TextWidget> m_NameLabel;
    Ref<TextWidget> m_DamageLabel;
    Ref<UIWorldBossRankScroll> m_Scroll;

    void OnLookupUpdate(const std::string& dataID, const Value& value) override;
};

/// Writes the rules of the fight, with its days and hours.
class UIWorldBossRuleLogic : public Component {
    DESCRIBE(UIWorldBossRuleLogic, Component)
public:
    Ref<TextWidget> m_RuleLabel;
    Ref<TextWidget> m_BossDescLabel;
    int32_t m_ActivityId = 0;

    void OnStarted() override;
};

}  // namespace game
