#pragma once

#include "ui/common/messages/MessageTemplateManager.h"

namespace game {

// The three kinds of messages in the legion and nation screens. Each takes a text or a text id.

inline void ShowNotice(const std::string& text) {
    MessageTemplateManager::ShowMessage(eMessageUIType::MessageDialogue_1, text);
}

inline void ShowFloatingNotice(const std::string& text) {
    MessageTemplateManager::ShowMessage(eMessageUIType::FloatingText, text);
}

inline void AskFirst(const std::string& question, const QZ::Action<>& onConfirmed) {
    MessageTemplateManager::ShowMessage(eMessageUIType::MessageDialogue_2, question, [onConfirmed](int32_t button) {
        if (button == 0) onConfirmed();
    });
}

}  // namespace game
