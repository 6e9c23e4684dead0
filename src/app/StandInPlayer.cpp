#include "app/StandInPlayer.h"

#include "engine/frame/Task.h"
#include "engine/scene/World.h"
#include "engine/ui/Button.h"
#include "engine/ui/TextWidget.h"
#include "ui/common/dialogs/UICustomDialogue.h"

#include <algorithm>
#include <iostream>

namespace game {
namespace {

template <class T>
std::vector<T*> FindAll() {
    std::vector<T*> found;
    for (SceneObject* root : World::Get().GetRoots())
        std::ranges::copy(root->GetAllBelow<T>(), std::back_inserter(found));
    return found;
}

std::string ReadScreen() {
    std::string texts;
    for (TextWidget* widget : FindAll<TextWidget>()) {
        if (!widget->IsVisible() || widget->GetText().empty()) continue;
        if (!texts.empty()) texts += " | ";
        texts += widget->GetPrintedText();
    }
    return texts;
}

Task Sit() {
    std::string lastRead;
    while (true) {
        co_await Seconds(1);
        const std::string texts = ReadScreen();
        if (texts != lastRead && !texts.empty()) std::cout << "On the screen: " << texts << std::endl;
        lastRead = texts;
        for (UICustomDialogue* dialog : FindAll<UICustomDialogue>()) {
            if (dialog->acceptButton->IsActiveAndEnabled()) dialog->OnAcceptButtonClick();
        }
    }
}

}  // namespace

void StandInForPlayer() {
    StartTask(Sit());
}

}  // namespace game
