/*
 * Turns a message into text and routes it to the display that its kind names. A MessageTemplate
 * caches its localized text in context; ShowMessage fills the placeholders through FormatMessage
 * and passes the result to PresentMessage. That function chooses between the message box, the
 * floating texts, the rolling bar and the chat. Text that is already finished can enter at
 * PresentMessage directly.
 */
#include "ui/common/messages/MessageTemplate.h"

#include "content/texts/Localizer.h"
#include "core/json/Dot.h"
#include "platform/chat/ChatManager.h"
#include "ui/common/dialogs/MessageDialog.h"
#include "ui/common/messages/FloatingUITextManager.h"
#include "ui/common/messages/UIBroadCastMessageController.h"

namespace game {

using namespace QZ;
using enum eMessageUIType;

MessageTemplate::MessageTemplate(int32_t id, eMessageUIType type) : id(id), type(type) {
    SwitchLanguage();
}

void MessageTemplate::SwitchLanguage() {
    // The text is cached here, so it must be fetched again after a change of language. Id 0 keeps
    // whatever context was set by hand.
    if (id != 0) context = Localizer::GetString("ID_guide_words_content_" + ToText(id));
}

std::string MessageTemplate::FormatMessage(const Value& data) const {
    // Null data differs from an empty table: "{0} gold" stays as it is with null, but becomes "
    // gold" with an empty table.
    if (!data) return context;
    return ReplacePlaceholders(context, [&](std::string_view path) { return Dot::String(path, data, ""); });
}

void MessageTemplate::ShowMessage(const Value& data, const OnClose& callback) const {
    PresentMessage(type, FormatMessage(data), callback, false);
}

bool IsPresentable(eMessageUIType type) {
    // Both range checks depend on the order of the enum. A new kind must stand between the right
    // neighbours.
    return type >= MessageDialogue_1 && type <= IMSystemMessage;
}

bool IsMessageBox(eMessageUIType type) {
    return type >= MessageDialogue_1 && type <= MessageDialogue_4;
}

static void ShowBox(eMessageUIType type, const std::string& text, const OnMessageClosed& callback, bool forceHeader) {
    const bool hasCloseButton = type == MessageDialogue_3 || type == MessageDialogue_4;
    const bool hasCancelButton = type == MessageDialogue_2 || type == MessageDialogue_4;
    const bool hasHeader = hasCloseButton || forceHeader;
    // The earlier box goes first, so that only the latest one can be answered.
    MessageDialog::HideCurrent();
    MessageDialog::Show({.title = hasHeader ? Localizer::GetString(MessageTemplate::Title) : "",
                         .content = text,
                         .ok = Localizer::GetString(MessageTemplate::OkBtn),
                         .cancel = hasCancelButton ? Localizer::GetString(MessageTemplate::CancelBtn) : "",
                         .hideHeader = !hasHeader,
                         .hideCancelButton = !hasCancelButton,
                         .hideCloseButton = !hasCloseButton,
                         .onClose = callback,
                         .alignment = Alignment::Center});
}

void PresentMessage(eMessageUIType type, const std::string& text, const OnMessageClosed& callback, bool forceHeader) {
    using Lumox::ChatManager;
    switch (type) {
        case MessageDialogue_1:
        case MessageDialogue_2:
        case MessageDialogue_3:
        case MessageDialogue_4: return ShowBox(type, text, callback, forceHeader);
        case FloatingText: return FloatingUITextManager::ShowFloatingText(text);
        case CenterRollingMessage:
            // Without a bar the line is dropped.
            if (auto* bar = UIBroadCastMessageController::Instance()) bar->PutOneMessage(text);
            return;
        case IMPublicMessage: return ChatManager::Instance().HandlePublicMessage(text);
        case IMAllianceMessage: return ChatManager::Instance().HandleAllianceMessage(text);
        case IMTeamMessage: return ChatManager::Instance().HandleTeamMessage(text);
        case IMPrivateMessage:
        case IMSystemMessage: return ChatManager::Instance().HandleSystemMessage(text);
        case None: return;
    }
}

std::string ReplacePlaceholders(std::string_view text, const Delegate<std::string(std::string_view)>& getText) {
    std::string result;
    for (size_t close; (close = text.find('}')) != text.npos; text.remove_prefix(close + 1)) {
        // Searching backwards from the "}" finds the innermost "{", so "{{0}}" with "a" for 0
        // gives "{a}".
        const size_t open = text.rfind('{', close);
        // A "}" without a partner and an empty "{}" are copied unchanged.
        if (open == text.npos || open + 1 == close) {
            result += text.substr(0, close + 1);
            continue;
        }
        result += text.substr(0, open);
        // The value goes straight to the result and is not searched again. "{1}{0}" with the list
        // "a", "{1}" therefore gives "{1}a".
        result += getText(text.substr(open + 1, close - open - 1));
    }
    result += text;
    return result;
}

}  // namespace game
