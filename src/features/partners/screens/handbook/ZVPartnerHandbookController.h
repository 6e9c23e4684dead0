#pragma once

#include "features/partners/handbook/HandbookData.h"
#include "ui/framework/lists/DynamicGridScroll.h"
#include "ui/framework/stack/UIController.h"

namespace engine {
class Label;
class Sprite;
}  // namespace engine

namespace game {

class DynamicHandBookItemCellController : public DynamicCellController<HandbookPtr> {
    DESCRIBE(DynamicHandBookItemCellController, DynamicCellController<HandbookPtr>)
public:
    Ref<Sprite> Icon;
    Ref<Sprite> BG;
    Ref<Label> Name, NameShadow;
    /// Shows the grade's letter.
    Ref<Label> Score;
    /// One star for each partner in the handbook.
    std::vector<Ref<Sprite>> Star;
    HandbookPtr ItemData;

    void Fill(const HandbookPtr& handbook) override;
    void Clean() override {}
    void OnItemClick();
};

class PartnerHandbookScroll : public DynamicGridScroll<DynamicHandBookItemCellController> {
    DESCRIBE(PartnerHandbookScroll, DynamicGridScroll<DynamicHandBookItemCellController>)
};

enum class ZVBookTabValue { Property, Profession, Racial };

/// "PartnerHandbookHudView": the handbooks of the elements and tribes. Their data is released when the screen closes.
class ZVPartnerHandbookController : public UIController {
    DESCRIBE(ZVPartnerHandbookController, UIController)
public:
    Ref<PartnerHandbookScroll> _PartnerHandbookScroll;
    /// The object whose tweens play when the tab changes.
    Ref<SceneObject> Content;

    ZVBookTabValue CurrentBookTabValue() const { return _ZVBookTabValue; }
    void SetCurrentBookTabValue(ZVBookTabValue tab);
    static std::vector<HandbookPtr> BookDataCreator(ZVBookTabValue tab);

    void OnPropertyTabClick() { SetCurrentBookTabValue(ZVBookTabValue::Property); }
    void OnRacialTabClick() { SetCurrentBookTabValue(ZVBookTabValue::Racial); }
    void OnTipsButtonClick();
    void StartAnimation();

    bool IsFullscreen() const override { return true; }
    Task OnAddToStack() override;
    Task OnRemoveFromStack() override;
    void OnFocus() override;

private:
    void OnListChanged(const std::string&, INodeData&) { ShowHandbooks(); }
    void ShowHandbooks();

    ZVBookTabValue _ZVBookTabValue = ZVBookTabValue::Property;
};

}  // namespace game
