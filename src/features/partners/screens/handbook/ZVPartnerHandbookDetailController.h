#pragma once

#include "features/partners/handbook/HandbookData.h"
#include "ui/framework/stack/UIController.h"

namespace engine {
class Label;
class Widget;
}  // namespace engine

namespace game {

class HandbookCardItem;

/// "ZVPartnerHandbookDetailView": the cards of one handbook, its grade and its bonuses. Opened with a HandbookPtr.
class ZVPartnerHandbookDetailController : public UIController {
    DESCRIBE(ZVPartnerHandbookDetailController, UIController)
public:
    std::vector<Ref<HandbookCardItem>> CardsItem;
    /// A bar whose width shows the progress.
    Ref<Widget> ProgressBar;
    float fullBarWidth = 1756;
    Ref<Label> TitleLabel, ProgressScore, ProgressLevel, ProgressInfo, BreakThroughInfo;

    /// The handbook that is shown, which the screens opened from here also use. Null while this screen is closed.
    static HandbookPtr& handbookData();

    /// Only one popup can be open at a time.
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
    /// Registering a listener calls it at once with an old result, which is ignored while this is false.
    bool isListening = false;
};

}  // namespace game
