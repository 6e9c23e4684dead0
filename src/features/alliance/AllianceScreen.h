#pragma once

#include "engine/ui/controls/Button.h"
#include "engine/ui/widgets/Label.h"
#include "features/alliance/AllianceMembership.h"
#include "playerdata/typed/GameDataLumoxManager.h"
#include "ui/common/messages/Notices.h"
#include "ui/framework/menus/GlobalMenuManager.h"
#include "ui/framework/stack/UIController.h"

namespace game {

class AllianceRaceBattle;
class AllianceEscort;
class AllianceDungeon;

/// Listeners to data nodes that can all be removed at once.
class NodeListeners {
public:
    /// Calls the method immediately, and whenever the data at the path changes.
    template <class Owner>
    void Add(const std::string& path, Owner* owner, void (Owner::*method)()) {
        Add(path, {owner, [owner, method](const std::string&, INodeData&) { (owner->*method)(); }});
    }
    void Clear();

private:
    void Add(const std::string& path, const UpdateDelegate& listener);

    std::vector<GameDataListener> listeners;
};

/// Base of the alliance's screens. They are destroyed when they close, and close when the player leaves the alliance or
/// is removed from it.
class AllianceScreen : public UIController {
    DESCRIBE(AllianceScreen, UIController)
public:
    bool ShowUIBlocker() const override { return !IsFullscreen(); }
    Task OnAddToStack() override;
    Task OnRemoveFromStack() override;
    void OnFocus() override;
    void OnBlur() override;

protected:
    virtual bool IsForMembersOnly() const { return true; }
    virtual bool IsKeptWhenClosed() const { return false; }

    /// For dialogs with an input, which keep a text that the server refuses.
    void CloseIfDone(bool isDone) {
        if (isDone) Close();
    }

    /// Removed when the screen loses focus.
    NodeListeners whileFocused;
    /// Removed when the screen closes.
    NodeListeners whileOpen;

private:
    void CloseWithoutAlliance();
};

// Helpers for most of the alliance's screens and cells.

/// A tint with which sprites are drawn in greyscale.
inline constexpr Colour kGreyTint{1, 0, 1, 1};

AllianceMembership& Alliance();
AllianceRaceBattle& RaceBattle();
AllianceEscort& Escort();
AllianceDungeon& Dungeon();

void ClearTexts(std::initializer_list<Ref<Label>> labels);
/// Returns false and offers to buy diamonds if the player has fewer.
bool CheckDiamonds(int32_t price);
/// Shows a price in diamonds, red if the player can't pay it.
void ShowDiamondPrice(Label& label, int32_t price);
/// The sprite of a player's head.
std::string GetHeadSprite(const std::string& portrait);

}  // namespace game
