#pragma once

#include "core/runtime/Action.h"
#include "engine/frame/Task.h"
#include "engine/scene/Component.h"
#include "engine/ui/widgets/Sprite.h"
#include "mining/screens/MineScreen.h"

#include <string>
#include <vector>

namespace game {

struct JQHeadIconData {
    // The colours have the format RRGGBB.
    std::string BorderColor;
    std::string IconName;
    /// The avatar's number, counted from 1.
    int32_t Num = 0;
    std::string BGColor;
};

/// An avatar in the picker.
class JQHeadIconItem : public Component {
    DESCRIBE(JQHeadIconItem, Component)
public:
    Ref<Sprite> m_Border;
    Ref<Sprite> m_Icon;
    Ref<Sprite> m_BG;
    QZ::Action<int32_t> onClick;

    void UpdateItem(const JQHeadIconData& data);
    void OnItemClick() { onClick(m_ItemData.Num); }

private:
    JQHeadIconData m_ItemData;
};

/// The avatar picker ("JQChangeHeadView").
class JQChangeHeadUIController : public MineDialog {
    DESCRIBE(JQChangeHeadUIController, MineDialog)
public:
    /// In the order of the avatars' numbers.
    std::vector<Ref<JQHeadIconItem>> m_AllItems;

    void OnOkButtonClick();

    Task OnAddToStack() override;

private:
    void Mark(int32_t number);

    /// The number of the selected avatar; 0 if there is none.
    int32_t _ClickedIcon = 0;
};

}  // namespace game
