#pragma once

#include "core/Names.h"
#include "core/runtime/Action.h"
#include "engine/base/Enum.h"
#include "engine/scene/SceneObject.h"

#include <map>
#include <optional>
#include <string>
#include <vector>

namespace game {

class ItemInstance;
class SpiritInstance;
class UIModalWindow;

/// The buttons of a modal window, as bits.
ENUM(eModalButtons, Accept = 1, Decline = 2, Cancel = 4)

constexpr eModalButtons operator|(eModalButtons a, eModalButtons b) {
    return static_cast<eModalButtons>(static_cast<int32_t>(a) | static_cast<int32_t>(b));
}

/// Chooses the window's template.
ENUM(eModalVisualStyle, GeneralDialogue = 0, Ability, Victory, ConfirmPurchase, GeneralConfirmation, Failure, MOTD,
     ToastDialogue, ShopPackage, RedeemConfirmation)

/// A question or message for the player, in a window of its own:
///
///     UIModalModel model;
///     model.textBody = "Leave the dungeon?";
///     model.buttons = {{eModalButtons::Accept, "Leave"}, {eModalButtons::Decline, "Stay"}};
///     model.action = {this, [this](eModalButtons pressed) {
///         UIStack::Instance()->BackStack();
///         if (pressed == eModalButtons::Accept) Leave();
///     }};
///     model.CreateAndShow();
///
/// The window copies the data, so the model can be destroyed at once. The window doesn't close by itself: the action
/// must do that.
class UIModalModel {
public:
    using OnButtonClick = QZ::Action<eModalButtons>;

    virtual ~UIModalModel() = default;

    eModalVisualStyle visualStyle = eModalVisualStyle::GeneralDialogue;
    /// The captions of the buttons. Others keep the template's caption.
    std::map<eModalButtons, std::string> buttons;
    /// If empty, the template's own text is shown.
    std::optional<std::string> textBody;
    std::optional<std::string> textTitle;
    /// True if the back key closes the window. The action isn't called then.
    bool canAutoBackstack = true;
    /// CreateAndShow also opens the window.
    bool canAutoEnstack = true;
    /// Waits until the screens before it are closed.
    bool queued = false;
    bool forceOverLoadingScreen = false;
    std::optional<int> manualDepth;
    /// Called once with the button that the player presses.
    OnButtonClick action;

    /// The window; null before its creation, or if that has failed.
    SceneObject* ModalWindowObj() const { return _modalWindowObj.Get(); }

    /// For messages that can't wait until the game is loaded. Call it before CreateAndShow.
    void ShowOverLoadingScreen();
    /// Null if there is no such window, or a loading or waiting screen is up. The action is never called then.
    virtual UIModalWindow* CreateAndShow();

private:
    Ref<SceneObject> _modalWindowObj;
};

/// Shows an important message, even while a loading screen is up. Calls back when it was closed, or at once if it can't
/// be shown.
void ShowNotice(const std::string& text, const Delegate<void()>& onClosed);

/// The results of a dungeon run.
class UIModalDungeonSuccessModel : public UIModalModel {
public:
    UIModalDungeonSuccessModel() { visualStyle = eModalVisualStyle::Victory; }

    std::vector<std::shared_ptr<ItemInstance>> items;
    std::vector<std::shared_ptr<SpiritInstance>> spirits;
    /// The ids of the spirits that the player had seen before.
    std::optional<std::vector<int32_t>> spiritsSeen;
};

}  // namespace game
