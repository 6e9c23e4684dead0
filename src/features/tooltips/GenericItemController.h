#pragma once

#include "core/Names.h"
#include "engine/base/Delegate.h"
#include "engine/scene/Component.h"
#include "features/common/items/GenericItemInfo.h"
#include "gamedata/templates/economy/DropData.h"

#include <vector>

namespace engine {
class Label;
}

namespace game {

class UIController;
class UIGameItem;
struct EconemyItemTemplate;

/// The tooltip of an item in the bag. Shows the owned amount, and buttons that lead to the item's sources.
class GenericItemController : public Component {
    DESCRIBE(GenericItemController, Component)
public:
    Ref<UIGameItem> m_UIGameItem;
    Ref<Label> m_DropTitleLabel;
    Ref<Label> m_GameItemDesc;
    Ref<Label> m_UseDescLabel;
    Ref<Label> m_SellPriceLabel;
    Ref<Label> m_NumLabel;
    Ref<Label> Drop;
    Ref<Label> DropShadow;
    Ref<SceneObject> DropItemsRoot;
    Ref<SceneObject> m_AbleSellT;
    Ref<SceneObject> m_UnAbleSellT;
    Ref<SceneObject> m_AbleUse;
    /// One label for each source's button; see ShowName.
    std::vector<Ref<Label>> m_SourceLabelList;

    GenericItemInfo ItemInfo;

    /// Null until such a tooltip has been shown.
    static GenericItemController* Instance();

    /// Called when the panel gets or loses the focus.
    void Show();
    void Close();
    void UpdateDrop(const EconemyItemTemplate& item);
    /// Called after a sale.
    void UpdateNum(int32_t num);

    void OnSell() { Leave("GenericSellView"); }
    void OnUse() { Leave("GenericUseView"); }
    void OnGoto(int32_t index);

    /// Shows a button for each source, and hides unused buttons. Each label must be a child of its button; the layout
    /// kit has the part sourceButton for this.
    static void ShowName(const std::vector<Ref<Label>>& labelList, const std::vector<DropData>& dropDatas);
    static void SetButtonEnable(Label& label, const std::string& text, bool enable);
    /// Opens a source. If this leads away from the current screen, closes it.
    static void GotoDrop(const DropData& dropData, UIController* curController = nullptr);

    void OnCreated() override;

private:
    bool ReadTarget();
    void Leave(const std::string& viewname);
    void ShowNum();

    bool m_IsSell = false;
    std::vector<DropData> DropDatas;
};

}  // namespace game
