/*
 * Plays the part of the user with two endless tasks that poll the screen. One reads the texts once
 * a second and accepts dialogs, the other tries a single login step every 0.2 s. A login keeps no
 * progress of its own: each poll acts on whichever known screen is on top, so the screens
 * themselves lead from one step to the next.
 */
#include "app/StandInPlayer.h"

#include "account/OppLoginUILogic.h"
#include "account/creation/NameSelectHeroCreaterController.h"
#include "account/worlds/EnterGameUILogic.h"
#include "account/worlds/NoticeUILogic.h"
#include "engine/frame/Task.h"
#include "engine/scene/World.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/widgets/TextWidget.h"
#include "ui/common/dialogs/UICustomDialogue.h"
#include "ui/framework/stack/UIStack.h"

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
        // A blank screen prints nothing but is still remembered, so a text that vanishes for one
        // reading and then returns is printed again.
        if (texts != lastRead && !texts.empty()) std::cout << "On the screen: " << texts << std::endl;
        lastRead = texts;
        for (UICustomDialogue* dialog : World::Get().GetAll<UICustomDialogue>()) {
            if (dialog->acceptButton && dialog->acceptButton->IsActiveAndEnabled()) dialog->OnAcceptButtonClick();
        }
    }
}

/// Returns the screen of this class if it is on top and can be pressed, otherwise null.
template <class Screen>
Screen* FindOnTop() {
    const UIStack* stack = UIStack::Instance();
    // Under the loading screen no screen counts as being on top, so the login pauses until it has
    // closed.
    if (!stack || stack->IsLoadingScreenUp()) return nullptr;
    for (Screen* screen : World::Get().GetAll<Screen>()) {
        if (stack->IsTop(*screen) && screen->Visibility()) return screen;
    }
    return nullptr;
}

void ChooseGuest(OppLoginUILogic& picker) {
    for (const auto& entry : picker.m_Entries) {
        // The click ends the loop, so the entries aren't read again after it. Without an active
        // "device" entry nothing happens, and the next poll looks again.
        if (entry->entryName == "device" && entry->IsActiveAndEnabled()) return picker.OnEntryClick(entry);
    }
}

Task WatchLogin() {
    while (true) {
        co_await Seconds(0.2f);
        PressThroughLogin();
    }
}

}  // namespace

void PressThroughLogin() {
    if (auto* picker = FindOnTop<OppLoginUILogic>()) return ChooseGuest(*picker);
    if (auto* notice = FindOnTop<NoticeUILogic>()) return notice->Close();
    if (auto* entrance = FindOnTop<EnterGameUILogic>()) return entrance->OnEnterGameBtnClick();
    if (auto* creation = FindOnTop<NameSelectHeroCreaterController>()) {
        // The previous name may have been rejected.
        creation->OnGeneratorRandomName();
        creation->OnCreateRole();
    }
}

void StandInForPlayer() {
    StartTask(WatchScreen());
    StartTask(WatchLogin());
}

}  // namespace game
