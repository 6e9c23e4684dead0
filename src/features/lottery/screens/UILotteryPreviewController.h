#pragma once

#include "engine/frame/Task.h"
#include "engine/scene/Component.h"
#include "engine/ui/widgets/Label.h"
#include "features/common/items/UIShowItem.h"
#include "gamedata/templates/economy/PreviewTemplateManager.h"
#include "ui/framework/stack/UIController.h"

#include <vector>

namespace game {

/// One entry of a pool's preview.
class UILotteryPreviewGridItem : public Component {
    DESCRIBE(UILotteryPreviewGridItem, Component)
public:
    Ref<UIShowItem> icon;
    Ref<Label> m_NameLabel;

    void Fill(const PreviewItem& item);
};

/// The tooltip "LotteryPreview": the possible items of a pool. The tooltip's target is the pool's type.
class UILotteryPreviewController : public UIController {
    DESCRIBE(UILotteryPreviewController, UIController)
public:
    /// The hidden template of the entries.
    Ref<UILotteryPreviewGridItem> m_Template;
    Ref<Label> m_TypeLabel;

    void UpdateUI();

    bool ShowUIBlocker() const override { return true; }
    void OnFocus() override;
    Task OnRemoveFromStack() override;

private:
    std::vector<Ref<UILotteryPreviewGridItem>> entries;
};

}  // namespace game
