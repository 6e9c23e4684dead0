#pragma once

#include "features/mail/MailList.h"
#include "ui/framework/lists/DynamicGridScroll.h"
#include "ui/framework/stack/UIController.h"

namespace engine {
class Sprite;
class TextInput;
class TextWidget;
}  // namespace engine

namespace game {

/// One row of the mailbox. It follows the mail's flags, which other screens change.
class MailDynamicCellController : public DynamicCellController<MailPtr> {
    DESCRIBE(MailDynamicCellController, DynamicCellController<MailPtr>)
public:
    Ref<TextWidget> TitleLabel;
    Ref<TextWidget> SenderLabel;
    Ref<TextWidget> TimeLabel;
    /// The envelope, and the mark of a gift or a conversation.
    Ref<Sprite> Icon;
    Ref<Sprite> TypeIcon;
    Ref<SceneObject> RedPoint;
    Ref<SceneObject> SelectedBorder;
    /// The background of every other row.
    Ref<SceneObject> Border2;

    MailPtr ItemData;

    void Fill(const MailPtr& mail) override;
    void Clean() override { ItemData = nullptr; }
    void OnClickMailCell();
    void OnFrame() override { ShowFlags(); }

private:
    void ShowFlags();
};

class MailDynamicScroll : public DynamicGridScroll<MailDynamicCellController> {
    DESCRIBE(MailDynamicScroll, DynamicGridScroll<MailDynamicCellController>)
};

/// Shows the counts of the mailbox on whichever of its widgets are set.
class HasReadMailNumCaculator : public Component {
    DESCRIBE(HasReadMailNumCaculator, Component)
public:
    /// The unread mails.
    Ref<TextWidget> HasReadMailNum;
    Ref<SceneObject> RedPoint;
    Ref<TextWidget> MailNum;
    Ref<TextWidget> CapacityNum;

    void OnFrame() override;
};

/// The mailbox, with the way to the customer service. Any parameter leads there at once.
class MailController : public UIController {
    DESCRIBE(MailController, UIController)
public:
    Ref<MailDynamicScroll> Scroll;
    Ref<SceneObject> EmptyT;
    /// The rules of recharging, which the player reads before the feedback panel.
    Ref<SceneObject> StepUIPannel;
    Ref<TextWidget> StepRuleLabel;
    Ref<SceneObject> SendVQMailPannel;
    Ref<TextInput> mailContentInput;

    void OnOneKeyClick();
    void OnOpenStepUIClick();
    void OnCloseStepUIClick() { StepUIPannel->SetActive(false); }
    void OnOpenSendVQClick();
    void OnCloseSendVQClick() { SendVQMailPannel->SetActive(false); }
    void OnSendVQMail();
    /// For developers: mails the player a long text.
    void OnTestSendClick();

    void SetMenuData(const Value& param) override;
    Task OnAddToStack() override;
    Task OnRemoveFromStack() override;
    void OnFocus() override;

private:
    void OnMailListListener(const std::string& path, INodeData& node);

    /// The game time until which the one-key button rests.
    double oneKeyReadyTime = 0;
};

}  // namespace game
