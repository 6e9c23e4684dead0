#pragma once

#include "core/Names.h"
#include "engine/base/Enum.h"
#include "gamedata/Messages.h"

#include <memory>
#include <string>

namespace game {

/// How a message is presented. The dialogues are message boxes: 1 and 3 with OK alone, 2 and 4 with Cancel, too; 3 and
/// 4 have a header and a close button. The IM kinds are lines in the chat.
ENUM(eMessageUIType, None = 0, MessageDialogue_1, MessageDialogue_2, MessageDialogue_3, MessageDialogue_4, FloatingText,
     CenterRollingMessage, IMPrivateMessage, IMPublicMessage, IMAllianceMessage, IMTeamMessage, IMSystemMessage)

/// One presentation of a numbered message: its text in the current language, and the kind that shows it.
class MessageTemplate {
public:
    using OnClose = OnMessageClosed;

    // Ids of the texts of a message box.
    static constexpr char Title[] = "ID_DIALOG_TITLE_TIPS";
    static constexpr char OkBtn[] = "ID_DIALOG_TITLE_CONFIRM";
    static constexpr char CancelBtn[] = "ID_DIALOG_BUTTON_CANCEL";

    int32_t id = 0;
    eMessageUIType type = eMessageUIType::None;
    std::string context;

    MessageTemplate() = default;
    MessageTemplate(int32_t id, eMessageUIType type);

    /// Only message boxes run the callback.
    void ShowMessage(const Value& data, const OnClose& callback) const;
    /// Replaces each "{path}" in the text by the value at that path of the data. Without data the text stays as it is.
    std::string FormatMessage(const Value& data) const;
    void SwitchLanguage();
};

/// False for None and for numbers that name no kind.
bool IsPresentable(eMessageUIType type);
bool IsMessageBox(eMessageUIType type);
/// Shows a finished text. A box of kind 1 or 2 has a header only if forceHeader is set.
void PresentMessage(eMessageUIType type, const std::string& text, const OnMessageClosed& callback, bool forceHeader);

/// Replaces each run of other characters between "{" and "}" by what the function returns for it, in one pass.
std::string ReplacePlaceholders(std::string_view text, const Delegate<std::string(std::string_view)>& getText);

}  // namespace game
