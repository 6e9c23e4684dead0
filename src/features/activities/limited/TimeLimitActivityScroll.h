#pragma once

#include "core/Names.h"
#include "ui/framework/lists/DynamicGridScroll.h"

#include <optional>
#include <string>

namespace engine {
class Label;
}  // namespace engine

namespace game {

class DynamicUISprite;
struct OnActivityPageEvent;
struct TimeLimitActivityScrollItemSelectEvent;

struct TimeLimitActivityScrollItemData {
    int32_t id = 0;
    std::string activity_name;
    /// The template of the activity's panel.
    std::string ui_model;
    std::string icon;
    int32_t sort_order = 0;
};

/// An entry in the list of the time-limited activities.
class TimeLimitActivityScrollItem : public DynamicCellController<TimeLimitActivityScrollItemData> {
    DESCRIBE(TimeLimitActivityScrollItem, DynamicCellController<TimeLimitActivityScrollItemData>)
public:
    Ref<Label> m_NameLabel;
    Ref<SceneObject> m_Light;
    Ref<SceneObject> m_RedPoint;
    /// Shown until the player selects the activity for the first time.
    Ref<SceneObject> m_NewHint;
    Ref<DynamicUISprite> m_Icon;
    std::optional<TimeLimitActivityScrollItemData> Data;

    void Fill(const TimeLimitActivityScrollItemData& data) override;
    void Clean() override { Data.reset(); }
    void OnCreated() override;

private:
    void UpdateUI();
    void OnSelectFunc(const TimeLimitActivityScrollItemSelectEvent&) { UpdateUI(); }
    void OnActivityPageEventFunc(const OnActivityPageEvent& event);
};

class TimeLimitActivityScroll : public DynamicGridScroll<TimeLimitActivityScrollItem> {
    DESCRIBE(TimeLimitActivityScroll, DynamicGridScroll<TimeLimitActivityScrollItem>)
};

}  // namespace game
