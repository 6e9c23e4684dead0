#pragma once

#include "engine/scene/World.h"
#include "engine/ui/widgets/TextWidget.h"

#include <string>

namespace game {

/// All visible texts with their markup.
inline std::string ReadScreen() {
    std::string texts;
    for (const TextWidget* text : World::Get().GetAll<TextWidget>()) {
        if (text->IsVisible() && !text->GetText().empty()) texts += text->GetText() + " | ";
    }
    return texts;
}

}  // namespace game
