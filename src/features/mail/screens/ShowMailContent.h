#pragma once

#include "features/mail/MailList.h"
#include "ui/framework/stack/UIController.h"

namespace engine {
class ScrollView;
class TextInput;
class TextWidget;
}  // namespace engine

namespace game {

class UIShowItem;

/// One mail with its gifts, or a conversation with the customer service. Opened with a MailPtr.
class ShowMailContent : public UIController {
    DESCRIBE(ShowMailContent, UIController)
public:
    Ref<TextWidget> Title;
    Ref<TextWidget> ContentLabel;
    Ref<engine::ScrollView> ScrollView;
    /// If there are more gifts than slots, the player receives all of them, but not all are shown.
    std::vector<Ref<UIShowItem>> Items;
    Ref<SceneObject> ItemBg;
    Ref<SceneObject> Receive;
    Ref<SceneObject> HasReceived;
    Ref<SceneObject> okBtn;
    Ref<SceneObject> SendPannel;
    Ref<TextInput> mailContentInput;

    MailPtr MailItemData;

    static bool _IsOpen();

    void OnReceive();
    void ReplyGMMail();

    bool ShowUIBlocker() const override { return true; }
    void SetMenuData(const Value& param) override;
    Task OnAddToStack() override;
    Task OnRemoveFromStack() override;

private:
    void ShowGifts();
};

/// The component of a button that marks all mails with unclaimed gifts as read. No screen has it: the mailbox collects
/// all gifts itself.
class OneKeyRec : public Component {
    DESCRIBE(OneKeyRec, Component)
public:
    void OneKeyReceive();
};

}  // namespace game
