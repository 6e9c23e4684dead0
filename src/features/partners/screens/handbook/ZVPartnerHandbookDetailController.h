#pragma once

#include "features/partners/handbook/HandbookData.h"
#include "ui/framework/stack/UIController.h"

namespace engine {
class Label;
class Widget;
}  // namespace engine

namespace game {

class HandbookCardItem;

/// "ZVPartnerHandbookDetailView": the cards of one handbook, its grade and its bonuses. It is opened with a
/// HandbookPtr.
class ZVPartnerHandbookDetailController : public UIController {
    DESCRIBE(ZVPartnerHandbookDetailController, UIController)
public:
    std::vector<Ref<HandbookCardItem>> CardsItem;
    /// Its width shows the progress.
    Ref<Widget> ProgressBar;
    float fullBarWidth = 1756;
    Ref<Label> TitleLabel, ProgressScore, ProgressLevel, ProgressInfo, BreakThroughInfo;

    /// The handbook that is shown, which the screens above this one work on; null while it is closed.
    static HandbookPtr& handbookData();

    /// One at a time.
    void OpenPopUp(const std::string& viewname, const Value& param);
    void OnBreakThrouthBtnClick();

    void SetMenuData(const Value& param) override;
    Task OnAddToStack() override;
    Task OnRemoveFromStack() override;
    void OnFocus() override;

private:
    void ShowHandbook();
    void SetProgressBarAndInfo(const HandbookData& handbook);
    void OnListChanged(const std::string&, INodeData&) { ShowHandbook(); }
    void OnUnLockListener(const std::string& path, INodeData& node);

    bool HasAPopUpWindow = false;
    /// A listener is also called when it is registered, with an old result.
    bool isListening = false;
};

}  // namespace game
