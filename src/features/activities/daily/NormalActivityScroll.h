#pragma once

#include "core/Names.h"
#include "gamedata/templates/progress/EventTemplates.h"
#include "ui/framework/lists/DynamicGridScroll.h"

#include <memory>
#include <string>

namespace engine {
class Button;
class Label;
}  // namespace engine

namespace game {

class DynamicUISprite;

/// One time window of a daily activity, and whether the player can join now.
struct NormalActivityScrollItemData {
    int32_t id = 0;
    int32_t activity_id = 0;
    /// If not 0, the window runs past midnight.
    int32_t t = 0;
    // Start and end, as texts like "09:30" and numbers like 930
    std::string s;
    int32_t s_i = 0;
    std::string e;
    int32_t e_i = 0;
    /// The weekdays, as in "1,3,5".
    std::string date;
    bool is_timeok = false;
    bool is_levelok = false;
    bool is_allianceok = false;
    bool is_conditionok = false;
    /// Null if the activity isn't in the tables.
    std::shared_ptr<const SpecialActivityTemplate> activity;

    void Init(const NormalActivityInstanceTemplate& entry, int32_t curweek, int32_t curtime);
    bool IsTimeOk(int32_t curweek, int32_t curtime) const;
};

class NormalActivityScrollItem : public DynamicCellController<NormalActivityScrollItemData> {
    DESCRIBE(NormalActivityScrollItem, DynamicCellController<NormalActivityScrollItemData>)
public:
    Ref<Label> m_NameLabel;
    Ref<Label> m_LivenessLabel;
    Ref<Label> m_TimeLabel;
    Ref<Label> m_DateLabel;
    Ref<Label> m_Condition;
    Ref<Label> m_TimesLabel;
    Ref<DynamicUISprite> m_ActivityIcon;
    Ref<Button> m_ActivityButton;
    Ref<SceneObject> m_FinishTip;
    NormalActivityScrollItemData Data;

    static bool IsLevelOK(const SpecialActivityTemplate& activity);
    static bool IsAllianceOK(const SpecialActivityTemplate& activity);
    /// True if the player has earned the activity's liveness today.
    static bool IsFinish(const SpecialActivityTemplate& activity);

    void Fill(const NormalActivityScrollItemData& data) override;
    void Clean() override { Data = {}; }

private:
    void ShowTimes();
    void ShowCondition(const SpecialActivityTemplate& activity);
};

class NormalActivityScroll : public DynamicGridScroll<NormalActivityScrollItem> {
    DESCRIBE(NormalActivityScroll, DynamicGridScroll<NormalActivityScrollItem>)
};

}  // namespace game
