#pragma once

#include "features/partners/ZVPartnerData.h"
#include "features/partners/handbook/HandbookData.h"
#include "ui/framework/lists/DynamicTableScroll.h"
#include "ui/framework/stack/UIController.h"

namespace engine {
class Label;
class Sprite;
}  // namespace engine

namespace game {

class DynamicUISprite;

/// A partner with one button: to place it on the selected card, to remove it, or to move it there from another card.
class HandbookTakeTheFieldDynamicCellController : public DynamicCellController<PartnerPtr> {
    DESCRIBE(HandbookTakeTheFieldDynamicCellController, DynamicCellController<PartnerPtr>)
public:
    Ref<DynamicUISprite> Icon;
    Ref<Sprite> IconFrame;
    Ref<Label> Name, Score;
    /// The handbook in which the partner is placed now.
    Ref<Label> BookName;
    Ref<SceneObject> TakeTheFieldBtn, QuitBtn, TransferBtn;

    void Fill(const PartnerPtr& partner) override;
    void Clean() override;

    void OnTakeTheFieldBtnClick();
    void OnQuitBtnClick();
    void OnTransferBtnClick();

private:
    std::string heroId;
    int32_t handbookId = 0;
    int32_t selectedCardPosition = 0;
};

class HandbookTakeTheFieldRowController : public DynamicRowController<HandbookTakeTheFieldDynamicCellController> {
    DESCRIBE(HandbookTakeTheFieldRowController, DynamicRowController<HandbookTakeTheFieldDynamicCellController>)
};

class HandbookTakeTheFieldScroll : public DynamicTableScroll<HandbookTakeTheFieldRowController> {
    DESCRIBE(HandbookTakeTheFieldScroll, DynamicTableScroll<HandbookTakeTheFieldRowController>)
};

/// "ZVPartnerHandbookTakeTheFieldView": the partners that fit a card of the handbook in the detail screen. Opened with
/// the card's position.
class HandbookTakeTheFieldController : public UIController {
    DESCRIBE(HandbookTakeTheFieldController, UIController)
public:
    Ref<HandbookTakeTheFieldScroll> _HandbookTakeTheFieldScroll;
    Ref<Label> BookName;
    Ref<SceneObject> EmptyHint;

    int32_t HandbookId() const { return handbook->HandbookId; }
    int32_t CardPosition() const { return _CardPosition; }
    bool IsOnCard(const ZVHandbookPartnerData& place) const;
    /// Sorts the partner on the card first, then those without a card, then the others; each group by descending grade.
    void RefreshScroll();

    bool ShowUIBlocker() const override { return true; }
    void SetMenuData(const Value& param) override;
    Task OnAddToStack() override;
    Task OnRemoveFromStack() override;

private:
    void OnListChanged(const std::string&, INodeData&) { RefreshScroll(); }

    HandbookPtr handbook = std::make_shared<HandbookData>();
    int32_t _CardPosition = 0;
};

}  // namespace game
