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

/// One row of the mailbox. Updates every frame, since other screens change the mail's flags.
class MailDynamicCellController : public DynamicCellController<MailPtr> {
    DESCRIBE(MailDynamicCellController, DynamicCellController<MailPtr>)
public:
    Ref<TextWidget> TitleLabel;
    Ref<TextWidget> SenderLabel;
    Ref<TextWidget> TimeLabel;
    /// The envelope, and the mark for a gift or a conversation.
    Ref<Sprite> Icon;
    Ref<Sprite> TypeIcon;
    Ref<SceneObject> RedPoint;
    Ref<SceneObject> SelectedBorder;
    /// The background of every second row.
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

/// Shows the numbers of mails. Widgets that are null are skipped.
class HasReadMailNumCaculator : public Component {
    DESCRIBE(HasReadMailNumCaculator, Component)
public:
    /// The number of unread mails.
    Ref<TextWidget> HasReadMailNum;
    Ref<SceneObject> RedPoint;
    Ref<TextWidget> MailNum;
    Ref<TextWidget> CapacityNum;

    void OnFrame() override;
};

/// The mailbox, from which the player can also write to the customer service. Any parameter opens that at once.
class MailController : public UIController {
    DESCRIBE(MailController, UIController)
public:
    Ref<MailDynamicScroll> Scroll;
    Ref<SceneObject> EmptyT;
    /// The rules for top-ups, which are shown before the feedback panel.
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
    /// For developers: sends the player a mail with a long text.
    void OnTestSendClick();

    void SetMenuData(const Value& param) override;
    Task OnAddToStack() override;
    Task OnRemoveFromStack() override;
    void OnFocus() override;

private:
    void OnMailListListener(const std::string& path, INodeData& node);

    /// The one-key button is disabled until this time, in game time.
    double oneKeyReadyTime = 0;
};

}  // namespace game
