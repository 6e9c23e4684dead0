#pragma once

#include "engine/scene/SceneObject.h"
#include "engine/ui/widgets/TextWidget.h"
#include "ui/common/messages/FloatingUIManager.h"
#include "ui/common/messages/FloatingUITextManager.h"

#include <string>
#include <vector>

namespace game {

/// Removes the floating texts that are on the screen or wait for it, and returns them, the oldest first.
inline std::vector<std::string> TakeFloatingTexts() {
    FloatingUITextManager& manager = *FloatingUITextManager::Instance();
    std::vector<std::string> texts;
    for (auto* item : manager.GetSceneObject().GetAllBelow<FloatingUITextItem>()) {
        texts.push_back(item->m_ContextLabel->GetText());
        manager.m_FloatingManager->Recyle(*item);
    }
    for (const Value& waiting : manager.Waiting()) texts.push_back(waiting.ToText());
    FloatingUITextManager::ClearQueue();
    return texts;
}

}  // namespace game
