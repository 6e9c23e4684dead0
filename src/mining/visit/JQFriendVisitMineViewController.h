#pragma once

#include "engine/ui/widgets/Label.h"
#include "mining/screens/MineScreen.h"

namespace game {

/// Shows whose mine the player is visiting. Closing this screen ends the visit.
class JQFriendVisitMineViewController : public MineScreen {
    DESCRIBE(JQFriendVisitMineViewController, MineScreen)
public:
    Ref<Label> visitNameLabel;
    Ref<MinePanel> InfoView;

    /// Empty if the owner isn't a friend.
    static std::string GetVisitMineName();

    void OnClickInfo() { InfoView->Open(); }
    void OnClickInfoSucess() { InfoView->Close(); }
    void OnRuleBtnClick() { OpenRules("ID_RULE_FRIEND_DORIN"); }

    void OnFocus() override;
    void OnCancelButtonClick() override;
    Task OnRemoveFromStack() override;

private:
    bool isPlayersWish = false;
};

}  // namespace game
