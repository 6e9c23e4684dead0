#pragma once

#include "engine/ui/Label.h"
#include "mining/screens/MineScreen.h"

namespace game {

/// Says whose mine the player visits. The visit lasts as long as this screen is open.
class JQFriendVisitMineViewController : public MineScreen {
    DESCRIBE(JQFriendVisitMineViewController, MineScreen)
public:
    Ref<Label> visitNameLabel;
    Ref<MinePanel> InfoView;

    /// Empty when the owner isn't among the player's friends.
    static std::string GetVisitMineName();

    void OnClickInfo() { InfoView->Open(); }
    void OnClickInfoSucess() { InfoView->Close(); }
    void OnRuleBtnClick() { OpenRules("ID_RULE_FRIEND_DORIN"); }

    void OnFocus() override;
    Task OnRemoveFromStack() override;
};

}  // namespace game
