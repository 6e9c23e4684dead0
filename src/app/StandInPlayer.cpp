#include "app/StandInPlayer.h"

#include "engine/frame/Task.h"
#include "engine/scene/World.h"
#include "engine/ui/Button.h"
#include "engine/ui/TextWidget.h"
#include "ui/common/dialogs/UICustomDialogue.h"

#include <iostream>

namespace game {
namespace {

std::string ReadScreen() {
    std::string texts;
    for (TextWidget* widget : World::Get().GetAll<TextWidget>()) {
        if (!widget->IsVisible() || widget->GetText().empty()) continue;
        if (!texts.empty()) texts += " | ";
        texts += widget->GetPrintedText();
    }
    return texts;
}

Task WatchScreen() {
    std::string lastRead;
    while (true) {
        co_await Seconds(1);
        const std::string texts = ReadScreen();
        if (texts != lastRead && !texts.empty()) std::cout << "On the screen: " << texts << std::endl;
        lastRead = texts;
        for (UICustomDialogue* dialog : World::Get().GetAll<UICustomDialogue>()) {
            if (dialog->acceptButton && dialog->acceptButton->IsActiveAndEnabled()) dialog->OnAcceptButtonClick();
        }
    }
}

}  // namespace

void StandInForPlayer() {
    StartTask(WatchScreen());
}

}  // namespace game
