#pragma once

#include "core/Names.h"
#include "features/campaigns/chapters/UIChapterList.h"
#include "ui/framework/stack/UIController.h"

namespace game {

struct ChapterUINeedClosedEvent;
class UITabController;

/// "CampaignView": the normal and the hero chapters, on two tabs. The parameter is optional: a table with "chapter",
/// "campaign" and "open".
class ChaptersUI : public UIController {
    DESCRIBE(ChaptersUI, UIController)
public:
    static constexpr char kViewName[] = "CampaignView";

    Ref<UIChapterList> m_NormalChapterList;
    Ref<UIChapterList> m_HeroChapterList;
    /// Its pages are named "normal" and "hero".
    Ref<UITabController> categoryTabs;

    /// The tab that is selected if the screen is opened without a parameter.
    static eChapterType& m_eChapterType();

    bool IsFullscreen() const override { return true; }
    void SetMenuData(const Value& param) override;
    Task OnAddToStack() override;
    Task OnRemoveFromStack() override;
    void OnCancelButtonClick() override;

private:
    void OnChapterUINeedClosedEvent(const ChapterUINeedClosedEvent&) { Close(); }
};

}  // namespace game
